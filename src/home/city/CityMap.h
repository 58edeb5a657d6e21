// The city itself: a picture larger than the screen, which the player drags about. Its buildings open the features and
// light up under a finger. During a guide the map can't be dragged and is scrolled to what the guide speaks of.
#pragma once
#include "engine/ScrollView.h"
#include "ui/BaseView.h"

namespace city {

class CityMap : public BaseView {
 public:
  CityMap();
  void onEnter() override;
  // How far below the screen's top a point of the map lies. `usual` is that distance on most screens; very wide ones
  // enlarge the map.
  static float fromTop(float usual);

 private:
  struct Building;
  static const Building kBuildings[];
  void add(const Building& building);
  void enliven();
  void showPressed(const Building& building, bool isPressed);
  void followGuide();

  ScrollView& view_ = static_cast<ScrollView&>(node());
  bool isLed_ = false;                 // a guide has scrolled the map
  const Building* pressed_ = nullptr;  // the only building that answers the finger, even where two overlap
};

}  // namespace city
