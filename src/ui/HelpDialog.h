// The rules of a feature: a title over a text that scrolls.
//
//   showDialog<HelpDialog>(3);  // by their number in the table module_rules
#pragma once
#include "ui/BaseDialog.h"

struct HelpDialog : BaseDialog {
  explicit HelpDialog(const Value& help = {});  // a number in module_rules, or a record of `title` and `content`
};
