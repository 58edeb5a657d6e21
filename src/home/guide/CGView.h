// The opening film: four shots, each with a line of text. It runs by real time, as its soundtrack does; while the phone
// sleeps, both wait. The first tap shows the label "skip", a second one ends the film.
#pragma once
#include "engine/Effect.h"
#include "engine/Panel.h"
#include "ui/BaseDialog.h"
#include "ui/SceneTransition.h"

namespace guide {

class CGView : public BaseDialog {
 public:
  explicit CGView(std::function<void()> completed);  // `completed` is called once, when the curtain has closed

 private:
  Effect* prepareShot(size_t index);
  void playShot(size_t index);
  void goOn();
  void tapped();
  void end();

  std::function<void()> completed_;
  // A black cover over the film, which fades it in and out. If the film itself faded, its layers would shine through
  // each other.
  Panel& cover = InjectView<Panel>("cover");
  Sprite& skipLabel = InjectView<Sprite>("skipLabel");
  SceneTransition& curtain = addView<SceneTransition>();
  Effect *shown_ = nullptr, *coming_ = nullptr;
  size_t begun_ = 0;  // how many shots have begun
  double began_ = 0;  // when the film began, together with its soundtrack
  double raisedAt_ = 0;
};

}  // namespace guide
