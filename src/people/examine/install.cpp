/*
 * Opens another commander's page once his data has arrived, since the dialog draws from the model
 * at once; type 1 hides the mail button.
 */
#include "core/MainCommand.h"
#include "examine/ExamineDialog.h"
#include "examine/ExamineModel.h"
#include "rules/modules/People.h"

namespace examine {

void install() {
  MainCommand::onOpen(ModuleType::EXAMINE, [](const Value& kid, const Value& type) {
    constexpr int kWithoutMail = 1;
    const auto show = [=](const Value&) { showDialog<ExamineDialog>(type.whole() != kWithoutMail); };
    ExamineService::show(kid.whole(), {login().life, show});
  });
}

}  // namespace examine
