// The spinner of running requests. While it is there, nothing beneath it can be touched. It fades in late, so that
// quick answers don't make the screen flicker. When one request follows another within a frame, it stays as it was.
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
  double hiddenAt_ = -1;
};
