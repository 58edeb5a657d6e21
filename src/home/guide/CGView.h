// The opening film: a few pictures over which the eye travels, with a line each. Two taps skip it.
#pragma once
#include "ui/BaseDialog.h"
#include "ui/SceneTransition.h"

namespace guide {

class CGView : public BaseDialog {
 public:
  explicit CGView(std::function<void()> completed);  // once, behind the closed curtain

 private:
  void playShot(size_t index);
  void tapped();
  void end();

  std::function<void()> completed_;
  Node& screen = InjectView("screen");
  Sprite& skipLabel = InjectView<Sprite>("skipLabel");
  SceneTransition& curtain = addView<SceneTransition>();
  double raisedAt_ = 0;
};

}  // namespace guide
