/*
 * Draws the expedition's map from FightJapanModel and handles the taps on it. refresh() rebuilds
 * the cells of all slots, then sets the fog and the arrow by the current position; goOn() does
 * this and also announces the last stops. It runs on entering, after a chest, after a restart, and
 * on MARCHED when a fight couldn't be shown. Taps on enemies open EnemyInfoDialog, while chests,
 * encouragement and restarts go through FightJapanService, whose replies change the model before
 * the map is redrawn.
 */
#include "expedition/FightJapanView.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/DRUPlaySound.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "expedition/EncourageDialog.h"
#include "expedition/EnemyInfoDialog.h"
#include "expedition/FightJapanService.h"
#include "rules/modules/Front.h"
#include "ui/Alert.h"
#include "ui/DialogStyle.h"
#include "ui/HelpDialog.h"
#include "ui/ViewStyle1.h"

namespace expedition {
namespace {
constexpr TextId kNoRestartsLeft = 70053_text, kRestart = 70054_text, kRestartQuestion = 70055_text,
                 kRestartTitle = 70056_text, kStay = 70057_text, kLastStop = 70058_text, kRestartsLeft = 70059_text;
constexpr int kRules = 3;
constexpr float kPointerAbove = 80, kPointerBelow = 95, kHighestPointer = 620, kFogAhead = 100, kScrollTime = 0.5f;

FightJapanModel& run() { return model<FightJapanModel>(); }

// Up and down are equal, so the node is back where it began after 0.4 seconds and doesn't drift.
Motion Bob(float height) { return Forever(Sequence(MoveBy(0.2f, {0, height}), MoveBy(0.2f, {0, -height}))); }

class ExEnemyCell : public BaseView {
 public:
  explicit ExEnemyCell(const ExpeEnemyEntity& enemy) : BaseView("view/fightJapan/ExEnemyCell") {
    InjectView<Label>("enemyName").setText(enemy.record["nickname"].text());
    InjectView("okSign").setVisible(enemy.is_pass);
    Button& enemyBtn = InjectView<Button>("enemyBtn");
    // Passed enemies count as reached too, so their tanks can still be viewed as wrecks.
    const bool isReached = enemy.getStatus() != ExpeEnemyEntity::Locked;
    enemyBtn.setOffered(isReached);
    // Captures a copy of the enemy, since the model's nodes are replaced when the chain is loaded
    // again.
    if (isReached) OnClick(enemyBtn, [enemy] { showDialog<EnemyInfoDialog>(enemy); });
  }
};

class ExChestCell : public BaseView {
 public:
  ExChestCell(ExpeEnemyEntity::Status status, bool isLast, std::function<void()> onTap)
      : BaseView("view/fightJapan/ExChestCell") {
    // Pictures of the chest by its status; the last chest of the chain is larger.
    constexpr const char* small[] = {"Resources/fight_japan/D_4.png", "Resources/fight_japan/D_4.png",
                                     "Resources/fight_japan/D_5.png"};
    // Both arrays are indexed by the status itself, so their order must follow the enum: Locked 0,
    // Current 1, Passed 2. A small chest looks the same locked and current; the light below tells
    // them apart.
    constexpr const char* large[] = {"Resources/common/icon/chestIcon_3.png", "Resources/common/icon/chestIcon.png",
                                     "Resources/common/icon/chestIcon_2.png"};
    Sprite& chestBtn = InjectView<Sprite>("chestBtn");
    chestBtn.setPicture((isLast ? large : small)[status]);
    chestBtn.setSize(isLast ? Size{157, 124} : Size{94, 90});
    InjectView("light").setVisible(!isLast && status == ExpeEnemyEntity::Current);
    OnClick(chestBtn, std::move(onTap));
  }
};

// What a chest holds that the player hasn't reached yet.
class ChestInfoDialog1 : public BaseDialog {
 public:
  explicit ChestInfoDialog1(int64_t id) : BaseDialog("view/fightJapan/ChestInfoDialog1") {
    isCanceledOnTouchOutside = true;
    InjectView<Label>("coinTxt").setText(std::to_string(FightJapanModel::getChestAwardById(id)));
    addView<DialogStyle5>({.size = {238, 150}});
  }
};

// The last enemy's officer speaks to the player.
class SpeakDialog : public BaseDialog {
 public:
  SpeakDialog() : BaseDialog("view/fightJapan/SpeakDialog") {
    NodeUtil::shrinkOnTablets(InjectView("lead_yuanzheng_1"));
    isCanceledOnTouchOutside = true;
    setBGOpacity(0);
    InjectView("tips").run(Bob(5));
  }
};
}  // namespace

FightJapanView::FightJapanView() : BaseView("view/fightJapan/FightJapanView") {
  addView<ViewStyle1>({.titleUrl = "Resources/common/title/fightJapan_title.png", .onExit = [this] { leave(); }})
      .node()
      .setZ(13);  // beneath the help button
  OnClick(encourageBtn, [this] { encourage(); });
  OnClick("exchangeBtn", [] { MainCommand::viewRedirectByModuleType(ModuleType::F_J_EX_SHOP); });
  OnClick("againBtn", [this] { offerRestart(); });
  OnClick("helpBtn", [] { showDialog<HelpDialog>(kRules); });
}

// Runs after a fight, too; by then the model knows how it has ended.
void FightJapanView::onEnter() {
  DRUPlaySound::playMusic(SoundType::CAMP_BG_MS);
  // Redraws first and scrolls second. The same steps serve the entry and the MARCHED event, which
  // comes while the map is already open and so without another onEnter().
  const auto march = [this] {
    goOn();
    moveListToRight();
  };
  listen(MARCHED, march);
  march();
  guideGate().targets["encourage the crews"] = encourageBtn;
}

void FightJapanView::onExit() { DRUPlaySound::playMusic(SoundType::M_W_BG_MS); }

// --- What the player sees

void FightJapanView::refresh() {
  leftTimeTxt.setText(text(kRestartsLeft, run().remainTimes));
  const int last = run().getExpeEnemyNum(), current = run().getCurrentIndex();
  // Clears all 16 places, not only those in use, because a new chain may be shorter than the one
  // drawn before.
  for (int position = 1; position <= FightJapanModel::kMostNodes; ++position) slot(position).removeChildren();
  for (int position = 1; position <= last; ++position) {
    // The reference points into the model, so it holds only while the chain isn't reloaded. The
    // chest's tap therefore captures the position and looks the node up again.
    const ExpeEnemyEntity& stop = run().getExpeEnemyDataByIdx(position);
    if (stop.isChest)
      addViewTo<ExChestCell>(slot(position), stop.getStatus(), position == last, [=, this] { tapChest(position); });
    else
      addViewTo<ExEnemyCell>(slot(position), stop);
  }
  // With nothing left to reach, the fog moves beyond the last place of the map, even if the chain
  // is shorter.
  const Node& lastClear = slot(current == FightJapanModel::kNone ? FightJapanModel::kMostNodes : current);
  fogPic.setPosition({lastClear.position().x + kFogAhead, fogPic.position().y});
  // Comes after the cells are built, because the arrow's height depends on the name label inside
  // the current cell.
  updateArrowPosition();
}

void FightJapanView::goOn() {
  refresh();
  announceTheEnd();
}

void FightJapanView::updateArrowPosition() {
  const int current = run().getCurrentIndex();
  // Notes the new position and stops if the arrow already points there, so its motion isn't
  // restarted by each refresh. The initial 0 is neither a position nor kNone, so the first call
  // always goes through.
  if (std::exchange(pointedAt_, current) == current) return;
  arrowTip.stopMotions();
  arrowTip.setVisible(current != FightJapanModel::kNone);
  if (!arrowTip.visible()) return;
  const Node* name = slot(current).find("enemyName");
  // The arrow stands above the name, if the cell has one. For a slot at y = 560 without a name
  // this gives 640, which is over 620, so the arrow moves below the slot to 465.
  Point at = slot(current).position() + Point{0, kPointerAbove + (name ? name->size().height : 0)};
  const bool isFromBelow = at.y > kHighestPointer;  // else the title would cover the arrow
  if (isFromBelow) at.y = slot(current).position().y - kPointerBelow;
  // Flipped when it stands below, so that it still points at the node.
  arrowTip.setScale(1, isFromBelow ? -1 : 1);
  arrowTip.setPosition(at);
  arrowTip.run(Bob(10));
}

void FightJapanView::announceTheEnd() {
  const int current = run().getCurrentIndex(), last = run().getExpeEnemyNum();
  if (current == FightJapanModel::kNone) return;
  // Position `last` is the end of the chain and gets a hint; the one before it brings up the
  // officer. In a chain of 16 these are 16 and 15.
  if (current == last) node().run(Sequence(Wait(0.05f), Call([] { hint(text(kLastStop)); })));
  if (current == last - 1) showDialog<SpeakDialog>();
}

// Scrolls the map by a tenth of the whole way for each node that the player has passed.
void FightJapanView::moveListToRight() {
  const int current = run().getCurrentIndex();
  // At position 4 three nodes are passed, which scrolls to 30 percent. From position 11 on, and
  // once all is passed, the map is at its end.
  const int tenths = current == FightJapanModel::kNone ? 10 : std::min(current - 1, 10);
  // At the first node the time is 0, so the map jumps to its start instead of gliding there.
  mapScrollView.scrollTo(mapScrollView.percent(10 * tenths, 0), tenths ? kScrollTime : 0,
                         [](float evenly) { return evenly; });
}

// --- What the player does

void FightJapanView::tapChest(int position) {
  // The status is read at the tap: a locked chest shows its content, a current one is opened, and
  // a passed one does nothing.
  const ExpeEnemyEntity& chest = run().getExpeEnemyDataByIdx(position);
  if (chest.getStatus() == ExpeEnemyEntity::Locked) showDialog<ChestInfoDialog1>(chest.record["id"].whole());
  if (chest.getStatus() == ExpeEnemyEntity::Current)
    FightJapanService::getAwards(position, {life(), [this](const Value& reply) { showPrize(reply["award"]); }});
}

// The map shows the next node as reached when the player has closed the awards, or at once if there are none.
void FightJapanView::showPrize(const Value& awards) {
  const auto isSomething = [](const Value& award) { return award["num"].whole() > 0; };
  // The request has already credited the awards and moved the chain on. This only decides whether
  // there is something to show before the map follows.
  if (std::ranges::none_of(awards.items(), isSomething)) return goOn();
  award::AwardCommand::show(awards, {.callback = guarded(life(), [this] { goOn(); })});
}

void FightJapanView::encourage() {
  // The dialog reads costs and bonuses from the model while it is being built, so it opens only
  // once the reply is there.
  FightJapanService::getEncourage({life(), [](const Value&) { showDialog<EncourageDialog>(); }});
}

void FightJapanView::offerRestart() {
  // Without restarts left, the player gets a hint and neither question nor request follows.
  if (run().remainTimes < 1) return hint(text(kNoRestartsLeft));
  const auto answered = [this](int button) {
    // Button 0 is to stay and 1 to restart, in the order of `flags` below.
    if (button != 1) return;
    FightJapanService::restart({life(), [this](const Value&) {
                                  // A restart replaces the chain, so the map is redrawn and then
                                  // scrolled back to the new current node.
                                  goOn();
                                  moveListToRight();
                                }});
  };
  alert().show({.title = text(kRestartTitle),
                .content = text(kRestartQuestion),
                .size = {450, 220},
                .flags = {{text(kStay)}, {text(kRestart)}},
                .btnClickFunc = guarded(life(), answered)});
}

void FightJapanView::leave() {
  DRUPlaySound::stopMusic(true);
  dismiss();
}

}  // namespace expedition
