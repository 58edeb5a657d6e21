// Points at one node and lets touches through only there. If that is a dim button, nothing is left to do there, and the
// guide goes on. Until there is a sub-step to show, this view takes every touch. In a battle it tells the fight when to
// go on.
#pragma once
#include <array>
#include <optional>

#include "engine/Timetable.h"
#include "guide/DialogueGuide.h"

namespace guide {

class ClickGuide : public BaseView {
 public:
  ClickGuide();
  void onEnter() override;
  void updateRect(const Value& row);
  void hideMark();

 private:
  void speak();
  void followTarget();
  void aimAt(const std::optional<Rect>& box);
  void open(const std::optional<Rect>& box);
  bool point(const Rect& box);  // false for a sub-step without an arrow
  void hideArrow();
  void playRings();
  void addRing();
  void touchedInside(const Touch& touch);
  void touchedOutside();

  Node& arrow = InjectView("arrow");
  Node& tip = InjectView("tip");
  Node& mark = InjectView("mark");
  Node& markIcon = InjectView("mark_icon");
  Node& opening = InjectView("opening");  // lets touches through; it is named after the step's key
  std::array<Node*, 4> shields_;          // take the touches around the opening
  std::array<DialogueCell*, 2> bubbles_{};

  Value row_;
  Timetable::Handle looking_;
  std::optional<Rect> target_;  // where the node that the guide points at is seen now
  int tries_ = 0;
  double triedAt_ = 0;
};

}  // namespace guide
