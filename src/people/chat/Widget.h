// The strip in the city: it shows the latest three lines, opens the chat at a tap, and starts the connection. It grows
// with them into the room that it is given.
#pragma once
#include "engine/ScrollView.h"
#include "ui/BaseView.h"

namespace chat {

class Widget : public BaseView {
 public:
  Widget();
  void onEnter() override;
  void setRoom(float width);  // from the window's edge

 private:
  void refresh() override;

  Node& strip = InjectView("chatStrip");
  ScrollView& lines = InjectView<ScrollView>("stripLines");
  const float narrowest_ = strip.size().width;
  float room_ = narrowest_;
};

}  // namespace chat
