/*
 * Connects recharging to the rest of the client. install() itself only registers callbacks, which
 * run later at login, on server replies, on opening a module and on an error code. The login's
 * state and later replies that carry a `recharge` record both end in RechargeModel. The two VIP
 * openings wait for the answer of VipService::get, while the others act at once.
 */
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/Http.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "core/TextUtil.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "recharge/DiamondDialog.h"
#include "recharge/Purchase.h"
#include "recharge/RechargeView.h"
#include "recharge/VipAwardDialog.h"
#include "recharge/VipPrivilegeView.h"
#include "recharge/VipService.h"
#include "rules/ErrorCode.h"
#include "rules/modules/Trade.h"

namespace recharge {

namespace {
constexpr TextId kCannotBuyHere = 70042_text;
constexpr float kResumeDelay = 0.3f;  // by then the scene of the login has left

void takeState(const Value& reply) {
  model<RechargeModel>().init();
  model<RechargeModel>().updateRechargeInfo(reply["main"]["recharge"]);
}

void showPrivilegeView(const Value& extend) {
  // The params are read now and captured by value, because the answer comes after this call, when
  // `extend` may be gone. Without an index they hold -1.
  const VipPrivilegeView::Params params{extend["isRechargeView"].flag(), extend["index"].whole(-1)};
  VipService::get({login().life, [params](const Value&) { showScreen<VipPrivilegeView>(params); }});
}

void showAwardDialog() {
  VipService::get({login().life, [](const Value&) { showDialog<VipAwardDialog>(); }});
}
}  // namespace

void install() {
  onState(LoginStep::Recharge, takeState);
  // The timer hangs on the life of the login, as the requests above do, so it belongs to this
  // login and not to a later one.
  onLogin(LoginStep::Purchases,
          [](const Value&) { Stage::current().realClock.after(login().life, kResumeDelay, resumePurchases); });
  onReply(ReplyStep::Purchases, [](const Value& reply, const std::string&) {
    const Value& recharge = reply["recharge"];
    if (!recharge.exists()) return;
    model<RechargeModel>().updateRechargeInfo(recharge);
    // A purchase may have earned rewards and opened events. The store may have told the server of it before the client
    // asks.
    const int64_t before = player::commander().payment_diamond_added();
    // A missing count falls back to the known one and so reads as unchanged. With 500 known, a
    // reply of 800 reports outdated data, a reply of 500 or none doesn't.
    if (recharge["payment_diamond_added"].whole(before) != before)
      EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
  });
  MainCommand::onOpen(ModuleType::RECHARGE,
                      [](const Value& extend) { showScreen<RechargeView>(extend["isVipView"].flag()); });
  MainCommand::onOpen(ModuleType::VIP, showPrivilegeView);
  MainCommand::onOpen(ModuleType::VIP_AWARD, [](const Value&) { showAwardDialog(); });
  MainCommand::onOpen(ModuleType::DIAMOND_NOT_ENOUGH, [](const Value&) {
    // While this flag is set, the hint takes the place of the dialog, also when the server's error
    // for too few diamonds leads here.
    if (dru.isAudit) return hint(text(kCannotBuyHere));
    showDialog<DiamondDialog>();
  });
  onHoldings("paid orders", owedOrders);
  onHoldings("VIP awards", [] { return recordOf(player::commander().isDrawDaily, player::commander().gift); });
  Http::onErrorCode(ErrorCode::TOO_FEW_DIAMONDS,
                    [](const Value&) { MainCommand::viewRedirectByModuleType(ModuleType::DIAMOND_NOT_ENOUGH); });
}

}  // namespace recharge
