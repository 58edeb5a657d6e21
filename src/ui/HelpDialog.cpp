/*
 * Turns its argument into a record of title and content, then fits the scrolling area to the text.
 */
#include "ui/HelpDialog.h"

#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "ui/DialogStyle.h"

namespace {
constexpr TextId kHelp = 8032_text;

// A record is taken as it is, and a number looks up its text. Anything that yields no number
// becomes -1 and gets the general title without content.
Value rulesOf(const Value& help) {
  if (help.isRecord()) return help;
  const int64_t number = help.whole(-1);
  return number < 0 ? Value::record({{"title", text(kHelp)}}) : helpText(number);
}
}  // namespace

HelpDialog::HelpDialog(const Value& help) : BaseDialog("view/common/HelpDialog") {
  auto& frame = addView<DialogStyle3>({.size = {860, 520}, .onClose = [this] { dismiss(); }});
  frame.title_bg.setVisible(false);  // the layout has a title band of its own

  const Value rules = rulesOf(help);
  InjectView<Label>("titleTxt").setText(rules["title"].text());
  auto& content = InjectView<Label>("content");
  content.setText(rules["content"].text());
  auto& scrollView = InjectView<ScrollView>("scrollView");
  // Measured after setText(), as the height depends on the words. A text 250 high in a view of 400
  // gets an area of 400, so it begins at the top and not at the bottom.
  const float height = std::max(scrollView.size().height, content.size().height);
  scrollView.setContentSize({scrollView.size().width, height});
  content.setPosition({25, height});
}
