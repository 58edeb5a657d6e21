// The row of buttons in the middle of the screen, one for each kind of message that waits.
#pragma once
#include "ui/BaseView.h"

namespace city {

class MessageButtons : public BaseView {
 public:
  MessageButtons();
  void onEnter() override;

 private:
  void refresh() override;
};

}  // namespace city
