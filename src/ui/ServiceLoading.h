// The spinner of running requests. While it is there nothing beneath can be touched. It comes to light only when an
// answer is late, for what he reads must not flicker.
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
