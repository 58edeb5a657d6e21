// The strip in the city: it shows the latest three lines, opens the chat at a tap, and starts the connection.
#pragma once
#include "engine/ScrollView.h"
#include "ui/BaseView.h"

namespace chat {

class Widget : public BaseView {
 public:
  Widget();
  void onEnter() override;

 private:
  void refresh() override;

  ScrollView& lines = InjectView<ScrollView>("stripLines");
};

}  // namespace chat
