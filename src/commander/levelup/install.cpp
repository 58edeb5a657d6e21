/*
 * Connects rises in level to the moments that bring or show them: replies, logins, visits to the
 * city, and two module types that open dialogs.
 */
#include "core/CityGate.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "levelup/FunctionOpenDialog.h"
#include "levelup/RoleUpgradeModel.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Commander.h"

namespace levelup {
using namespace player;

namespace {
constexpr int kBeforeAllElse = 0;
}

void install() {
  onReply(ReplyStep::LevelUp, [](const Value& reply, const std::string&) {
    if (model<UserInfoModel>().userInfoEntity && reply["user_exp"]["upgrade_level"].whole() > 0)
      model<RoleUpgradeModel>().setRoleUpgradeData(reply);
  });
  onState(LoginStep::LevelUp, [](const Value& reply) {
    const Value& own = reply["main"]["baseinfo"];
    const auto& he = model<UserInfoModel>().userInfoEntity;
    // Without a record this is the first login, and the model also loads the levels stored on the
    // device. This relies on the step running before the record is made from the reply.
    if (!he) return model<RoleUpgradeModel>().begin(reply);
    // The record must still be the old one here: if it says 12 and the reply says 14, a rise of 2
    // is made up.
    const int64_t risen = own["level"].whole() - he->level;
    if (risen <= 0) return;
    // The commander has a higher level than the client knew: the reply that told of it was lost. So its contents are
    // made up here.
    model<RoleUpgradeModel>().setRoleUpgradeData(Value::record(
        {{"user_exp", Value::record({{"upgrade_level", risen}})}, {"resource", reply["main"]["resource"]}}));
  });
  cityGate().visits[kBeforeAllElse] = [] { model<RoleUpgradeModel>().showWaiting(); };
  MainCommand::onOpen(ModuleType::ROLE_UPGRADE, [](const Value&) { model<RoleUpgradeModel>().redirectRoleUpgrade(); });
  MainCommand::onOpen(ModuleType::FUNCTION_OPEN_TIP, [](const Value& function) {
    dismissAllDialogs();
    dismissAllScreens();
    showDialog<FunctionOpenDialog>(function["name"].text(), function["isGuided"].flag());
  });
}

}  // namespace levelup
