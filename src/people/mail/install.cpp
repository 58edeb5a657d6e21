#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "mail/MailDialog.h"
#include "rules/modules/People.h"

namespace mail {

void install() {
  MainCommand::onOpen(ModuleType::MAIL, [](const Value& opening) {
    showDialog<MailDialog>(opening);
    guideGate().next();
  });
}

}  // namespace mail
