// The row of buttons in the middle of the screen, one for each kind of message that waits.
#pragma once
#include "chat/Widget.h"
#include "ui/BaseView.h"

namespace city {

class MessageButtons : public BaseView {
 public:
  MessageButtons();
  void onEnter() override;
  void giveRoomTo(chat::Widget& chat);  // which ends before the first of them from now on

 private:
  void refresh() override;
  chat::Widget* chat_ = nullptr;  // stands beside it in the same city
};

}  // namespace city
