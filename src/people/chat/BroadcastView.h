// The banner in the city: broadcasts cross it one after the other, and it fades when none is left.
#pragma once
#include "ui/BaseView.h"

namespace chat {

class BroadcastView : public BaseView {
 public:
  BroadcastView() : BaseView("view/main/BroadcastView") {}
  void onEnter() override;
  void onExit() override;

 private:
  void wake();
  void setMsg();
  void show(const std::string& content);
  void onTextGone();

  Node& window = InjectView("Panel_1");
  int textsInFlight_ = 0;
};

}  // namespace chat
