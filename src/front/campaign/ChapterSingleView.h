// One chapter's page: its map, its title and its chest. A tap on the chest shows what it holds; once the chapter is
// finished, the player claims the chest in that dialog.
#pragma once
#include <functional>

#include "campaign/ChapterMap.h"
#include "campaign/makeEffect.h"
#include "engine/Button.h"
#include "ui/BaseDialog.h"

namespace campaign {

class ChapterSingleView : public BaseView {
 public:
  explicit ChapterSingleView(int chapterId);
  void onEnter() override { refresh(); }

  void updateMap() { render.update(); }
  void start() { render.startRunAnimaiton(); }

 private:
  void refresh() override;
  void showChapterReward();

  const CampaignChapterEntity chapter_;
  ChapterMapRender& render;
  Node& chestOnBtnNode = InjectView("chestOnBtnNode");
  Effect& chestEffect = chestOnBtnNode.add(makeEffect("ui_fx_xiangziguang"));
};

class ChapterRewardDialog : public BaseDialog {
 public:
  ChapterRewardDialog(const CampaignChapterEntity& chapter, std::function<void()> onClaimed);

 private:
  void refresh() override;
  void getAward();
  void showAward(const Value& reply);

  const int64_t chapterId_;
  const std::function<void()> onClaimed_;
  Button& getBtn = InjectView<Button>("getBtn");
  Node& hasGot = InjectView("hasGot");
};

}  // namespace campaign
