/*
 * Points recharge::tellSupport at the mail service and opens MailDialog, with the caller's opening
 * values, for ModuleType::MAIL.
 */
#include "core/MainCommand.h"
#include "mail/MailDialog.h"
#include "mail/MailService.h"
#include "recharge/RefusedDialog.h"
#include "rules/modules/People.h"

namespace mail {

void install() {
  recharge::tellSupport = MailService::toCustomerService;
  MainCommand::onOpen(ModuleType::MAIL, [](const Value& opening) { showDialog<MailDialog>(opening); });
}

}  // namespace mail
