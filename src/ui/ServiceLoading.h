// The spinner of running requests. While it is there nothing beneath can be touched. It comes gradually, so that what
// the player reads doesn't flicker at each quick answer.
#pragma once
#include "engine/Label.h"
#include "ui/BaseView.h"

class ServiceLoading : public BaseView {
 public:
  ServiceLoading();
  void setShown(bool isShown);

 private:
  Node& container = InjectView("container");
  Node& Loading = InjectView("Loading");
  Label& txt = InjectView<Label>("txt");
};
