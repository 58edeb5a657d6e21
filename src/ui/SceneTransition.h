// The curtain of two doors between the city and a battle. While it is seen it takes every touch.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/BaseView.h"

class SceneTransition : public BaseView {
 public:
  SceneTransition();  // hidden at first

  // Closes the doors. `closed` is called when they have met and `pictures`, which the next scene shows, have been read.
  void close(std::function<void()> closed = {}, std::vector<std::string> pictures = {});
  void open();  // opens the doors, which stand closed at first, and hides the curtain
  void hide();  // hides the curtain at once, unless somebody waits for the doors to close

 private:
  void slide(float to, std::function<void()> done);
  void stand(float gap);

  Node& door1 = InjectView("door1");  // the upper door
  Node& door2 = InjectView("door2");
  const float shut1_ = door1.position().y, shut2_ = door2.position().y;
  float gap_ = 1;  // how far the doors are open: 0 closed, 1 open
  std::function<void()> closed_;
};
