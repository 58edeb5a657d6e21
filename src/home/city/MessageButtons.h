// The row of buttons in the middle of the screen, one for each kind of message that waits.
#pragma once
#include "chat/Widget.h"
#include "ui/BaseView.h"

namespace city {

class MessageButtons : public BaseView {
 public:
  MessageButtons();
  void onEnter() override;
  void giveRoomTo(chat::Widget& chat);  // ends the chat strip before the first of these buttons, now and from then on

 private:
  void refresh() override;
  chat::Widget* chat_ = nullptr;  // the chat strip beside the buttons; MainView owns both
};

}  // namespace city
