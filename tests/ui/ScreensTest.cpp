/*
 * Checks the order in which screens, dialogs and whole scenes enter, leave and are deleted. Most
 * tests open Screens, whose hooks write to the shared story, and compare that story after each
 * move; reading it also empties it. A screen makes the one it covers leave and lets it return
 * later, while a dialog leaves those beneath it entered. The later tests change scenes, with a
 * battle that waits for worker threads, and follow the spinner across requests and scenes.
 */
#include <future>

#include "core/EventUtil.h"
#include "core/Spinner.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "tests/ui/TestScene.h"
#include "ui/Hint.h"
#include "ui/MainScene.h"
#include "ui/Rest.h"
#include "ui/ScenesManager.h"
#include "ui/ServiceLoading.h"

namespace {
TEST_F(SceneTest, CoveredScreenLeavesAndReturns) {
  showScreen<Screen>("map");
  auto& fort = showScreen<Screen>("fort");
  EXPECT_EQ(story(), "+map -map +fort");
  auto& shop = showScreen<Screen>("shop");
  // The fort left when the shop covered it, so its removal adds only "xfort", and the shop on top
  // notices nothing.
  fort.dismiss();  // the fort lies under the shop
  EXPECT_EQ(story(), "-fort +shop xfort");
  shop.dismiss();
  // A second dismissal must do nothing; otherwise it could take the map away too.
  shop.dismiss();
  EXPECT_EQ(story(), "-shop xshop +map");
  replaceScreen<Screen>("city");
  EXPECT_EQ(story(), "-map xmap +city");
  showScreen<Screen>("hall");
  showScreen<Screen>("room");
  story();
  // Goes from the top down and keeps the lowest screen. The hall was already covered, so it is
  // deleted without leaving again.
  dismissAllScreens();
  EXPECT_EQ(story(), "-room xroom xhall +city");
}

TEST_F(SceneTest, DialogGoesFromWhereverItLies) {
  auto& result = showDialog<Screen>("result");
  showDialog<Screen>("share");
  EXPECT_EQ(story(), "+result +share");
  result.dismiss();
  result.dismiss();
  EXPECT_EQ(story(), "-result xresult");
  showDialog<Screen>("award");
  story();
  dismissAllDialogs();
  EXPECT_EQ(story(), "-award xaward -share xshare");
}

TEST_F(SceneTest, WhatStirsRestsBeneathDialogsOnly) {
  const auto wave = [](BaseView& on) -> Node& {
    Node& flag = on.node().add(make<Node>());
    // The motion lasts far longer than the test, so a flag that stands still is resting and has
    // not simply arrived.
    flag.run(MoveBy(100, {100, 0}));
    restBeneathDialogs(flag);
    return flag;
  };
  const auto moves = [this](const Node& flag) {
    seconds(0.3);  // by then the flag has noticed the dialog
    const float before = flag.position().x;
    seconds(1);
    return flag.position().x > before;
  };
  const Node& inCity = wave(showScreen<Screen>("city"));
  EXPECT_TRUE(moves(inCity));
  auto& shop = showDialog<Screen>("shop");
  const Node& inShop = wave(shop);
  EXPECT_FALSE(moves(inCity));
  EXPECT_TRUE(moves(inShop));
  shop.dismiss();
  EXPECT_TRUE(moves(inCity));
}

// A screen's hook may open and close other screens.
TEST_F(SceneTest, HooksMayOpenAndClose) {
  struct Restless : Screen {
    using Screen::Screen;
    void onEnter() override {
      Screen::onEnter();
      // Dismissed inside its own onEnter, the door uncovers the city for a moment before the next
      // screen covers it. Hence "+city -city" in the middle of the story.
      dismiss();
      showScreen<Screen>("next");
    }
  };
  struct Parting : Screen {
    using Screen::Screen;
    void onExit() override {
      Screen::onExit();
      showDialog<Screen>("farewell");
    }
  };
  showScreen<Screen>("city");
  showScreen<Restless>("door");
  EXPECT_EQ(story(), "+city -city +door -door xdoor +city -city +next");
  showDialog<Parting>("gift");
  // Closes only the dialogs that were open at the call. The farewell, opened while the gift
  // leaves, stays as the one dialog on the stack.
  dismissAllDialogs();
  EXPECT_EQ(story(), "+gift -gift +farewell xgift");
  EXPECT_EQ(runningScene().dialogStack.size(), 1);
}

// A battle covers the main scene and leaves it again. Each time, screens can show hints as soon as they enter.
TEST_F(SceneTest, BattleAndBack) {
  struct City : Screen {
    City() : Screen("city") {}
    // Both calls need the new scene to be the running one by the time its first screen enters.
    void onEnter() override {
      Screen::onEnter();
      hint("welcome");
      showDialog<Screen>("news");
    }
  };
  ScenesManager::roots().mainController = [] { return create<City>(); };
  ScenesManager::roots().battleController = [] { return create<Screen>("fight"); };
  ScenesManager::showMainScene();
  frames(1);
  BaseScene& main = runningScene();
  EXPECT_EQ(story(), "+city +news");
  EXPECT_TRUE(main.hintLine.node().find("Toast"));

  std::promise<void> isFree;
  const auto busy = [wait = isFree.get_future().share()] { wait.wait(); };
  // These jobs occupy the workers until isFree is set, which keeps the battle's pictures unread.
  // The future is shared because the lambda is copied for each job.
  for (int threads = 0; threads < 4; ++threads) stage.workers.run(busy, [] {});
  ScenesManager::pushBattleScene({"tank.png"});
  for (int i = 0; i < 2; ++i) {
    // A curtain of two doors hides the city while the battle's pictures are read. A late reply opens it, and a module
    // closes it again: the battle comes all the same.
    for (const char* event : {EventUtil::SCENE_TRANSITION_HIDE, EventUtil::SCENE_TRANSITION_SHOW})
      EventUtil::dispatch(event);
    seconds(1);
    EXPECT_EQ(story(), "") << "its tanks are still being read";
  }
  isFree.set_value();
  stage.mailroom.keepStep();
  frames(2);
  // The city and its dialog leave but are not deleted, since the main scene waits beneath the
  // battle.
  EXPECT_EQ(story(), "-city -news +fight");
  EXPECT_NE(&runningScene(), &main);

  ScenesManager::popScene();
  frames(1);
  // One "+news" is the dialog that was there before, the other the one that the city's onEnter
  // opens anew.
  EXPECT_EQ(story(), "-fight xfight +city +news +news");
  EXPECT_EQ(&runningScene(), &main);

  const Life::Watch city = main.life().watch();
  ScenesManager::roots().loginScene = [] { return make<BaseScene>(); };
  // Puts the main scene beneath a battle once more, so that the login has to clear away both.
  ScenesManager::pushBattleScene();
  seconds(1);
  ScenesManager::showLoginScene();
  frames(1);
  EXPECT_TRUE(city.ended()) << "it lives on beneath the login";
  // The roots are shared by the whole program, so later tests must not find these functions.
  ScenesManager::roots() = {};
}

TEST_F(SceneTest, SpinnerStaysLitFromOneRequestToTheNext) {
  const Node& light = *runningScene().loading.node().find("container");
  auto first = std::make_unique<Spinner>();
  // A new spinner is dark at first and lights up only after a while.
  EXPECT_EQ(light.opacity(), 0);
  seconds(1);
  first.reset();
  const Spinner next;
  // No time has passed since this spinner was made, so full opacity means that it took over the
  // light of the first.
  EXPECT_EQ(light.opacity(), 255);
}

TEST_F(SceneTest, SpinnerOfARequestTakesEveryTouchAlsoOnTheNextScene) {
  auto spinner = std::make_unique<Spinner>();
  change(make<BaseScene>());
  auto& dialog = showDialog<Screen>("dialog");
  dialog.isCanceledOnTouchOutside = true;
  // This dialog closes when touched outside, so only the spinner, made on the scene before, can be
  // what holds the tap back.
  tap({5, 5});
  EXPECT_EQ(story(), "+dialog");
  spinner.reset();
  seconds(0.5);
  tap({5, 5});
  EXPECT_EQ(story(), "-dialog xdialog");
}
}  // namespace
