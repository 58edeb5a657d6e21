#include "supply/SupplyModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "award/LostAwards.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/TextUtil.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/Supply.h"

namespace supply {
using namespace award;
using namespace reddot;

namespace {
constexpr TextId kUsedUp = 33011_text;
}  // namespace

void SupplyModel::update(const Value& data) {
  data_["supply_num"] = data["supply_num"];  // a reply without this field means that no free supply is left
  for (const char* field : {"supply_uplimit", "strong_supply"})
    if (data[field].exists()) data_[field] = data[field];
  RedDotCommand::emitSignal(RedDotType::M_SUPPLY);
  EventUtil::dispatch(EventUtil::SUPPLY_NUM_UPDATE);
}

int64_t SupplyModel::getStrongSupplyConsume() const { return Supply::priceAfter(getStrongSupplyNum()); }

std::string SupplyModel::getSupplyTxt() const {
  if (getRemainSupplyNum() <= 0) return fillIn(" x %d", getStrongSupplyConsume());
  return fillIn("%d/%d", getRemainSupplyNum(), data_["supply_uplimit"].whole());
}

std::string SupplyModel::getMainViewSupplyTxt() const {
  return getRemainSupplyNum() > 0 ? getSupplyTxt() : text(kUsedUp);
}

void SupplyModel::getSupplyInfo(Answer answer, bool isAsked) {
  const auto take = [](const Value& reply) {
    model<SupplyModel>().data_ = {};
    model<SupplyModel>().update(reply);
  };
  Http::ask("supply.show", Value::record(), take, std::move(answer),
            {.showLoading = isAsked, .essentials = {"supply_uplimit"}, .isSilent = !isAsked, .isRepeated = isAsked});
}

void SupplyModel::supplyOperation(Answer answer) {
  const auto take = [](const Value& reply) {
    AwardCommand::add(reply["award"]);
    model<SupplyModel>().update(reply);
    model<SupplyModel>().latest_ = reply;
  };
  Http::send("supply.supply", Value::record({{"ftue", guideGate().bigStep()}}), take,
             award::shownIfLost(std::move(answer)));
}

}  // namespace supply
