/*
 * Draws a chapter's page in two layers and lets a flag fall onto the current scene.
 * ChapterMapRender shows the staff's map at once and has the country's picture loaded into a
 * transparent node; the first update builds the ChapterMap with its points and arrows. The call
 * for the flag passes from the render to the map and on to the point of the current scene. What
 * can be seen on the map follows the campaign's progress at each refresh.
 */
#include "campaign/ChapterMap.h"

#include "base/Text.h"
#include "campaign/CampaignModel.h"
#include "campaign/SceneView.h"
#include "campaign/makeEffect.h"
#include "core/DRUPlaySound.h"
#include "core/NodeUtil.h"
#include "engine/Panel.h"
#include "engine/Stage.h"
#include "ui/BaseScene.h"

namespace campaign {

namespace {
constexpr int kAbovePoints = 999;
constexpr float kFadeTime = 1, kBuildDelay = 0.1f;
}  // namespace

ScenePoint::ScenePoint(const CampaignSceneEntity& scene) : sceneId_(scene.sceneId) {
  InjectView<Label>("sceneName").setText(scene.name());
  // Keeps a copy of the scene, since the constructor's parameter is gone by the time of a tap.
  OnClick("iconBtn", [scene] { showScreen<SceneView>(scene); });
}

void ScenePoint::refresh() {
  // Each effect removes itself at its end, so remaining children mean that the flag is still
  // falling. The point is hidden on purpose then, and a refresh must not show it early.
  const bool isArriving = effects_ && !effects_->children().empty();
  if (!isArriving) node().setVisible(progress().testSceneOpen(sceneId_));
  okSign.setVisible(progress().testSceneOver(sceneId_));
}

void ScenePoint::startRunAnimaiton() {
  // A new start drops what is left of the former one, so two flags never fall at once.
  if (effects_) effects_->remove();
  effects_ = node().parent()->add(make<Node>(), kAbovePoints);
  effects_->setPosition(node().position());
  node().setVisible(false);
  currentSign.setVisible(false);

  DRUPlaySound::playEffect(SoundType::CAMP_FLAG);
  play("ui_fx_tubiaojiang", {-4.5f, 45.5f}, [this] { node().setVisible(true); });
  // Runs beside the effect above, which brings the point back at its own end. Here the second
  // effect waits for the first, and the sign appears only after both.
  play("ui_fx_cqyan", {}, [this] { play("ui_fx_bihua", {0.5f, 49.5f}, [this] { currentSign.setVisible(true); }); });
}

void ScenePoint::play(const std::string& effect, Point place, std::function<void()> then) {
  Effect& playing = effects_->add(makeEffect(effect));
  playing.setPosition(place);
  playing.onEnd = [&playing, then = std::move(then)] {
    playing.remove();
    then();
  };
  playing.play(0, Effect::Once);
}

ChapterMap::ChapterMap(const CampaignChapterEntity& chapter)
    : BaseView(fillIn("view/campaign/chapterMap/ChapterMap%d", chapter.chapterId)) {
  for (const CampaignSceneEntity& scene : chapter.getSceneList()) {
    // The map's first scene has no arrow. The others find theirs by the id before: scene 12 takes
    // "arr11". This needs the scenes in ascending order and their ids without gaps.
    if (!points_.empty()) arrows_[scene.sceneId] = &InjectView(fillIn("arr%d", scene.sceneId - 1));
    points_[scene.sceneId] = &InjectCustomView<ScenePoint>(fillIn("scene%d", scene.sceneId), scene);
  }
}

void ChapterMap::refresh() {
  for (const auto& [sceneId, point] : points_) point->refresh();
  for (const auto& [sceneId, arrow] : arrows_) arrow->setVisible(progress().testSceneOpen(sceneId));
}

void ChapterMap::startRunAnimaiton() {
  // An older chapter, or a campaign that is finished, has no point with this id, and nothing
  // plays.
  if (const auto current = points_.find(progress().sceneCurrentId); current != points_.end())
    current->second->startRunAnimaiton();
}

std::string countryOf(int64_t chapterId) { return fillIn("Resources/campaign/maps/%d.jpg", chapterId); }

ChapterMapRender::ChapterMapRender(const CampaignChapterEntity& chapter) : chapter_(chapter) {
  const Stage& stage = Stage::current();
  Panel& page = node().add(make<Panel>(stage.size()));  // the neighbouring chapters' pages lie beside this one
  page.setPosition(stage.centre());
  page.setClipping(true);
  Sprite& staffMap = page.add(make<Sprite>("Resources/campaign/GK_38.jpg"));
  staffMap.setPosition(stage.centre());
  NodeUtil::growToCover(staffMap, stage.size().width);
  country_ = &page.add(make<Node>());
  country_->setOpacity(0);
  // The country's picture keeps its size, because its towns lie beneath the points. If a victory has only just opened
  // the chapter, the picture is loaded here, before it fades in.
  const std::string picture = countryOf(chapter.chapterId);
  // The picture goes into `country_`, which exists already, so update can fade that node in
  // whether or not the loading is done.
  stage.pictures->load(picture, life(), [this, picture] {
    country_->add(make<Sprite>(picture)).setPosition(Stage::current().centre());
  });
}

void ChapterMapRender::update() {
  // The map is built and the country faded in only once; the fade of the map below is repeated at
  // each call.
  if (!chapterMap_) {
    chapterMap_ = &addView<ChapterMap>(chapter_);
    country_->run(FadeIn(kFadeTime));
  }
  Node& map = chapterMap_->node();
  // Ends a fade that is still running, or two motions would change the same opacity.
  map.stopMotions();
  map.setOpacity(0);
  map.run(FadeIn(kFadeTime));
}

void ChapterMapRender::startRunAnimaiton() {
  const auto start = [this] {
    // Also needed when the map exists: it starts the fade again together with the flag.
    update();
    chapterMap_->startRunAnimaiton();
  };
  if (chapterMap_) return start();
  // For a page without a map, the building itself is put off by 0.1 seconds.
  node().run(Sequence(Wait(kBuildDelay), Call(start)));
}

}  // namespace campaign
