/*
 * Lists the milestone prizes in a table, one cell for each, and lets the player claim those he has
 * reached. The table hands a cell its milestone by index; render then draws the prize, either as a
 * tank card or as goods, and ends with refresh, which sets the claim button from the model. A
 * claim goes through ExtractionCardService, which updates the model before the cell shows the
 * award and refreshes itself.
 */
#include "card/ExtractionCardAward.h"

#include "award/AwardCommand.h"
#include "award/AwardView.h"
#include "award/ClaimButton.h"
#include "card/Purse.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "engine/TableView.h"
#include "rules/AwardType.h"
#include "shop/TankShopModel.h"
#include "tank/TankEntity.h"

namespace card {
using namespace award;

namespace {
constexpr TextId kDrawsSoFar = 90010_text, kDraws = 90011_text, kWorth = 90012_text, kEpicTank = 90013_text,
                 kLegendaryTank = 90014_text, kForFree = 90015_text, kBlueIron = 44016_text;
constexpr int64_t kFine = 2, kRare = 3, kEpic = 4;
constexpr InternationalUtil::Number kWorthFont{20, 22};
constexpr float kCardScale = 0.7f, kIconScale = 1.3f, kPitch = 115;

// Words that praise a tank: its quality if it is epic or legendary, otherwise its price in the tank shop, if it is sold
// there.
std::string worthOf(const tank::TankEntity& tank) {
  // Qualities 2 and 3 go on to the shop price below. Quality 4 gets the epic words and 5 the
  // legendary ones, without a look at the shop.
  if (tank.quality() != kFine && tank.quality() != kRare)
    return text(tank.quality() == kEpic ? kEpicTank : kLegendaryTank);
  const auto price = model<shop::TankShopModel>().getTankNeedMeterials(tank.tank_id);
  return price ? text(kWorth) + std::to_string(*price) + text(kBlueIron) : "";
}
}  // namespace

ExtractionCardAward::ExtractionCardAward() : BaseView("view/extractionCard/ExtractionCardAward") {
  OnClose("closeBtn");
  InjectView<TableView>("list").show(
      {.count = [] { return int(cards().cfg.size()); },
       .size = {355, 600},
       .make = [] { return create<ExtractionCardAwardCell>(); },
       .fill = [](Node& row, int i) { viewOf<ExtractionCardAwardCell>(row).render(cards().cfg[i]); }});
}

void ExtractionCardAward::onEnter() {
  listenToPurse(*this);
  refresh();
}

void ExtractionCardAward::refresh() {
  InjectView<Label>("Text_14").setText(text(kDrawsSoFar, cards().total_times));
  showPurse(*this);
}

ExtractionCardAwardCell::ExtractionCardAwardCell() : BaseView("view/extractionCard/ExtractionCardAwardCell") {
  OnClick(
      claimBtn, [this] { claim(); }, kFirmTap);
}

void ExtractionCardAwardCell::render(const ExtractionCardAwardEntity& milestone) {
  // The cell keeps a copy, because refresh and claim need the milestone after this call has ended.
  milestone_ = milestone;
  InjectView<Label>("Text_13").setText(text(kDraws, milestone.times));
  prize.removeChildren();
  // Only showTank writes these two texts, so what an earlier tank prize left in the cell must go
  // before goods are shown.
  worth.setText("");
  free.setText("");
  const Value& awards = milestone.award;
  if (awards.size() == 1 && awards[0]["type"].whole() == AwardType::TANK)
    showTank(awards[0]);
  else
    showGoods(awards);
  refresh();
}

void ExtractionCardAwardCell::showTank(const Value& award) {
  const tank::TankEntity tank(award["id"]);
  prize.add(createAwardView(award, AwardStyle::Card)).setScale(kCardScale);
  worth.setText(worthOf(tank));
  worth.setColor(tank.getFontColor());
  worth.setFont("", kWorthFont());
  if (tank.quality() == kEpic) free.setText(text(kForFree));
}

// Shows a prize's awards. A single award is large and has its name. Of several awards, two are in the upper row and the
// rest below.
void ExtractionCardAwardCell::showGoods(const Value& awards) {
  if (awards.size() == 1) return prize.add(createAwardView(awards[0])).setScale(kIconScale);
  for (int i = 0; i < int(awards.size()); ++i) {
    Node& icon = prize.add(createAwardView(awards[i]));
    viewOf<AwardView>(icon).showTitle(false);
    // The offsets are counted in pitches of 115 from the centre. Icons 0 and 1 land at x -57.5 and
    // 57.5 with y 57.5, icons 2 and 3 at the same x with y -57.5.
    icon.setPosition((i < 2 ? Point{float(i) - 0.5f, 0.5f} : Point{float(i) - 2.5f, -0.5f}) * kPitch);
  }
}

void ExtractionCardAwardCell::refresh() {
  // A milestone counts as claimed only if it is also reached, so the claimed list is not searched
  // for the others.
  const bool isReached = cards().isReached(milestone_);
  showClaim(rewardStatus(isReached, isReached && cards().isClaimed(milestone_)), claimBtn, claimedStamp);
  claimBtn.setEnabled(isReached);
}

void ExtractionCardAwardCell::claim() {
  const auto claimed = [this](const Value& reply) {
    AwardCommand::show(reply["award"]);
    refresh();
  };
  // The cell's life goes with the callback, which uses `this`.
  ExtractionCardService::getChievementAwards(milestone_.id, {life(), claimed});
}

}  // namespace card
