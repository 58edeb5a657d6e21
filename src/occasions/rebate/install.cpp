#include "events/Event.h"
#include "rebate/FundDialog.h"
#include "rebate/GiftDialogs.h"
#include "rebate/MilitaryDialog.h"
#include "rebate/RebateDialog.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotModel.h"
#include "rules/modules/Occasions.h"

namespace rebate {
using namespace events;
using namespace reddot;

namespace {
void onRebate(const char* name, std::function<void()> open, const char* module = nullptr) {
  onEvent(name, {.fetch = withPictures(name, {"Resources/operatingActivities/rebate_bg.jpg"}),
                 .prepare = [name](const Value& info) { model<RebateModel>().init(name, info); },
                 .module = module,
                 .open = std::move(open),
                 .claimed = [name](const Value& p, const Value&) { model<RebateModel>().markClaimed(name, p["id"]); },
                 .taken = [name] { return claimedOf(model<RebateModel>().rebate(name).rows, &RebateRow::cash); }});
}
}  // namespace

void install() {
  const std::string firstPay = "Resources/operatingActivities/first_pay/", rays = firstPay + "f_p_5.png";
  onEvent(ModuleType::FIRST_PAY,
          {.fetch = withPictures(ModuleType::FIRST_PAY,
                                 {firstPay + "bg1.jpg", firstPay + "f_p_3.png", firstPay + "f_p_4.png", rays}),
           .open = [] { showDialog<FirstPayDialog>(); }});
  onEvent(ModuleType::SINGLE_RECHARGE,
          {.fetch =
               withPictures(ModuleType::SINGLE_RECHARGE, {"single_recharge/res/bg.jpg", "tank/img/img_t100.png", rays}),
           .module = "single_recharge",
           .open = [] { showDialog<SingleRechargeDialog>(); }});
  for (const char* gift : {ModuleType::FIRST_PAY, ModuleType::SINGLE_RECHARGE, ModuleType::PAY_REBATE})
    RedDotCommand::onRule(gift, [gift] { return mark(isLit(gift)); });

  onRebate(ModuleType::TOTAL_PAY, [] { showDialog<TotalPayDialog>(); });
  onRebate(ModuleType::PAY_REBATE, [] { showDialog<PayRebateDialog>(); });
  onRebate(ModuleType::PAY_REBATE_VIP, {}, "pay_rebate_vip");

  onEvent(ModuleType::UP_FUND,
          {.fetch = withPictures(ModuleType::UP_FUND, {"Resources/growthFund/1.jpg"}),
           .prepare = [](const Value& info) { model<FundModel>().initFund(info); },
           .open = [] { showDialog<FundDialog>(); },
           .claimed = [](const Value& p, const Value& reply) { model<FundModel>().takeClaim(p["id"].whole(), reply); },
           .taken = [] { return model<FundModel>().taken(); }});
  onEvent(ModuleType::MILITARY_SUPPLY,
          {.fetch = withPictures(ModuleType::MILITARY_SUPPLY, {"military_supply/res/bg.jpg"}),
           .prepare = [](const Value& info) { model<MilitaryModel>().initMilitarySupplyData(info); },
           .module = "military_supply",
           .open = [] { showDialog<MilitaryDialog>(); },
           .claimed = [](const Value&, const Value& reply) { model<MilitaryModel>().updateMilitaryData(reply); },
           .taken = [] { return model<MilitaryModel>().taken(); }});
}

}  // namespace rebate
