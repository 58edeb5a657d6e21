/*
 * Draws panels, progress bars and stencils on a test stage and reads single pixels back to see
 * what is shown where. PanelScreen sets up the folder with two pictures and a stage with a scene
 * for each test. The positions are those of the middles, so the points tested lie a little to
 * either side of an edge that follows from position and size.
 */
#include "engine/Panel.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"
#include "engine/ProgressBar.h"
#include "engine/Stencil.h"

namespace {
struct PanelScreen {
  TestFolder folder;
  TestStage test;
  // Has to stand after test, because members are set up in the order of their declaration and show
  // needs the stage.
  Scene& scene = test.show();

  PanelScreen() {
    folder.writePicture("red.png", {200, 0, 0});
    folder.writePicture("veil.png", {0, 0, 0, 128});
  }
  int red(Point at) { return test.pixel(at).r; }
};

TEST(Panel, HidesWhatLiesOutsideWhenTold) {
  PanelScreen screen;
  int touches = 0;
  Panel& panel = screen.scene.add(make<Panel>(Size{100, 100}));
  panel.setPosition({300, 300});
  Panel& inner = panel.add(make<Panel>(Size{200, 100}, Color{200, 0, 0}));
  inner.setPosition({100, 50});
  inner.setTouchHandler([&](const Touch& touch) { touches += touch.phase == Touch::Began; });
  // The outer panel covers x from 250 to 350 and the inner one 250 to 450, so 330 lies in both and
  // 380 only in the inner one. Clipping has to take away its touches there as well as its colour.
  for (bool clips : {false, true}) {
    panel.setClipping(clips);
    touches = 0;
    screen.test.tap({330, 300});
    screen.test.tap({380, 300});
    EXPECT_EQ(touches, clips ? 1 : 2);
    EXPECT_EQ(screen.red({330, 300}), 200);
    EXPECT_EQ(screen.red({380, 300}), clips ? 0 : 200);
  }
}

TEST(ProgressBar, FillsFromTheLeft) {
  PanelScreen screen;
  ProgressBar& bar = screen.scene.add(make<ProgressBar>("red.png", 12.5f));
  bar.setSize({400, 20});
  bar.setPosition({300, 300});
  for (bool sliced : {false, true}) {
    if (sliced) bar.setSlice({5, 5, 10, 10});
    // The bar begins at 100, and 12.5 percent of 400 are 50, so the filling ends at 150. A sliced
    // picture must end there too.
    EXPECT_EQ(screen.red({146, 300}), 200);
    EXPECT_EQ(screen.red({154, 300}), 0);
  }
}

TEST(Stencil, ShowsItsFamilyAsFarAsThePictureCoversIt) {
  PanelScreen screen;
  screen.scene.add(make<Panel>(Size{400, 100}, Color{0, 100, 0})).setPosition({300, 300});
  Stencil& stencil = screen.scene.add(make<Stencil>("veil.png"));
  stencil.setPosition({300, 300});
  stencil.setOpacity(128);
  stencil.shape().setSize({100, 100});
  // Counted from the stencil, so the shape covers x from 300 to 400 on the stage: 350 lies within
  // it and 290 outside.
  stencil.shape().setPosition({50, 0});
  stencil.add(make<Panel>(Size{400, 100}, Color{200, 0, 0}));
  // 200 times a half times a half is 50.
  EXPECT_NEAR(screen.red({350, 300}), 50, 2);  // the veil and the opacity each let half through
  EXPECT_EQ(screen.red({290, 300}), 0);
  EXPECT_EQ(screen.test.pixel({290, 300}).g, 100);  // what lies beneath is left alone
}
}  // namespace
