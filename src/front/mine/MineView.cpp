/*
 * Shows the player's own mine and carries out what he does with it. A harvest or an upgrade goes
 * from its button through a check against the model to MineService; the reply updates the model,
 * and the view redraws from it. Between replies the timer has the model recount the silver after
 * more than a minute. After a harvest or a return to work the bar first empties in an animation,
 * and isHarvestAnimShow_ holds back redrawing and further harvests until it ends.
 */
#include "mine/MineView.h"

#include "base/Text.h"
#include "core/ColorMapUtil.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "engine/Motion.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"
#include "mine/MineService.h"
#include "mine/PlunderView.h"
#include "mine/RareMineView.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotModel.h"
#include "rules/modules/Front.h"
#include "ui/Alert.h"
#include "ui/HelpDialog.h"
#include "ui/Hint.h"
#include "ui/SweepingLight.h"

namespace mine {
namespace {
constexpr TextId kIdleTitle = 21010_text, kIsIdle = 21011_text, kConfirm = 21012_text, kBackAtWork = 21013_text,
                 kWorkFirst = 21018_text, kTooLittle = 21019_text, kRaised = 21020_text, kOutput = 21055_text;
constexpr Grades kProductivity{.percents = Mine::kOutputPercent,
                               .names = {21050_text, 21051_text, 21052_text, 21053_text, 21054_text},
                               .vipLevelFor = &VipPrivileges::productVipLevel,
                               .title = 21015_text,
                               .becomes = 21046_text,
                               .cancel = 21016_text,
                               .confirm = kConfirm,
                               .needsVip = 21014_text,
                               .isAtTop = 21017_text};
constexpr int kRules = 4;
constexpr int64_t kRefreshAfter = 60, kSweepFromLevel = 24, kSweepToLevel = 45;
constexpr float kSettled = 0.2f;        // seconds from the view's opening until it loads further pictures
constexpr float kDrainStep = 1 / 60.f;  // seconds for each percent by which the mine's bar empties

OwnMine& ownMine() { return mines().mineEntity; }

// Loads the pictures of plunder and of the rare mines ahead: both screens open from this one.
void orderPictures(Life& owner) {
  for (const char* picture :
       {"Resources/mine/BG.jpg", "Resources/mine/rare_mine_bg.jpg", "Resources/mine/lead_mine.png"})
    Stage::current().pictures->keep(picture, owner);
}
}  // namespace

MineView::MineView() : BaseView("view/mine/MineView"), oreHeap(InjectView("mineList").add(make<Effect>(kOreHeap), -1)) {
  oreHeap.setPosition({33, 100});
  OnClose("exitBtn");
  OnClick("helpBtn", [] { showDialog<HelpDialog>(kRules); });
  OnClick("grandBtn", [] { MainCommand::viewRedirectByModuleType(ModuleType::PLUNDER_LOG); });
  OnClick("harvestBtn", [this] { harvest(); });
  OnClick("upgradeProduct", [this] {
    // The grade is read at the click, so the offer fits the latest upgrade. The callback is bound
    // to the view's life because the player may answer after the view has gone.
    kProductivity.offerUpgrade(ownMine().productLevel, guarded(life(), [this] { upgradeProductivity(); }));
  });
  OnClick("plunderBtn", [this] {
    MineService::getPlunderList({life(), [](const Value&) { showScreen<PlunderView>(); }});
  });
  OnClick("rareMineBtn",
          [this] {
            MineService::getRareMineList({}, {life(), [](const Value&) { showScreen<RareMineView>(); }});
          },
          {.isScale = false});
  sweep(InjectView("sweepLight"), {420, 0}, 5);
  node().run(Sequence(Wait(kSettled), Call([this] { orderPictures(life()); })));
}

void MineView::onEnter() {
  listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { updateResource(); });
  listen(EventUtil::USER_RESOURCE_DATA_UPDATE, [this] { updateResource(); });
  listen(Runtime::TIMER_UPDATE, [this] {
    if (std::abs(serverTime() - updateTime_) > kRefreshAfter) updateMineData();  // also after the clock was set back
  });
  refresh();
}

void MineView::refresh() {
  const int64_t level = player::commander().level;
  InjectView("sweep").setVisible(level >= kSweepFromLevel && level <= kSweepToLevel);
  InjectView("redDot").setVisible(reddot::isLit(kRareMineDot));
  updateResource();
  updateProductivity();
  updateMineData();
  // std::exchange stores the new state and returns the old one, and the left side of && is
  // evaluated first, so the second wasIdle_ is already the new state. The question thus comes only
  // when the mine has turned idle: false then true asks, true then true doesn't. A first refresh
  // with an idle mine asks too, since wasIdle_ starts as false.
  if (!std::exchange(wasIdle_, ownMine().isIdle) && wasIdle_) askToWork(kIsIdle);
}

void MineView::onExit() {
  // Stopping the motion also drops the step that would clear the flag at its end. If the flag
  // stayed set, updateMineData() would return early from then on and harvest() would send nothing.
  progressBar.stopMotions();
  isHarvestAnimShow_ = false;
}

void MineView::updateProductivity() {
  const int grade = ownMine().productLevel;
  InjectView<Sprite>("productLevel").setPicture(fillIn("Resources/mine/product_level_%d.png", grade));
  Label &description = InjectView<Label>("productDes"), &hourly = InjectView<Label>("curProductText");
  description.setText(text(kOutput) + kProductivity.percent(grade));
  description.setColor(ColorMapUtil::qualityMapColor(grade));
  hourly.setText(std::to_string(ownMine().getProductEveryHour()));
  // Placed after the number, whose width changes with its digits; the text must therefore be set
  // first.
  InjectView("unit").setPosition(hourly.position() + Point{hourly.size().width + 10, 0});
}

void MineView::updateMineData() {
  if (isHarvestAnimShow_) return;  // the end of that animation calls this again
  updateTime_ = serverTime();
  // The model must recount first, as the percentage and the text below are read from its result.
  ownMine().updateCurrentProduct();
  const int percent = ownMine().getProductPercent();
  progressBar.setPercent(float(percent));
  InjectView<Label>("progressNum").setText(ownMine().getProductNum());
  // Below 10 percent no heap is seen; 10 to 49 loops animation 2, 50 to 79 animation 1, and from
  // 80 up animation 0.
  oreHeap.setVisible(percent >= 10);
  oreHeap.loop(percent >= 80 ? 0 : percent >= 50 ? 1 : 2);
}

void MineView::updateResource() {
  InjectView<Label>("silverTxt").setText(InternationalUtil::getResNumString(player::commander().silver()));
  InjectView<Label>("diamondTxt").setText(InternationalUtil::getResNumString(player::commander().diamond()));
}

void MineView::harvest() {
  // The idle state is checked first, because canHarvest() goes by curProduct and doesn't look at
  // isIdle.
  if (ownMine().isIdle) return askToWork(kWorkFirst);
  if (!ownMine().canHarvest()) return hint(text(kTooLittle));
  if (isHarvestAnimShow_) return;
  const auto present = [this](const Value& reply) {
    showSilver(reply["outSilverNum"]);
    drain();
  };
  // The server may refuse because the mine has been plundered meanwhile: fetches its state.
  const auto lookAgain = [this](const Value&) {
    MineService::getMineInfo({life(), [this](const Value&) { updateMineData(); }});
  };
  MineService::harvest({life(), present, lookAgain});
}

void MineView::askToWork(TextId question) {
  alert().show({.title = text(kIdleTitle),
                .content = text(question),
                .size = {533, 250},
                .flags = {{text(kConfirm)}},
                .btnClickFunc = guarded(life(), [this](int) { returnToWork(); })});
}

void MineView::returnToWork() {
  if (isHarvestAnimShow_) return;
  MineService::toWork({life(), [this](const Value& reply) {
                         hint().show(AwardToast{.icon = "Resources/common/icon/coin/3.png",
                                                .num = reply["award_silver"].number(),
                                                .tipTxt = text(kBackAtWork)});
                         drain();
                       }});
}

// Lets the bar fall from the percentage it shows to 0, then redraws it from the model, which
// already holds the new period. The time grows with the height: from 59 percent it takes 60 steps,
// or one second, and the added 1 keeps the time above zero for an empty bar. At a quarter of the
// time a bar that began at 80 stands at 60, if the motion is even.
void MineView::drain() {
  isHarvestAnimShow_ = true;
  const float from = progressBar.percent();
  const auto fall = [this, from](float done) { progressBar.setPercent(from * (1 - done)); };
  progressBar.run(Sequence(Follow((from + 1) * kDrainStep, fall), Call([this] {
                             // Cleared first, since updateMineData() returns at once while the
                             // flag is set.
                             isHarvestAnimShow_ = false;
                             updateMineData();
                           })));
}

void MineView::upgradeProductivity() {
  MineService::upgradeProduct({life(), [this](const Value&) {
                                 updateProductivity();
                                 updateMineData();
                                 hint(text(kRaised));
                               }});
}

}  // namespace mine
