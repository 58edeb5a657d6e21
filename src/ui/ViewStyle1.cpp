/*
 * Sets the title and wires the buttons: exit runs its callback, while home, shown on request, runs
 * its own callback and then dismisses all screens.
 */
#include "ui/ViewStyle1.h"

#include "ui/BaseScene.h"

ViewStyle1::ViewStyle1(const Params& params) : BaseView("view/style/ViewStyle1") {
  constexpr int overTheScreen = 13;
  node().setZ(overTheScreen);
  title.setPicture(params.titleUrl);
  auto exit = [onExit = params.onExit] {
    if (onExit) onExit();
  };
  OnClose(exitBtn, exit);
  if (!params.showHome) return;
  InjectView("homeBtn").setVisible(true);
  auto goHome = [onHome = params.onHome] {
    if (onHome) onHome();
    dismissAllScreens();
  };
  OnClose("homeBtn", goHome);
}
