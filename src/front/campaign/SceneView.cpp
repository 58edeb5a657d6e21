/*
 * Connects the checkpoint list with the details, fights and chest of one scene. The list calls
 * showDetail(), which stores the checkpoint that the buttons then act on. Requests go through
 * CampaignService, and their answers renew the labels or open a battle, a dialog or the awards.
 * Each time the screen has finished entering, an event makes the list and the labels follow the
 * progress.
 */
#include "campaign/SceneView.h"

#include "award/AwardCommand.h"
#include "award/AwardView.h"
#include "award/ClaimButton.h"
#include "battle/playBattle.h"
#include "campaign/AutoFightDialog.h"
#include "campaign/CampaignModel.h"
#include "campaign/CampaignService.h"
#include "campaign/HowToPlayDialog.h"
#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "levelup/RoleUpgradeModel.h"
#include "player/EnergyNode.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Army.h"
#include "rules/modules/Trade.h"
#include "ui/Alert.h"
#include "ui/ShareView.h"

namespace campaign {
using namespace award;

namespace {
constexpr TextId kTooTired = 6009_text, kSceneNotCleared = 6010_text, kChestTaken = 6011_text, kNotWon = 6012_text;
constexpr TextId kFirstAwards = 6016_text, kAwards = 6017_text, kClose = 6018_text, kNoReports = 6019_text;
constexpr int64_t kSceneOfStorePrompt = 9;
}  // namespace

SceneView::SceneView(const CampaignSceneEntity& scene)
    : BaseView("view/campaign/SceneView"),
      scene_(scene),
      list(InjectCustomView<CheckpointList>("checkpointList", scene, [this](auto* chosen) { showDetail(chosen); })),
      fightView(addViewTo<Attribute>(InjectView("power"),
                                     {.attributeImg = "Resources/toast/battle_rating.png", .numType = 18})) {
  InjectView<Sprite>("chapter").setPicture(CampaignChapterEntity(scene.chapterId()).titlePicture());
  addViewTo<player::EnergyNode>(InjectView("energy"));
  // Must be hidden before list.start(), whose first selection reaches updatePower() and would
  // otherwise request the power at once.
  fightView.node().setVisible(false);
  Point place{115, 150};
  for (const Value& prize : scene.award().items()) {
    constexpr float kPitch = 170, kBetweenNames = 8;
    ItemData item = getItemData(prize);
    // Each item is 170 - 8 = 162 wide, so neighbouring names keep a gap of 8. The prizes stand at
    // x = 115, 285, 455 and so on.
    item.size.width = kPitch - kBetweenNames;
    InjectView("awardBg").add(createAwardView(item)).setPosition(place);
    place.x += kPitch;
  }

  OnClose("closeBtn", [this] { close(); });
  OnClose("homeBtn", dismissAllScreens);
  OnClick("fightBtn", [this] { attack(); });
  OnClick("autoFightBtn", [this] { raid(); });
  OnClick("prepareBtn", [] { MainCommand::viewRedirectByModuleType(ModuleType::EMBATTLE); });
  OnClick(sceneAwardBtn, [this] { claimChest(); });
  for (const char* name : {"checkpointAwardBtn", "checkpointAwardBtn2"}) OnClick(name, [this] { showAward(); });
  for (const char* name : {"seePowerBtn", "seePowerBtn2"}) OnClick(name, [this] { showPower(); });
  for (const char* name : {"howToPlayBtn", "howToPlayBtn2"}) OnClick(name, [this] { showHowToPlay(); });

  // Comes last because it selects a row and so calls showDetail(). The list's own constructor
  // couldn't do this: story, award and fightView are initialised after the list.
  list.start();
}

void SceneView::onEnter() {
  DRUPlaySound::playMusic(SoundType::CAMP_BG_MS);
  auto& targets = guideGate().targets;
  targets["fight"] = InjectView("fightBtn");
  targets["home"] = InjectView("homeBtn");
  targets["formation"] = InjectView("prepareBtn");
  targets["scene chest"] = sceneAwardBtn;
  listen(EventUtil::CAMPAIGN_UPDATE_CHECKPOINT, [this] {
    // reports_ is set while the dialog with the reports is open. An update in that state follows a
    // fight that was only watched, so the list must not scroll.
    list.updateCheckpintList(bool(reports_));
    refresh();
  });
  listen(EventUtil::CAMPAIGN_UPDATE_TIMES, [this] { updateTimes(); });
}

// Runs after a fight, too: levels that the player has risen by it are celebrated now.
void SceneView::onEnterFinish() {
  // Reaches the listener from onEnter(), which updates the list first and then the times and the
  // chest.
  EventUtil::dispatch(EventUtil::CAMPAIGN_UPDATE_CHECKPOINT);
  model<levelup::RoleUpgradeModel>().showWaiting();
  if (scene_.sceneId == kSceneOfStorePrompt) ShareView::showOnce(ShareView::Campaign);
}

// --- Showing

void SceneView::refresh() {
  updateTimes();
  checkAward();
}

// For the chest, currentCheckpoint_ keeps the checkpoint selected before. Answers that are still
// on their way can therefore go on reading it.
void SceneView::showDetail(const CampaignCheckpointEntity* checkpoint) {
  story.setVisible(checkpoint);
  award.setVisible(!checkpoint);
  if (!checkpoint) return;

  // Stored before updateTimes() and updatePower(), which both read it.
  currentCheckpoint_ = *checkpoint;
  const auto [words, author] = checkpoint->story();
  InjectView<Label>("checkTitleTxt").setText(checkpoint->name());
  InjectView<Label>("storyTxt").setText(words);
  InjectView<Label>("authorTxt").setText(author);
  updateTimes();
  updatePower();
}

void SceneView::updateTimes() {
  // Nothing has been stored yet if the chest was the first row to be selected, but update events
  // arrive all the same.
  if (!currentCheckpoint_) return;
  InjectView<Label>("timeTxt").setText(progress().attemptsLine(*currentCheckpoint_));
  InjectView<Label>("delSpiritNum").setText(fillIn("X%d", currentCheckpoint_->energy()));
}

void SceneView::checkAward() {
  const RewardStatus chest = progress().sceneChest(scene_.sceneId);
  award::showClaim(chest, sceneAwardBtn, InjectView("hasGot"));
}

// --- The selected checkpoint. Its buttons are hidden until one has been selected.

void SceneView::attack() {
  if (player::commander().energy < currentCheckpoint_->energy()) {
    hint(text(kTooTired));
    return MainCommand::viewRedirectByModuleType(ModuleType::BUY_OR_USE);
  }
  // Noted before the request, so that the list's next update can tell from this id whether the
  // current checkpoint has moved on.
  list.noteAttack(currentCheckpoint_->checkpointId);
  CampaignService::toBattle(currentCheckpoint_->checkpointId,
                            {life(), [this](const Value& reply) { showBattle(reply); }});
}

// The music stops only if playBattle() accepts the fight. Otherwise the player stays on this
// screen and it plays on.
void SceneView::showBattle(const Value& reply) {
  updateTimes();
  if (battle::playBattle(reply["fight_result"]))
    DRUPlaySound::stopMusic();
  else
    onEnterFinish();  // the fight can't be shown: goes on as after a fight
}

void SceneView::raid() {
  // A raid needs an earlier victory at the same checkpoint, so this is tested before the dialog
  // opens.
  if (!progress().isWon(currentCheckpoint_->checkpointId)) return hint(text(kNotWon));
  showDialog<AutoFightDialog>(*currentCheckpoint_);
}

void SceneView::showAward() {
  // Relies on consecutive ids: with 12 completed, checkpoint 13 shows the awards of a first
  // victory, while 12 and those before it show the usual ones.
  const bool isFirst = currentCheckpoint_->checkpointId == progress().checkpointCompleteId + 1;
  alert().showWithNode(create<CheckpointAwardDialog>(*currentCheckpoint_, isFirst),
                       {.title = text(isFirst ? kFirstAwards : kAwards),
                        .size = {560, 290},
                        .flags = {{text(kClose), "Resources/common/txt/guanbi.png"}},
                        .isLastRed = true,
                        .titleUrl = "Resources/campaign/jiangliyulan.png"});
}

void SceneView::showPower() {
  // Toggled before the call, since updatePower() does nothing while the node is hidden. The second
  // tap thus only hides the power, without a request.
  fightView.node().setVisible(!fightView.node().visible());
  updatePower();
}

void SceneView::updatePower() {
  if (!fightView.node().visible()) return;
  const int64_t asked = currentCheckpoint_->checkpointId;
  const auto show = [this, asked](const Value& reply) {
    // The player may select another checkpoint while the request runs. If 12 was asked for and 13
    // is selected now, the answer for 12 is ignored; showDetail() has already asked for 13.
    if (asked == currentCheckpoint_->checkpointId) fightView.update(reply["fight_power"].whole());
  };
  // Without an answer the power on the screen is still another checkpoint's.
  const auto hide = [this](const auto&...) { fightView.node().setVisible(false); };
  CampaignService::getPower(asked, {life(), show, hide, hide});
}

void SceneView::showHowToPlay() {
  const int64_t asked = currentCheckpoint_->checkpointId;  // another checkpoint may be selected before the answer comes
  CampaignService::passReport(asked,
                              {life(), [this, asked](const Value& reply) { listReports(asked, reply["list"]); }});
}

void SceneView::listReports(int64_t checkpointId, const Value& reports) {
  // A reply without a list is treated like an empty one, so the dialog opens only with at least
  // one report.
  if (!reports.isList() || !reports.size()) return hint(text(kNoReports));
  reports_ = showDialog<HowToPlayDialog>(checkpointId, reports).node();
}

// --- The chest, and the way out

void SceneView::claimChest() {
  // Only a claimable chest sends a request; the other states end here, so a second tap after the
  // claim gives just a hint.
  switch (progress().sceneChest(scene_.sceneId)) {
    case RewardStatus::Unreached:
      return hint(text(kSceneNotCleared));
    case RewardStatus::Claimed:
      return hint(text(kChestTaken));
    case RewardStatus::Claimable:
      CampaignService::getSceneAward(scene_.sceneId,
                                     {life(), [this](const Value& reply) { openChest(reply["award"]); }});
      return;
    case RewardStatus::SoldOut:  // never happens to a chest
      return;
  }
}

void SceneView::openChest(const Value& awards) {
  checkAward();
  // The screen is dismissed by the callback and not right here, so it stays beneath the awards
  // until they are done.
  AwardCommand::show(awards, {.callback = guarded(life(), [this] { dismiss(); })});
}

void SceneView::close() {
  EventUtil::dispatch(EventUtil::CAMPAIGN_UPDATE_SCENE);
  dismiss();
}

CheckpointAwardDialog::CheckpointAwardDialog(const CampaignCheckpointEntity& checkpoint, bool isFirstAttack)
    : BaseView("view/campaign/CheckpointAwardDialog") {
  // `next` is where the coming icon goes, `last` where the latest one stands. An icon 100 wide at
  // x = 50 puts the following one at 50 + 100 + 60 = 210.
  float next = 50, last = 0;
  for (const Value& award : checkpoint.awards(isFirstAttack).items()) {
    Node& icon = InjectView("itemList").add(createAwardView(award));
    icon.setPosition({next, -50});
    icon.setScale(0.85f);
    last = next;
    next += viewOf<AwardView>(icon).getWidth() + 60;
  }
  auto& chanceTxt = InjectView<Label>("chanceTxt");
  chanceTxt.setText(checkpoint.dropChance());
  // The text takes the x of the last award and keeps the y of the layout. Without awards x is 0.
  chanceTxt.setPosition({last, chanceTxt.position().y});
}

}  // namespace campaign
