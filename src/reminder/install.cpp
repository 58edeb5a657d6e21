/*
 * Passes the flags in a reply's "redpoint" to RemindModel, and opens the messages of the kind
 * given as mType. Replies without that field change nothing.
 */
#include "reminder/install.h"

#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "reminder/MessageDialog.h"
#include "reminder/RemindModel.h"

void reminder::install() {
  onReply(ReplyStep::Reminders, [](const Value& reply, const std::string&) {
    if (reply["redpoint"].exists()) model<RemindModel>().checkMessage(reply["redpoint"]);
  });
  MainCommand::onOpen(ModuleType::MESSAGE,
                      [](const Value& extendData) { MessageDialog::open(int(extendData["mType"].whole())); });
}
