/*
 * Runs small families of nodes on a test stage and checks the order of their hooks, their places,
 * touches, motions and timers. Some changes, such as a new scene, wait for the next frame, so the
 * tests let frames or seconds pass before they look. Several tests write what happens into one
 * string and compare it whole, so that a call too many or out of order fails like a missing one.
 * Touches go either straight to the stage or through SDL's queue, which is read when a frame runs.
 */
#include "engine/Node.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <array>

#include "TestStage.h"
#include "engine/Motion.h"
#include "engine/Panel.h"
#include "engine/Placing.h"
#include "engine/ScrollView.h"

namespace {
// A view that writes down which of its hooks are called.
struct Diary : View {
  std::string name;
  std::string& book;
  // These run after the hook has been written down, so whatever they cause stands behind it in the
  // book.
  std::function<void()> atEnter, atExit;
  Diary(std::string name, std::string& book) : name(std::move(name)), book(book) {}
  void write(const char* what) { book += name + what + " "; }
  void onEnter() override {
    write("+");
    if (atEnter) atEnter();
  }
  void onEnterFinish() override { write("!"); }
  void onExitStart() override { write("?"); }
  void onExit() override {
    write("-");
    if (atExit) atExit();
  }
  void onCleanup() override { write("x"); }
};

Node& place(Node& parent, const char* name, std::string& book) {
  auto node = make<Node>();
  // The name lets find reach the node later, as the test of the hooks does with d.
  node->name = name;
  node->settle(std::make_unique<Diary>(name, book));
  return parent.add(std::move(node));
}
// The cast holds only for nodes made by place, whose view is a Diary.
Diary& diary(Node& node) { return static_cast<Diary&>(*node.view()); }

TEST(Node, ComesAndGoesInOrder) {
  TestStage test;
  std::string book;
  auto scene = make<Scene>();
  Node& a = place(*scene, "a", book);
  place(a, "b", book);
  test.stage.replaceScene(std::move(scene));
  // The new scene enters with the next frame, not within replaceScene.
  EXPECT_EQ(book, "");
  test.frames(1);
  // A child enters before its parent, and the finish begins only when the whole family has
  // entered.
  EXPECT_EQ(book, "b+ a+ b! a! ");
  book.clear();

  test.stage.pushScene(make<Scene>());
  test.frames(1);
  EXPECT_EQ(book, "b? a? b- a- ");  // the covered scene has left the stage, but isn't cleaned up (x)
  book.clear();
  test.stage.popScene();
  test.frames(1);
  EXPECT_EQ(book, "b+ a+ b! a! ");
  book.clear();

  Own<Node> kept = a.take();
  // take works at once, without a frame, and cleans nothing up. Cleanup comes when the owner lets
  // go of the node, and there the parent goes before its child.
  EXPECT_EQ(book, "b? a? b- a- ");
  kept.reset();
  EXPECT_EQ(book, "b? a? b- a- ax bx ");
}

TEST(Node, HooksMayChangeTheFamily) {
  TestStage test;
  std::string book;
  auto scene = make<Scene>();
  Node& a = place(*scene, "a", book);
  Node& b = place(a, "b", book);
  Node& c = place(a, "c", book);
  diary(b).atEnter = [&] { place(a, "d", book); };  // adds a sister of b
  diary(c).atEnter = [&] { c.remove(); };           // removes itself
  diary(a).atEnter = [&] { place(a, "e", book); };  // adds a child to a node that has just entered
  test.stage.replaceScene(std::move(scene));
  test.frames(2);
  // d joins while a's children are entering, so it still gets its turn after c. c leaves in the
  // middle of its own entry and never finishes it. e comes when a has already entered, so it
  // enters at once but finishes with the others.
  EXPECT_EQ(book, "b+ c+ c? c- cx d+ a+ e+ b! d! e! a! ");
  // b, d and e are left.
  EXPECT_EQ(a.children().size(), 3u);

  book.clear();
  diary(b).atExit = [&] { a.find("d")->remove(); };
  Ref<> gone = a;
  a.remove();
  EXPECT_FALSE(gone);
  // By the time b's exit removes d, d has already been told that the exit starts. It gets no
  // second "?", but exits and is cleaned up before e has its turn.
  EXPECT_EQ(book, "b? d? e? a? b- d- dx e- a- ax bx ex ");

  book.clear();
  Own<Node> dialog = make<Node>(), taken;
  Node& it = *dialog;
  diary(place(it, "early", book)).atEnter = [&] { taken = it.take(); };  // removes the dialog while it still enters
  place(it, "late", book);
  test.stage.scene()->add(std::move(dialog));
  // taken keeps the dialog alive, so "it" may still be asked below. late never enters, because its
  // parent has left the stage before its turn.
  EXPECT_EQ(book, "early+ early? early- ");
  EXPECT_FALSE(it.isOnStage());
}

TEST(Node, ChangesItsPlaceInTheFamilyWhileShown) {
  TestStage test;
  Scene& scene = test.show();
  Node& first = scene.add(make<Panel>(Size{100, 100}, Color{255, 0, 0}));
  Node& second = scene.add(make<Node>());
  // Children stand in the order of their z, the front most at the end.
  first.setZ(5);
  EXPECT_EQ(scene.children().back().get(), &first);
  // With equal z the order in which they were added counts again, so first goes back before
  // second.
  first.setZ(0);
  EXPECT_EQ(scene.children().back().get(), &second);

  second.setVisible(false);
  // These frames use up the drawing that hiding second calls for, so that a drawing in the next
  // one comes from moveTo. first has to vanish from the screen, as its new parent is hidden.
  test.frames(2);
  first.moveTo(second);
  test.frames(1);
  EXPECT_TRUE(test.stage.drewLastFrame()) << "it can still be seen";
}

TEST(Node, AHandlerMayEndItsOwnScreen) {
  TestStage test;
  Scene& scene = test.show();
  Node& screen = scene.add(make<Node>());
  Node& button = screen.add(make<Node>());
  button.setSize({100, 100});
  std::string said = "nothing";
  button.setTouchHandler([&screen, &said, words = std::string("still here")](const Touch& touch) {
    if (touch.phase != Touch::Ended) return;
    // This ends the button too, and with it the owner of the handler that is running. words lives
    // inside the handler, so reading it afterwards shows whether the stage has kept the handler
    // alive.
    screen.remove();
    said = words;  // the handler's own memory must last until it returns
  });
  test.tap({50, 50});
  EXPECT_EQ(said, "still here");
  EXPECT_TRUE(scene.children().empty());
}

TEST(Node, StandsWhereItShould) {
  TestStage test;
  Scene& scene = test.show();
  Node& house = scene.add(make<Node>());
  house.setSize({200, 100});
  house.setAnchor({0.5f, 0.5f});
  house.setPosition({300, 200});
  house.setScale(2, -2);
  Node& flag = house.add(make<Node>());
  flag.setPosition({0, 100});
  // The flag is (-100, 50) away from the anchor in the middle of the house. Times (2, -2) that is
  // (-200, -100), and from (300, 200) it leads to (100, 100).
  Point at = flag.toStage(Point{});
  EXPECT_FLOAT_EQ(at.x, 100);
  EXPECT_FLOAT_EQ(at.y, 100);
  house.setScale(1);
  house.setRotation(90);  // clockwise: what was up points right
  // A quarter turn clockwise makes (-100, 50) into (50, 100), which leads to (350, 300).
  at = flag.toStage(Point{});
  EXPECT_NEAR(at.x, 350, 0.01);
  EXPECT_NEAR(at.y, 300, 0.01);
  // The flag keeps its place on the stage, so its position is now counted from the scene instead
  // of the house.
  flag.moveTo(scene);
  EXPECT_NEAR(flag.position().x, 350, 0.01);
}

TEST(Node, KeepsItsPlacingWhenTheParentGrows) {
  Node room;
  room.setSize({1080, 720});
  // The placing holds the parent's size, the position and the size it was made for; position and
  // size below are those expected in a room 200 wider.
  struct Case {
    Placing placing;
    Point position;
    Size size;
  };
  // Far keeps the distance to the far edge: 1000 becomes 1200. Middle moves by half the growth:
  // 500 becomes 600. Fraction takes 1.15 of 1280, which is 1472. Both stretches by the whole 200,
  // so the middle moves by 100. The last case grows in its own proportions by 1.28 to 1280 x 768,
  // which covers the room.
  for (const Case& c :
       {Case{{Placing::Far, Placing::Far, {}, {1080, 720}, {1000, 700}, {10, 10}}, {1200, 700}, {10, 10}},
        Case{{Placing::Middle, Placing::Free, {}, {1080, 720}, {500, 20}, {10, 10}}, {600, 20}, {10, 10}},
        Case{{Placing::Fraction, Placing::Free, {1.15f, 0}, {1080, 720}, {0, 20}, {10, 10}}, {1472, 20}, {10, 10}},
        Case{{Placing::Both, Placing::Free, {}, {1080, 720}, {540, 20}, {1000, 10}}, {640, 20}, {1200, 10}},
        Case{{Placing::Middle, Placing::Middle, {}, {1080, 720}, {540, 360}, {1000, 600}, true},
             {640, 360},
             {1280, 768}}}) {
    Node& thing = room.add(make<Node>());
    thing.setAnchor({0.5f, 0.5f});
    thing.setPosition(c.placing.position);
    thing.setSize(c.placing.size);
    thing.setPlacing(c.placing);
    // The room's change of size is what moves the thing; nothing is called on the thing itself.
    room.setSize({1280, 720});
    EXPECT_EQ(thing.position().x, c.position.x);
    EXPECT_EQ(thing.position().y, c.position.y);
    EXPECT_EQ(thing.size(), c.size);
    // Back to the usual size, for the next case's placing is made for a room of 1080.
    room.setSize({1080, 720});
    thing.remove();
  }
}

TEST(Node, IsGivenOnlyWhatABroadParentHasBeyondTheUsualWidth) {
  Node room;
  Node& panel = room.add(make<Node>());
  panel.setPosition({40, 0});
  panel.setSize({1000, 600});
  panel.setPlacing({Placing::Broad, Placing::Free, {}, {1080, 720}, {40, 0}, {1000, 600}});
  // At 1280 the panel keeps its width and moves by half of the extra 200, from 40 to 140. Beyond
  // that the left edge stays and the width takes the rest: 1600 - 1280 = 320 more, so 1320.
  for (const auto& [parent, left, width] : {std::array{1080.f, 40.f, 1000.f}, {1280, 140, 1000}, {1600, 140, 1320}}) {
    room.setSize({parent, 720});
    EXPECT_EQ(panel.position().x, left);
    EXPECT_EQ(panel.size(), (Size{width, 600}));
  }
}

TEST(Touches, ReachTheFrontMostUntilSomebodySwallows) {
  TestStage test;
  Scene& scene = test.show();
  std::string heard;
  auto layer = [&](const char* name, bool swallows) -> Node& {
    Node& node = scene.add(make<Node>());
    node.setSize({100, 100});
    // The phase picks the sign: + began, . moved, - ended, x cancelled.
    node.setTouchHandler(
        [&heard, name](const Touch& touch) { heard += std::string(name) + "+.-x"[touch.phase] + " "; });
    node.setSwallowsTouches(swallows);
    return node;
  };
  layer("ground", true);
  layer("building", true);
  Node& glass = layer("glass", false);
  glass.setOpacity(0);
  Node& hidden = layer("hidden", true);
  hidden.setVisible(false);
  test.tap({50, 50});
  // The front most comes first. Glass hears the touch though its opacity is 0 and passes it on;
  // building keeps it from ground; hidden, though in front, hears nothing.
  EXPECT_EQ(heard, "glass+ building+ glass- building- ");

  heard.clear();
  test.stage.touch(Touch::Began, {50, 50});
  glass.remove();
  // building lives on in this variable, off the stage, so it can still be told that its touch is
  // cancelled. glass is gone and hears nothing more.
  Own<Node> building = scene.children()[1]->take();
  test.frames(1);
  test.stage.touch(Touch::Ended, {50, 50});
  EXPECT_EQ(heard, "glass+ building+ buildingx ");

  heard.clear();
  test.stage.touch(Touch::Began, {50, 50});
  scene.setVisible(false);
  // The touch is cancelled by a frame in which the scene is hidden; showing it again doesn't bring
  // the touch back.
  test.frames(1);
  scene.setVisible(true);
  test.stage.touch(Touch::Ended, {50, 50});
  EXPECT_EQ(heard, "ground+ groundx ");

  heard.clear();
  test.stage.touch(Touch::Began, {50, 50});  // the end of the former touch was never reported
  // A new press cancels the one that is still open. It lies outside of ground, so no new +
  // follows.
  test.stage.touch(Touch::Began, {500, 50});
  EXPECT_EQ(heard, "ground+ groundx ");
}

TEST(Touches, SecondPressMeansWhatTheFirstHasSeen) {
  constexpr Point kButton{100, 100}, kElsewhere{300, 300};
  TestStage test;
  Scene& scene = test.show();
  std::string taps;
  const auto note = [&taps](const char* what) {
    return [&taps, what](const Touch& touch) { taps += touch.phase == Touch::Ended ? what : ""; };
  };
  Ref<> dialog;
  scene.setTouchHandler([&](const Touch& touch) {
    if (touch.phase != Touch::Ended) return;
    taps += "scene ";
    dialog = scene.add(make<Node>());
    dialog->makeSheet();
    // The dialog covers the scene, so both points hit it and the scene's handler isn't reached
    // while it is open.
    dialog->setSize(scene.size());
    dialog->setTouchHandler(note("dialog "));
  });
  test.tap(kButton);
  test.tap(kButton);
  EXPECT_EQ(taps, "scene ") << "a double click stays off the dialog that it has opened";
  test.tap(kElsewhere);
  EXPECT_EQ(taps, "scene dialog ");
  test.seconds(0.5);
  test.tap(kElsewhere), test.tap(kElsewhere);
  EXPECT_EQ(taps, "scene dialog dialog dialog ") << "what stays is as fast as the finger";
  dialog->remove();
  test.tap(kElsewhere);
  EXPECT_EQ(taps, "scene dialog dialog dialog ") << "and off what lay beneath the one that it has closed";
  // Without this wait the next tap would again count as the second of a quick pair and be kept off
  // the scene.
  test.seconds(0.5);
  test.tap(kElsewhere);
  EXPECT_EQ(taps, "scene dialog dialog dialog scene ");
}

// Two quick taps act once, also if the frame before the first or the one between them is long. The touches come as
// SDL's own events, as in a window.
TEST(Touches, WhatATapBeginsOutlastsLongFrames) {
  constexpr double kPause = 0.3, kShort = 1 / 60., kLong = 0.8;
  // Three ways to keep a second tap off. The last one puts the button back into the parent it had:
  // C++17 reads button.parent() before it runs take, which would leave no parent to ask.
  const std::function<void(Node&)> acts[] = {
      [](Node& button) { button.rest(kPause); },
      [](Node& button) {
        button.setTouchable(false);
        Stage::current().realClock.after(button.life(), kPause, [&button] { button.setTouchable(true); });
      },
      [](Node& button) { button.makeSheet(), button.parent()->add(button.take()); }};  // opens like a new screen
  // The long frame of 0.8 seconds outlasts the pause of 0.3. If the pause were charged with the
  // time of the frame it begins in, or ended before the touches of the next one are handed out,
  // the second tap would count.
  for (const auto& act : acts)
    for (const auto& [before, between] : {std::pair{kLong, kShort}, {kShort, kLong}, {kLong, kLong}}) {
      TestStage test;
      Node& button = test.show().add(make<Node>());
      button.setSize({1280, 720});
      int taps = 0;
      button.setTouchHandler([&](const Touch& touch) {
        if (touch.phase == Touch::Ended) ++taps, act(button);
      });
      const auto tap = [&test](float x, double sinceLastFrame) {
        for (const uint32_t type : {SDL_FINGERDOWN, SDL_FINGERUP}) {
          SDL_Event event{};
          // SDL gives a finger's place as a fraction of the window, so 0.3 and 0.7 lie far apart
          // and the pair isn't a double click in one spot.
          event.tfinger = {.type = type, .touchId = 1, .fingerId = 0, .x = x, .y = 0.5f};
          SDL_PushEvent(&event);
        }
        // Both events are waiting when the frame starts, so press and release are handled within
        // one frame of the given length.
        test.stage.frame(sinceLastFrame);
      };
      test.frames(1);  // draws the button, for a touch reaches only what the player has seen
      tap(0.3f, before);
      tap(0.7f, between);
      EXPECT_EQ(taps, 1) << before << " " << between;
      // The pause must also end: a second later the button works again.
      test.seconds(1);
      tap(0.3f, kShort);
      EXPECT_EQ(taps, 2) << before << " " << between;
    }
}

// The touches come as SDL's own events, as on a phone.
TEST(Touches, TwoHandsDragWhatTheyHold) {
  TestStage test;
  Scene& scene = test.show();
  std::string heard;
  for (const auto& [name, x] : {std::pair{"left", 0.f}, {"right", 640.f}}) {
    Node& tank = scene.add(make<Node>());
    tank.setPosition({x, 0});
    tank.setSize({640, 720});
    tank.setTouchHandler([&heard, name](const Touch& touch) {
      // Moves are left out, since only who holds a finger, and how that ends, is compared here.
      if (touch.phase != Touch::Moved) heard += name + std::string(1, "+.-x"[touch.phase]) + " ";
    });
  }
  const auto finger = [&test](uint32_t type, int id, float x, float y) {
    SDL_Event event{};
    event.tfinger = {.type = type, .touchId = 1, .fingerId = id, .x = x, .y = y};
    SDL_PushEvent(&event);
    // One frame for each event, so that every step is handled before the next one comes.
    test.frames(1);
  };
  test.frames(1);  // draws the tanks, for a touch reaches only what the player has seen
  finger(SDL_FINGERDOWN, 0, 0.2f, 0.5f);
  finger(SDL_FINGERMOTION, 0, 0.3f, 0.5f);
  finger(SDL_FINGERDOWN, 1, 0.7f, 0.5f);
  finger(SDL_FINGERUP, 1, 0.7f, 0.5f);
  EXPECT_EQ(std::exchange(heard, ""), "left+ right+ right- ") << "a tap leaves the drag alone";
  finger(SDL_FINGERDOWN, 1, 0.8f, 0.5f);
  finger(SDL_FINGERMOTION, 1, 0.7f, 0.5f);
  finger(SDL_FINGERUP, 0, 0.3f, 0.5f);
  finger(SDL_FINGERUP, 1, 0.7f, 0.5f);
  // The left drag goes on since before, so its end falls between the beginning and the end of the
  // right one.
  EXPECT_EQ(std::exchange(heard, ""), "right+ left- right- ");

  finger(SDL_FINGERDOWN, 0, 0.2f, 0.5f);
  finger(SDL_FINGERDOWN, 1, 0.7f, 0.5f);
  finger(SDL_FINGERUP, 1, 0.7f, 0.5f);
  // The left finger hasn't moved this time, so the second press cancels it; a drag would have gone
  // on.
  EXPECT_EQ(std::exchange(heard, ""), "left+ right+ leftx right- ") << "one tap at a time";

  finger(SDL_FINGERDOWN, 0, 0.2f, 0.5f);
  // Leaving the app cancels what is held, and the release that comes afterwards finds nobody.
  SDL_Event away{.type = SDL_APP_DIDENTERBACKGROUND};
  SDL_PushEvent(&away);
  test.frames(1);
  finger(SDL_FINGERUP, 0, 0.2f, 0.5f);
  EXPECT_EQ(heard, "left+ leftx ");
}

TEST(Touches, AThumbMeansTheSmallButtonBesideIt) {
  TestStage test;
  Scene& scene = test.show();
  std::string taps;
  const auto put = [&](const char* name, Point at, Size size) {
    Node& node = scene.add(make<Node>());
    node.setPosition(at);
    node.setSize(size);
    node.setTouchHandler([&taps, name](const Touch& touch) {
      if (touch.phase == Touch::Ended) taps += touch.dragged ? std::string(name) + "dragged " : name;
    });
  };
  put("ground ", {0, 0}, {1000, 700});
  // With 7 and 27 on either side, 60 x 20 becomes 74 x 74. The large one already exceeds that and
  // gets nothing extra.
  put("small ", {200, 200}, {60, 20});  // takes touches up to 7 beside it, and up to 27 above and below it
  put("low ", {200, 235}, {60, 20});
  put("large ", {400, 200}, {100, 100});
  put("tank ", {600, 200}, {100, 100});
  put("on tank ", {650, 220}, {60, 20});  // lies on the tank and sticks out a little beyond its edge
  struct Case {
    const char* where;
    Point at;
    std::string hit;
  };
  // At (230, 230) small ends 10 below and low begins 5 above, so low is nearer. (230, 237) lies on
  // low itself, which counts before the reach of small. (670, 210) lies on the tank, yet the
  // button 10 above it wins.
  for (const Case& c :
       {Case{"on it", {210, 210}, "small "}, Case{"below it", {230, 175}, "small "},
        Case{"too far below", {230, 170}, "ground "}, Case{"left of it", {195, 210}, "small "},
        Case{"nearer to its neighbour", {230, 230}, "low "}, Case{"on its neighbour", {230, 237}, "low "},
        Case{"beside a large one", {395, 250}, "ground "}, Case{"below one that sticks out", {670, 210}, "on tank "}}) {
    taps.clear();
    test.tap(c.at);
    // Keeps the taps so far apart in time that none counts as the second of a double click.
    test.seconds(0.5);
    EXPECT_EQ(taps, c.hit) << c.where;
  }
  taps.clear();
  // The press is at the same point where a tap means the small button, but it is dragged, so the
  // tank gets it.
  test.stage.touch(Touch::Began, {670, 210});
  test.stage.touch(Touch::Moved, {670, 300});
  test.stage.touch(Touch::Ended, {670, 300});
  EXPECT_EQ(taps, "tank dragged ") << "who drags means what lies under his finger";
}

TEST(Touches, EndWithTheListThatTookThemOver) {
  TestStage test;
  Scene& scene = test.show();
  std::string heard;
  Node& ground = scene.add(make<Node>());
  ground.setSize({400, 400});
  ground.setTouchHandler([&](const Touch& touch) { heard += "+.-x"[touch.phase]; });
  ScrollView& list = scene.add(make<ScrollView>(Size{400, 400}));
  list.setPosition({200, 200});
  // So the ground beneath hears the press as well, until the list makes a scroll of it.
  list.setSwallowsTouches(false);
  test.stage.touch(Touch::Began, {50, 50});
  test.stage.touch(Touch::Moved, {50, 150});
  list.remove();
  test.frames(1);
  test.stage.touch(Touch::Ended, {50, 150});
  // The move lets the list take the touch over, which cancels it for the ground. When the list
  // goes, the touch isn't handed back, so neither a move nor an end follows.
  EXPECT_EQ(heard, "+x");
}

TEST(Motion, MovesAddUpAndEndExactly) {
  TestStage test;
  Node& tank = test.show().add(make<Node>());
  // Both motions act on the position at once, so each has to add its own steps instead of setting
  // the place.
  tank.run(MoveTo(1, {100, 0}).eased(sineInOut));
  tank.run(Sequence(MoveBy(0.2f, {0, 10}), MoveBy(0.2f, {0, -10})));
  test.seconds(0.2);
  EXPECT_NEAR(tank.position().y, 10, 0.01);
  tank.setPosition(tank.position() + Point{5, 0});  // code moves the tank while its motions run
  test.seconds(0.9);
  // The 5 from outside are kept on top of the 100, and the two opposite moves leave y at 0.
  EXPECT_NEAR(tank.position().x, 105, 0.01);
  EXPECT_NEAR(tank.position().y, 0, 0.01);
  tank.run(MoveTo(0.35f, {33.3f, 7.7f}));
  test.seconds(0.5);
  // Compared without tolerance, so the last step has to land on the goal itself and not on a
  // rounded sum.
  EXPECT_EQ(tank.position(), (Point{33.3f, 7.7f}));
}

TEST(Motion, RunsOnTheStageAlone) {
  TestStage test;
  Scene& scene = test.show();
  Node& lamp = scene.add(make<Node>());
  int blinks = 0;
  lamp.run(Forever(Sequence(Wait(0.1f), Call([&] { ++blinks; }))));
  test.seconds(1);
  EXPECT_EQ(blinks, 10);
  test.stage.pushScene(make<Scene>());
  test.seconds(1);
  // A covered scene isn't on the stage, so its motions stand still and go on when it is back.
  EXPECT_EQ(blinks, 10);
  test.stage.popScene();
  test.stage.speed = 3;
  test.seconds(1);
  // One second at threefold speed brings 30 more blinks.
  EXPECT_NEAR(blinks, 40, 1);

  test.stage.speed = 1;
  int steps = 0;
  // The three calls take no time. stop comes after half of the wait, so the last call, which would
  // set 100, is never reached.
  MotionHandle counting = lamp.run(Sequence(Repeat(3, Call([&] { ++steps; })), Wait(1), Call([&] { steps = 100; })));
  test.seconds(0.5);
  counting.stop();
  // Remove ends the lamp and so the rest of its own sequence.
  lamp.run(Sequence(Wait(0.1f), Remove(), Call([&] { steps = 200; })));
  test.seconds(2);
  EXPECT_EQ(steps, 3);
  EXPECT_TRUE(scene.children().empty());
}

TEST(Motion, WaitsWhileItIsHeld) {
  TestStage test;
  Node& tank = test.show().add(make<Node>());
  tank.run(MoveTo(1, {100, 0}));
  test.seconds(0.5);
  const float seen = tank.position().x;
  tank.holdMotions(true);
  test.seconds(2);
  EXPECT_EQ(tank.position().x, seen);
  tank.holdMotions(false);
  test.seconds(0.25);
  EXPECT_NEAR(tank.position().x, seen + 25, 1);
}

TEST(Motion, GoesOnAfterAPauseWhereItWasSeenLast) {
  TestStage test;
  Node& message = test.show().add(make<Node>());
  message.run(MoveTo(10, {100, 0}));
  test.seconds(1);
  const double before = test.stage.realClock.now();
  // The real clock counts the whole minute, but the message, at 10 a second, may go on by less
  // than 2, which is a fifth of a second.
  test.stage.frame(60);  // as if the phone had slept for a minute
  EXPECT_EQ(test.stage.realClock.now(), before + 60);
  EXPECT_LT(message.position().x, 12);
  const float seen = message.position().x;
  // Eight such frames make four seconds and 40 of way. One slow frame may be cut short as a pause,
  // but not each of a row.
  for (int slow = 0; slow < 8; ++slow) test.stage.frame(0.5);  // a weak phone's usual frames
  EXPECT_GT(message.position().x, seen + 35);
  const float then = message.position().x;
  // Two seconds in all, so 20 of way, of which less than 1 may be lost.
  for (int i = 0; i < 8; ++i) test.stage.frame(i % 2 ? 0.1 : 0.4);  // every other frame is slow, as if it read a file
  EXPECT_GT(message.position().x, then + 19);

  Node& other = test.show().add(make<Node>());
  other.run(MoveTo(10, {100, 0}));
  test.seconds(5);
  // After each third of a second one frame takes a third of a second, too.
  for (int i = 0; i < 105; ++i) test.stage.frame(i % 21 ? 1 / 60.0 : 1 / 3.0);
  // 100 short and 5 long frames last 3.3 seconds, which would lead from 50 to 83; at least 2.5 of
  // these seconds have to count.
  EXPECT_GT(other.position().x, 75);
}

TEST(Timetable, MakesUpNoMissedBeat) {
  TestStage test;
  Life owner;
  int beats = 0, real = 0, once = 0;
  test.stage.clock.every(owner, 1, [&](float) { ++beats; });
  test.stage.realClock.every(owner, 1, [&](float) { ++real; });
  test.stage.clock.after(owner, 0.5f, [&] { ++once; });
  test.stage.speed = 2;
  test.seconds(3);
  // Three seconds at double speed are six on the stage's clock, while the real clock ignores the
  // speed.
  EXPECT_EQ(beats, 6);
  EXPECT_EQ(real, 3);
  EXPECT_EQ(once, 1);
  test.stage.frame(10);
  // Ten seconds in one frame bring one beat, not ten.
  EXPECT_EQ(real, 4);
  // Ending the owner ends its timers; nothing else takes them off the clocks here.
  owner.end();
  test.seconds(2);
  EXPECT_EQ(real, 4);
}
}  // namespace
