// The head of a full-screen view, over its other nodes: its title in the middle, an exit button at the right and, if
// asked for, one at the left that leads straight home to the city.
//
//   addView<ViewStyle1>({.titleUrl = "Resources/...", .onExit = [this] { dismiss(); }});
#pragma once
#include <functional>
#include <string>

#include "engine/Button.h"
#include "ui/BaseView.h"

class ViewStyle1 : public BaseView {
 public:
  struct Params {
    std::string titleUrl = {};
    std::function<void()> onExit = {};
    bool showHome = false;
    std::function<void()> onHome = {};  // called before the home button leads to the city
  };
  explicit ViewStyle1(const Params& params);

  Button& exitBtn = InjectView<Button>("exitBtn");
  Sprite& title = InjectView<Sprite>("title");
};
