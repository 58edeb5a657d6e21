// The opening film: four shots with a line each. It keeps to the real time, as its soundtrack does, and while the phone
// sleeps both wait. Two taps skip it.
#pragma once
#include "engine/Effect.h"
#include "engine/Panel.h"
#include "ui/BaseDialog.h"
#include "ui/SceneTransition.h"

namespace guide {

class CGView : public BaseDialog {
 public:
  explicit CGView(std::function<void()> completed);  // once, behind the closed curtain

 private:
  Effect* prepareShot(size_t index);
  void playShot(size_t index);
  void goOn();
  void tapped();
  void end();

  std::function<void()> completed_;
  Panel& cover = InjectView<Panel>("cover");  // fades the whole picture, whose layers would shine through each other
  Sprite& skipLabel = InjectView<Sprite>("skipLabel");
  SceneTransition& curtain = addView<SceneTransition>();
  Effect *shown_ = nullptr, *coming_ = nullptr;
  size_t begun_ = 0;  // shots
  double began_ = 0;  // with its soundtrack
  double raisedAt_ = 0;
};

}  // namespace guide
