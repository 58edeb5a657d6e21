// The city itself: a picture larger than the screen, to be dragged about. Its buildings are doors; one lights up while
// a finger is on it, and between them goes the city's life. During a guide it stands still and shows what the guide
// speaks of.
#pragma once
#include "engine/ScrollView.h"
#include "ui/BaseView.h"

namespace city {

class CityMap : public BaseView {
 public:
  CityMap();
  void onEnter() override;
  // How far from the screen's top that part of the city begins which on most screens begins at `usual`.
  static float fromTop(float usual);

 private:
  struct Building;
  static const Building kBuildings[];
  void add(const Building& building);
  void enliven();
  void showPressed(const Building& building, bool isPressed);
  void followGuide();

  ScrollView& view_ = static_cast<ScrollView&>(node());
  bool isLed_ = false;                 // a guide has scrolled it
  const Building* pressed_ = nullptr;  // where two overlap, the front one answers alone
};

}  // namespace city
