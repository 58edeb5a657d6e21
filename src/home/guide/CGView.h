// The opening film: four shots with a line each. Two taps skip it.
#pragma once
#include "engine/Effect.h"
#include "ui/BaseDialog.h"
#include "ui/SceneTransition.h"

namespace guide {

class CGView : public BaseDialog {
 public:
  explicit CGView(std::function<void()> completed);  // once, behind the closed curtain

 private:
  Effect* prepareShot(size_t index);
  void playShot(size_t index);
  void tapped();
  void end();

  std::function<void()> completed_;
  Node& screen = InjectView("screen");
  Sprite& skipLabel = InjectView<Sprite>("skipLabel");
  SceneTransition& curtain = addView<SceneTransition>();
  Effect *shown_ = nullptr, *coming_ = nullptr;
  double raisedAt_ = 0;
};

}  // namespace guide
