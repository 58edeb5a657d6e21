// A chapter's map: each scene that is open stands on it as a point, with an arrow from the one before. A flag comes
// down where the player has to fight next, and a tap on a point leads into its scene.
#pragma once
#include <functional>
#include <map>

#include "campaign/CampaignEntities.h"
#include "ui/BaseView.h"

namespace campaign {

std::string countryOf(int64_t chapterId);  // the picture beneath the chapter's map

// A scene's point. Its node is part of the map's layout.
class ScenePoint : public BaseView {
 public:
  explicit ScenePoint(const CampaignSceneEntity& scene);
  void refresh() override;
  void startRunAnimaiton();

 private:
  void play(const std::string& effect, Point place, std::function<void()> then);

  const int64_t sceneId_;
  Node& okSign = InjectView("okSign");
  Node& currentSign = InjectView("currentSign");
  Ref<> effects_;  // holds the effects of the falling flag; it lies beside the point's node, which is hidden meanwhile
};

class ChapterMap : public BaseView {
 public:
  explicit ChapterMap(const CampaignChapterEntity& chapter);
  void onEnter() override { refresh(); }
  void startRunAnimaiton();  // plays the falling flag, if the current scene is on this map

 private:
  void refresh() override;

  std::map<int64_t, ScenePoint*> points_;
  std::map<int64_t, Node*> arrows_;  // by the scene that they lead to
};

// The two maps on a chapter's page. At first only the general staff's is seen, the same for all chapters; when the
// player turns to the page, the chapter's country and its scenes fade in over it.
class ChapterMapRender : public BaseView {
 public:
  explicit ChapterMapRender(const CampaignChapterEntity& chapter);
  void update();
  void startRunAnimaiton();

 private:
  const CampaignChapterEntity chapter_;
  Node* country_ = nullptr;
  ChapterMap* chapterMap_ = nullptr;
};

}  // namespace campaign
