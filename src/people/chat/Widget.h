// The chat strip in the city. It shows the latest three lines, opens the chat when it is tapped, and starts the
// connection. The strip is as wide as its lines need, up to the room that it is given.
#pragma once
#include "engine/ScrollView.h"
#include "ui/BaseView.h"

namespace chat {

class Widget : public BaseView {
 public:
  Widget();
  void onEnter() override;
  void setRoom(float width);  // how wide the strip may become

 private:
  void refresh() override;

  Node& strip = InjectView("chatStrip");
  ScrollView& lines = InjectView<ScrollView>("stripLines");
  const float narrowest_ = strip.size().width;
  float room_ = narrowest_;
};

}  // namespace chat
