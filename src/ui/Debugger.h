// Shows developers what went wrong; a tap on it takes it away. A later message follows the earlier ones.
#pragma once
#include "core/Dru.h"
#include "engine/Label.h"
#include "ui/BaseView.h"

class Debugger : public BaseView, public DebugPanel {
 public:
  Debugger();
  void show(const std::string& text) override;

 private:
  Label& contentTxt = InjectView<Label>("contentTxt");
};
