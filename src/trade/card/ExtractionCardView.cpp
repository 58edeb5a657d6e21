/*
 * Runs the extraction screen: it shows which draws are free, sends a draw and leads to its result.
 * Two countdowns drive the buttons and time texts, one for each side. A tap goes to getCards,
 * which checks the means to pay and sends the request; drawn then shows a left result at once and
 * a right one after a pause with the crate effect. The flag isDrawing_ spans this whole path and
 * keeps a second draw or another screen from starting meanwhile.
 */
#include "card/ExtractionCardView.h"

#include "award/Price.h"
#include "award/Winnings.h"
#include "base/Text.h"
#include "card/ExtractionCardAward.h"
#include "card/ExtractionCardModel.h"
#include "card/ExtractionCardResultView.h"
#include "card/Purse.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Effect.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Panel.h"
#include "engine/Stage.h"
#include "rules/AwardType.h"
#include "rules/modules/Trade.h"
#include "ui/BaseScene.h"

namespace card {

namespace {
constexpr TextId kOrders = 12003_text, kFreeIn = 12004_text, kToday = 12005_text, kFreeLeft = 12006_text,
                 kFreeNow = 12009_text;
constexpr float kSuspense = 1.5f;
constexpr Point kCrateAt{180, 70};

// Lets all screens flash white. The flash doesn't belong to the extraction screen, because the result's screen covers
// that one before the flash has ended.
void flash() {
  // The panel removes itself after 0.8 seconds, 0.3 of waiting and 0.5 of fading.
  Panel& white = runningScene().controllerStack.add(make<Panel>(Stage::current().size(), Color{255, 255, 255}), 1);
  white.name = "flash";
  white.setAnchor({0, 0});
  white.setOpacity(225);
  white.run(Sequence(Wait(0.3f), FadeOut(0.5f), Remove()));
}
}  // namespace

ExtractionCardView::ExtractionCardView() : BaseView("view/extractionCard/ExtractionCardView") {
  OnClose("closeBtn");
  // While a draw is under way, no other screen opens: its result comes next.
  OnClick("shopBtn", [this] {
    if (!isDrawing_) MainCommand::viewRedirectByModuleType(ModuleType::SHOP);
  });
  OnClick("awardBtn", [this] {
    if (!isDrawing_) showScreen<ExtractionCardAward>();
  });
  // The button names end in the number of the draw type, so the values of Draw::Type must match
  // the names in the layout.
  for (const Draw::Type type : {Draw::Free, Draw::Single, Draw::Ten}) {
    OnClick(fillIn("leftBtn%d", int(type)), [this, type] { getCards({Draw::Left, type}); });
    OnClick(fillIn("rightBtn%d", int(type)), [this, type] { getCards({Draw::Right, type}); });
  }
  prizes.add(make<Effect>("fx/ui/ui_fx_tishi")).play();
}

void ExtractionCardView::onEnter() {
  guideGate().targets["free draw"] = InjectView("rightBtn0");
  guideGate().targets["leave the card draw"] = InjectView("closeBtn");
  listenToPurse(*this);
  refresh();
}

void ExtractionCardView::refresh() {
  showPurse(*this);
  InjectView<Label>("needItemTxt").setText(text(kOrders) + std::to_string(recruitOrders()));
  InjectView("Sprite_14").setVisible(cards().diamond_times == 0);
  InjectView("icon_hd_2").setVisible(cards().redpoint);
  prizes.setVisible(!cards().isAllClaimed());
  // The countdowns call updateCardInfo1 and updateCardInfo2, so the free and paid buttons are set
  // there and not here.
  left_.runUntil(cards().cdTime1);
  right_.runUntil(cards().cdTime2);
}

void ExtractionCardView::updateCardInfo1(int64_t seconds) {
  const int64_t left = cards().leftTimes1;
  // With 2 free draws left and 90 seconds to go, the paid button and the waiting time are shown.
  // At 0 seconds the free button appears with the number left. With none left, neither flag is
  // true, and the text gives 0 whatever the time.
  const bool isFree = left > 0 && seconds == 0, isWaiting = left > 0 && seconds > 0;
  InjectView("leftBtn0").setVisible(isFree);
  InjectView("leftBtn1").setVisible(!isFree);
  InjectView<Label>("timeTxt1")
      .setText(isWaiting ? text(kFreeIn, NumberUtil::secondsToTimeStr(seconds))
                         : text(kToday) + std::to_string(left) + text(kFreeLeft));
}

void ExtractionCardView::updateCardInfo2(int64_t seconds) {
  // This side has no daily number to check, so the time alone decides.
  const bool isFree = seconds == 0;
  InjectView("rightBtn0").setVisible(isFree);
  InjectView("rightBtn1").setVisible(!isFree);
  InjectView<Label>("timeTxt2").setText(isFree ? text(kFreeNow) : text(kFreeIn, NumberUtil::secondsToTimeStr(seconds)));
}

void ExtractionCardView::getCards(Draw draw) {
  if (isDrawing_) return;
  // The flag takes the result of the payment check, so it is already set when the request leaves,
  // and it stays false if the player can't pay.
  isDrawing_ = draw.side == Draw::Left ? hasOrdersFor(draw, *this, [this] { refresh(); })
                                       : award::affords(AwardType::DIAMOND, draw.price());
  if (!isDrawing_) return;
  // Without this reset, a failed request would leave the draw, shop and prize buttons without
  // effect. It accepts any arguments, so it can serve as both failure handlers.
  const auto failed = [this](const auto&...) { isDrawing_ = false; };
  ExtractionCardService::getCards(
      draw, {life(), [this, draw](const Value& reply) { drawn(draw, reply["award"]); }, failed, failed});
}

void ExtractionCardView::drawn(Draw draw, const Value& awards) {
  // The model already holds the new state here, so the counts and times are right before the
  // result covers the screen.
  refresh();
  if (draw.side == Draw::Left) return showResult(draw, awards);
  showActions();
  // The pause runs on a node of its own, which is also where the winnings count as shown until the
  // result opens. It removes itself after 1.5 seconds.
  Node& suspense = node().add(make<Node>());
  model<award::Winnings>().areShownOn(suspense);
  suspense.run(Sequence(Wait(kSuspense), Call([this, draw, awards] { showResult(draw, awards); }), Remove()));
}

void ExtractionCardView::showActions() {
  Effect& crate = InjectView("Image_1_0").add(make<Effect>("fx/ui/ui_fx_chouka"));
  crate.setPosition(kCrateAt);
  // The effect takes itself off the screen at its end, so nothing may use the reference after
  // that.
  crate.onEnd = [&crate] {
    flash();
    crate.remove();
  };
  crate.play();
}

void ExtractionCardView::showResult(Draw draw, const Value& awards) {
  isDrawing_ = false;
  showScreen<ExtractionCardResultView>(draw, awards);
}

}  // namespace card
