// The bar of events that have an icon of their own in the city, and the button to the game's fan page.
#pragma once
#include <string>

#include "engine/Label.h"
#include "ui/BaseView.h"

namespace city {

class ActivitiesIcons : public BaseView {
 public:
  ActivitiesIcons();
  void onEnter() override;
  void keepBelow(Node& banner);  // keeps the banner of the broadcasts clear of the icons, now and from then on

 private:
  void refresh() override;
  void addGround(float width);
  Node& addIcon(const std::string& name);
  void remindOfFirstPay();
  void showRacingTime();
  void placeBanner();

  Node& fanBtn = InjectView("fanBtn");
  Node& icons = node().add(make<Node>());
  Ref<Label> racingTime_;
  Ref<> banner_;
  float lastRow_ = 0, foot_ = 0;
};

}  // namespace city
