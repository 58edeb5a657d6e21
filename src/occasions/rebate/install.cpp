/*
 * Registers the recharge events with the event system, each as a set of callbacks that tie its
 * name to a model and a dialog. A record from the server goes to prepare, which fills the model;
 * open shows the dialog that reads it; and the answer to a claim goes to claimed, which updates
 * the model. The two gifts have no such callbacks, since their dialogs work on the event's record
 * directly.
 */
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
// The callbacks keep the bare pointer `name`, so it must stay valid as long as the event is
// registered; a temporary string's buffer would not do. The claim's own id tells markClaimed()
// which row to change, as the reply is not used.
void onRebate(const char* name, std::vector<std::string> layouts, std::function<void()> open,
              const char* module = nullptr) {
  onEvent(name, {.prepare = [name](const Value& info) { model<RebateModel>().init(name, info); },
                 .module = module,
                 .layouts = std::move(layouts),
                 .open = std::move(open),
                 .claimed = [name](const Value& p, const Value&) { model<RebateModel>().markClaimed(name, p["id"]); },
                 .taken = [name] { return claimedOf(model<RebateModel>().rebate(name).rows, &RebateRow::cash); }});
}
}  // namespace

void install() {
  onEvent(ModuleType::FIRST_PAY, {.layouts = {"csd/view/operatingActivities/firstPay/FirstPayDialog"},
                                  .open = [] { showDialog<FirstPayDialog>(); }});
  onEvent(ModuleType::SINGLE_RECHARGE, {.module = "single_recharge",
                                        .layouts = {"single_recharge/ui/SingleRechargeDialog"},
                                        .open = [] { showDialog<SingleRechargeDialog>(); }});
  // The rule captures the pointer by value, because the loop variable is gone when the rule runs.
  for (const char* gift : {ModuleType::FIRST_PAY, ModuleType::SINGLE_RECHARGE, ModuleType::PAY_REBATE})
    RedDotCommand::onRule(gift, [gift] { return mark(isLit(gift)); });

  onRebate(ModuleType::TOTAL_PAY, {"csd/view/operatingActivities/totalPay/TotalPayDialog"},
           [] { showDialog<TotalPayDialog>(); });
  onRebate(ModuleType::PAY_REBATE, {"csd/view/operatingActivities/pay_rebate/PayRebateDialog"},
           [] { showDialog<PayRebateDialog>(); });
  // Has neither layouts nor a dialog to open here, but shares the model, where init() also assigns
  // VIP levels to its rows.
  onRebate(ModuleType::PAY_REBATE_VIP, {}, {}, "pay_rebate_vip");

  onEvent(ModuleType::UP_FUND,
          {.prepare = [](const Value& info) { model<FundModel>().initFund(info); },
           .layouts = {"csd/view/operatingActivities/growthFund/MainDialog"},
           .open = [] { showDialog<FundDialog>(); },
           .claimed = [](const Value& p, const Value& reply) { model<FundModel>().takeClaim(p["id"].whole(), reply); },
           .taken = [] { return model<FundModel>().taken(); }});
  onEvent(ModuleType::MILITARY_SUPPLY,
          {.prepare = [](const Value& info) { model<MilitaryModel>().initMilitarySupplyData(info); },
           .module = "military_supply",
           .layouts = {"military_supply/ui/MilitaryDialog"},
           .open = [] { showDialog<MilitaryDialog>(); },
           .claimed = [](const Value&, const Value& reply) { model<MilitaryModel>().updateMilitaryData(reply); },
           .taken = [] { return model<MilitaryModel>().taken(); }});
}

}  // namespace rebate
