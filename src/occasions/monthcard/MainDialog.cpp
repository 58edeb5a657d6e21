/*
 * Shows the month cards side by side and lets the player claim or buy each of them. The cards'
 * state is in the MonthCards model, the products and prices are in RechargeModel, and refresh
 * turns both into pictures and texts. A tap is sorted by the card's status into a claim, a hint, a
 * purchase or a move to the recharge screen. Claims and purchases both end in refresh. Card
 * numbers start at 1 and are part of the node names, as in "Btn_buy1".
 */
#include "monthcard/MainDialog.h"

#include "award/AwardList.h"
#include "core/Dru.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "events/OperatingActivities.h"
#include "monthcard/MonthCards.h"
#include "recharge/Purchase.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"

namespace monthcard {

namespace {
constexpr TextId kClaimedToday = 23001_text, kNotBought = 23002_text, kLifetime = 23003_text, kDaysLeft = 23004_text,
                 kDaysLeftEnd = 23005_text, kConfirming = 23006_text, kBought = 23007_text, kNotSold = 120008_text;
constexpr Size kAwardCell{97, 120};

Card& card(int number) { return model<MonthCards>().card(number); }

// The product under which this build's store sells a month card; empty if the store doesn't have it.
recharge::PaymentRow productOf(int number) {
  const Value catalogue = model<recharge::RechargeModel>().data;
  for (const auto& [id, row] : catalogue.fields())
    if (row["month_card_id"].whole() == number) return row;
  return {};
}

// The text for a card that isn't bought: its price and the number of days it runs, both from the
// store's product, or a notice if there is no product for it.
std::string offerOf(int number) {
  const recharge::PaymentRow row = productOf(number);
  if (!row.exists()) return text(kNotSold);
  return text(kNotBought, model<recharge::RechargeModel>().priceOf(row), row["month_continue_day"]);
}
}  // namespace

MainDialog::MainDialog() : BaseDialog("view/monthCard/MainDialog") {
  isCanceledOnTouchOutside = true;
  OnClose("Close");
  // The awards are added once here and not in refresh, which would add a further list each time it
  // ran.
  for (int number = 1; number <= MonthCards::kCount; ++number) {
    OnClick(
        partOf(number, "Btn_buy"), [=, this] { tap(number); }, kFirmTap);
    showAward(number);
  }
  refresh();
}

void MainDialog::showAward(int number) {
  const Value awards = MonthCards::dailyAward(number);
  const int count = int(awards.size());
  auto& row = addViewTo<award::AwardList>(partOf(number, "Node_"), {.award = awards,
                                                                    .hasName = InternationalUtil::isShowMailName(),
                                                                    .len = count,
                                                                    .cellSize = kAwardCell,
                                                                    .itemScale = 0.85f});
  // Moves the row left by half the distance between its first and last cell, to centre it on the
  // node. Three awards give -97 * 2 / 2 = -97, and a single award stays at 0.
  row.node().setPosition({-kAwardCell.width * (count - 1) / 2, kAwardCell.height});
}

// The buy button also serves for claiming: its picture changes with the status, and it is hidden
// once the card is claimed. If a bought card has neither a lifetime status nor a number of days,
// the info label keeps the text it had.
void MainDialog::refresh() {
  for (int number = 1; number <= MonthCards::kCount; ++number) {
    const Card& it = card(number);
    const bool isOffered = it.status == Card::NotBought;
    partOf(number, "Btn_buy").setVisible(!it.isClaimed());
    partOf(number, "hasGot").setVisible(it.isClaimed());
    partOf<Sprite>(number, "Buy")
        .setPicture(isOffered ? "Resources/common/txt/goumai.png" : "Resources/common/txt/lingqu.png");
    auto& info = partOf<Label>(number, "Info");
    if (isOffered || it.isLifetime())
      info.setText(isOffered ? offerOf(number) : text(kLifetime));
    else if (it.days)
      info.setText(text(kDaysLeft) + std::to_string(*it.days) + text(kDaysLeftEnd));
  }
}

// The order of the checks decides the action. A status that the Status enum doesn't know is none
// of waiting, claimed or not bought, so a tap on such a card does nothing.
void MainDialog::tap(int number) {
  if (card(number).isWaiting()) return claim(number);
  if (card(number).isClaimed()) return hint(text(kClaimedToday));
  if (card(number).status != Card::NotBought) return;
  if (dru.product == "lumo") return buy(number);
  dismiss();
  MainCommand::viewRedirectByModuleType(ModuleType::RECHARGE);
}

// While a claim for this card is pending, further taps on it are dropped. Each card has its own
// entry, card 1 at index 0, so one card's claim doesn't hold up the other's.
void MainDialog::claim(int number) {
  Pending& claiming = claiming_[number - 1];
  if (claiming) return;
  events::OperatingActivitiesService::getCommonGiftAward(ModuleType::MONTH_CARD, {.id = number, .isShowLoading = false},
                                                         claiming.until({life(), [this](const Value&) { refresh(); }}));
}

void MainDialog::buy(int number) {
  const recharge::PaymentRow row = productOf(number);
  if (!row.exists()) return hint(text(kNotSold));
  // Runs when the payment is confirmed, which may be after this function has returned, so the
  // number and the days are copied. The card is set in the model directly, and just the redraw is
  // tied to the dialog's life().
  const auto activate = [number, days = row["month_continue_day"].whole(),
                         show = guarded(life(), [this] { refresh(); })]() mutable {
    card(number) = {Card::Waiting, days};
    show();
  };
  recharge::paymentBegin(row, {.waiting = kConfirming, .thanks = kBought, .onConfirmed = activate});
}

}  // namespace monthcard
