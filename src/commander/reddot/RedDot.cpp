/*
 * Sets up a mark with the red dot as its still picture and two NEW pictures to blink between.
 */
#include "reddot/RedDot.h"

#include "core/Config.h"

namespace reddot {

namespace {
constexpr Point kElsewhere{83, 85};
constexpr float kBlink = 0.5f;

Point positionOf(std::string_view key) {
  const Value& place = config("red_dot_position")[key]["pos"][0];
  // Keys without a place in the table, such as those of list cells, land at kElsewhere until the
  // owner moves the mark.
  return place.exists() ? Point{float(place["x"].number()), float(place["y"].number())} : kElsewhere;
}
}  // namespace

RedDot::RedDot(std::string_view key) : FrameAnimation("Resources/main_city/icon_new_{}.png", 2, kBlink) {
  setPicture("Resources/common/icon/icon_hd.png");
  setPosition(positionOf(key));
}

void RedDot::update(bool isNew) { isNew ? start() : stop(); }

}  // namespace reddot
