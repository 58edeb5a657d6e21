/*
 * Connects the supplies to the login, the red dots, the main commands and the holdings. The
 * numbers first come with the login's reply and are asked for again when the red dots show more or
 * the player opens the dialog.
 */
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Trade.h"
#include "supply/SupplyDialog.h"
#include "supply/SupplyModel.h"

namespace supply {
using namespace reddot;

void install() {
  onState(LoginStep::Supply, [](const Value& reply) { model<SupplyModel>().update(reply["main"]); });
  // Free supplies come back with time. The server's red dots tell when that happens, and then the client asks for their
  // number.
  EventUtil::add(RECORD_CHANGED, dru.life, [](const Value&) {
    // With a red dot count of 4 and 3 in the model, the client asks. The reply sets both to the
    // same number, so the next change of the records asks nothing.
    const bool hasMore = model<RedDotModel>().count("supply") > model<SupplyModel>().getRemainSupplyNum();
    if (hasMore) SupplyModel::getSupplyInfo({}, false);
  });
  RedDotCommand::onRule(RedDotType::M_SUPPLY, [] { return mark(model<SupplyModel>().getRemainSupplyNum() > 0); });
  MainCommand::onOpen(ModuleType::SUPPLY, [](const Value&) {
    // The dialog is built after the reply, so its first refresh already has the new numbers.
    SupplyModel::getSupplyInfo({login().life, [](const Value&) { showDialog<SupplyDialog>(); }});
  });
  onHoldings("free supplies", [] { return Value(model<SupplyModel>().getRemainSupplyNum()); });
  onHoldings("paid supplies", "supply.show", [] { return Value(model<SupplyModel>().getStrongSupplyNum()); });
}

}  // namespace supply
