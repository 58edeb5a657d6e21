// A scene shows screens, and over them, from back to front: dialogs, alerts and tips, the guide, the curtain (two doors
// that close before a battle), the hint line, the spinner of running requests and the debug panel. Everybody opens
// screens on the scene that runs now:
//
//   showScreen<GarageView>(tankId);
//
// A screen that is covered by another leaves the stage and enters again when that one is dismissed.
#pragma once
#include "engine/Scene.h"
#include "ui/ViewStack.h"

class Alert;
class Debugger;
class Hint;
class SceneTransition;
class ServiceLoading;

class BaseScene : public Scene {
 public:
  BaseScene();

  ViewStack& controllerStack;  // the screens; its lowest one is the scene's root
  ViewStack& dialogStack;
  Alert& alertSingle;
  Node& guide;
  SceneTransition& curtain;
  Hint& hintLine;
  ServiceLoading& loading;
  Debugger& debugger;

 protected:
  void entered() override;
  void left() override;
};

// The scene that is shown now. Call this only after the first scene has entered the stage.
BaseScene& runningScene();
// What lies on top there: a question or a tip, or else a dialog, or else the screen.
Node* frontmost();

// Shows a new screen. When this returns, the covered screen's onExit and the new screen's onEnter have run.
template <class V, class... Arguments>
V& showScreen(Arguments&&... arguments) {
  return runningScene().controllerStack.push<V>(std::forward<Arguments>(arguments)...);
}
template <class V>
V& showScreen(const typename V::Params& params) {
  return runningScene().controllerStack.push<V>(params);
}
// Shows a screen in place of the present one.
template <class V, class... Arguments>
V& replaceScreen(Arguments&&... arguments) {
  return viewOf<V>(runningScene().controllerStack.replace(create<V>(std::forward<Arguments>(arguments)...)));
}
void dismissAllScreens();  // down to the scene's root: on the main scene, home to the city
