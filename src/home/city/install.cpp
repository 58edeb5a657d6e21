#include "city/MainView.h"
#include "city/Notices.h"
#include "core/Config.h"
#include "core/LoginSteps.h"
#include "core/TextUtil.h"
#include "ui/HelpDialog.h"
#include "ui/Modules.h"
#include "ui/ScenesManager.h"

namespace city {

namespace {
constexpr TextId kHelp = 8032_text;

// All questions and answers of the table `help`. Several answers to one question follow each other in it.
Value questions() {
  std::string content, last;
  for (const auto& [id, row] : config("help").fields()) {
    const std::string question = tableText(row, "title2");
    if (question != last) content += (last.empty() ? "" : "\n") + question + "\n";
    content += tableText(row, "title3") + "\n";
    last = question;
  }
  return Value::record({{"title", text(kHelp)}, {"content", content}});
}
}  // namespace

void install() {
  ScenesManager::roots().mainController = [] { return create<MainView>(); };
  onState(LoginStep::Notices, [](const Value& reply) { model<NoticeModel>().main = reply["main"]; });
  Modules::onStart("help", [](const Value&) { showDialog<HelpDialog>(questions()); });
}

}  // namespace city
