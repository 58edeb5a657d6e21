// The banner in the city: broadcasts cross it one after the other, and it fades when none is left.
#pragma once
#include "engine/ScrollView.h"
#include "ui/BaseView.h"

namespace chat {

class BroadcastView : public BaseView {
 public:
  BroadcastView();
  void onEnter() override;
  void onExit() override;

 private:
  void wake();
  void setMsg();
  void show(const std::string& content);
  void onTextGone();

  ScrollView& window = InjectView<ScrollView>("Panel_1");  // its ends fade the words in and out
  int textsInFlight_ = 0;
};

}  // namespace chat
