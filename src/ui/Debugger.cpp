/*
 * Gathers messages line by line in one label, until a tap on the background hides and empties it.
 */
#include "ui/Debugger.h"

Debugger::Debugger() : BaseView("widget/Debugger") {
  node().setVisible(false);
  OnClick("background", [this] {
    node().setVisible(false);
    contentTxt.setText("");
  });
}

void Debugger::show(const std::string& text) {
  contentTxt.setText(contentTxt.text().empty() ? text : contentTxt.text() + "\n" + text);
  node().setVisible(true);
}
