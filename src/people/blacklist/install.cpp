/*
 * Hooks the blacklist into the login, whose reply fills the model, and into the main command,
 * where the dialog waits for the fetched answer.
 */
#include "blacklist/BlackListView.h"
#include "blacklist/BlackModel.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "rules/modules/People.h"

namespace blacklist {

void install() {
  onState(LoginStep::Blacklist, [](const Value& reply) { model<BlackModel>().init(reply["main"]["blacklist"]); });
  MainCommand::onOpen(ModuleType::BLACKLIST, [](const Value&) {
    BlackModel::fetch({login().life, [](const Value&) { showDialog<BlackListView>(); }});
  });
}

}  // namespace blacklist
