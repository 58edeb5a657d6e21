#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "reminder/MessageDialog.h"
#include "reminder/RemindModel.h"
#include "rules/modules/People.h"

namespace reminder {

void install() {
  onReply(ReplyStep::Reminders, [](const Value& reply, const std::string& method) {
    if (const Value& flags = reply["redpoint"]; flags.exists()) return model<RemindModel>().checkMessage(flags);
    // Replies to System.login and RedPoint.get may hold the flags beside their other fields.
    if (method == "System.login" || method == "RedPoint.get") model<RemindModel>().checkMessage(reply);
  });
  MainCommand::onOpen(ModuleType::MESSAGE,
                      [](const Value& extendData) { MessageDialog::open(int(extendData["mType"].whole())); });
}

}  // namespace reminder
