// The spinner of running requests. While it is seen nothing beneath can be touched.
#pragma once
#include "engine/Label.h"
#include "ui/BaseView.h"

class ServiceLoading : public BaseView {
 public:
  ServiceLoading();

 private:
  Node& Loading = InjectView("Loading");
  Label& txt = InjectView<Label>("txt");
};
