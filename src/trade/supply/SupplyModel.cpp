/*
 * Keeps the server's count of supplies and the reply to the latest one. Both requests end in
 * update, which stores the numbers, brings the red dot into line and then tells the listeners, so
 * the views needn't be told by whoever asked.
 */
#include "supply/SupplyModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "award/LostAwards.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/TextUtil.h"
#include "reddot/RedDotModel.h"
#include "rules/Supply.h"

namespace supply {
using namespace award;
using namespace reddot;

namespace {
constexpr TextId kNoneForNow = 33011_text;
}  // namespace

void SupplyModel::update(const Value& data) {
  free_ = data["supply_num"].whole();
  paid_ = data["strong_supply"].whole();
  limit_ = data["supply_uplimit"].whole(limit_);
  model<RedDotModel>().correct("supply", free_);  // or it would seem that there are more than the model knows of
  // Comes last, so that a listener finds the new numbers and the corrected red dot.
  EventUtil::dispatch(EventUtil::SUPPLY_NUM_UPDATE);
}

// Counts from the supplies already paid for: after two, priceAfter(2) is the price of the third.
int64_t SupplyModel::getStrongSupplyConsume() const { return Supply::priceAfter(getStrongSupplyNum()); }

std::string SupplyModel::getSupplyTxt() const {
  if (getRemainSupplyNum() <= 0) return fillIn(" x %d", getStrongSupplyConsume());
  return fillIn("%d/%d", getRemainSupplyNum(), limit_);
}

std::string SupplyModel::getMainViewSupplyTxt() const {
  return getRemainSupplyNum() > 0 ? getSupplyTxt() : text(kNoneForNow);
}

void SupplyModel::getSupplyInfo(Answer answer, bool isAsked) {
  const auto take = [](const Value& reply) { model<SupplyModel>().update(reply); };
  // A request the player didn't ask for shows no spinner, is silent and isn't repeated.
  Http::ask("supply.show", Value::record(), take, std::move(answer),
            {.showLoading = isAsked, .essentials = {"supply_uplimit"}, .isSilent = !isAsked, .isRepeated = isAsked});
}

void SupplyModel::supplyOperation(Answer answer) {
  const auto take = [](const Value& reply) {
    AwardCommand::add(reply["award"]);
    model<SupplyModel>().update(reply);
    // The whole reply is kept, so that a dialog opened later can show it without taking another
    // supply.
    model<SupplyModel>().latest_ = reply;
  };
  Http::send("supply.supply", Value::record({{"ftue", guideGate().bigStep()}}), take,
             award::shownIfLost(std::move(answer)));
}

}  // namespace supply
