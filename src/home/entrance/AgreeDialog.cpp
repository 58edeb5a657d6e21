/*
 * Lists the sections of the table `agreement` in the client's language, in the table's order, each
 * as a gold title above its body.
 */
#include "entrance/AgreeDialog.h"

#include "core/Config.h"
#include "core/Dru.h"
#include "engine/Label.h"
#include "engine/ListView.h"

namespace entrance {

namespace {
constexpr float kWidth = 740, kLetters = 20;

void append(ListView& list, const std::string& words, const Color& color) {
  if (words.empty()) return;
  // The width is fixed and the height given as 0, since it depends on the words. The list takes
  // ownership of the label.
  auto label = make<Label>(words, TextStyle{.size = kLetters, .color = color});
  label->setSize({kWidth, 0});
  list.append(std::move(label));
}
}  // namespace

AgreeDialog::AgreeDialog() : BaseDialog("view/login/AgreeDialog") {
  isCanceledOnTouchOutside = true;
  OnClose("closeBtn", {}, kUsualTap);
  auto& list = InjectView<ListView>("scrollView");
  for (const auto& [number, section] : config("agreement").fields()) {
    append(list, section["title"][dru.language].text(), {238, 198, 116});
    append(list, section["body"][dru.language].text(), {});
  }
}

}  // namespace entrance
