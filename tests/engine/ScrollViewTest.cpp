/*
 * Drives scroll views, lists and pages on an offscreen stage with simulated fingers, wheel turns
 * and direct calls, then compares their offsets with what they should be. Screen puts a view at
 * one fixed place and counts its onScrollEnd calls, which several tests read beside the offset.
 * Offsets are measured from the content's upper left corner, so they grow as a finger moves up or
 * to the left. Timed scrolls and flings advance with the stage's frames, so a test runs some
 * before it reads where they have got to.
 */
#include "engine/ScrollView.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"
#include "engine/Button.h"
#include "engine/ListView.h"
#include "engine/PageView.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"

namespace {
constexpr Point kMiddle{600, 300};
constexpr Size kView{400, 400};

// `scene` is filled by show(), which needs the stage of the base class. Bases are built before
// members, so the stage is there in time.
struct Screen : TestStage {
  Scene& scene = show();
  int ends = 0;

  // A view of size kView covers 400 to 800 across and 100 to 500 upwards once it is placed here.
  // The touch points and pixels in the tests are worked out from that. The end counter is hooked
  // up before the view joins the scene.
  template <class View>
  View& put(Own<View> view) {
    view->setPosition(kMiddle);
    view->onScrollEnd = [this] { ++ends; };
    return scene.add(std::move(view));
  }
  ScrollView& put(ScrollView::Way way, Size content) {
    ScrollView& view = put(make<ScrollView>(kView, way));
    view.setContentSize(content);
    return view;
  }
  // Drags the view and rests before the finger is lifted, so that the view isn't flung.
  void pull(Point by) {
    stage.touch(Touch::Began, kMiddle);
    stage.touch(Touch::Moved, kMiddle + by);
    frames(10);
    stage.touch(Touch::Ended, kMiddle + by);
    frames(1);
  }
};

TEST(ScrollView, WhatAnEdgeCutsFadesTowardsIt) {
  Screen screen;
  auto& list = screen.put(make<ListView>(kView));
  // Two rows of 300 make 600 of content in a view of 400, so 200 are cut off at the foot and
  // nothing at the top until the list is scrolled.
  for (int row = 0; row < 2; ++row) list.append(make<Panel>(Size{400, 300}, Color{255, 255, 255}));
  const auto seen = [&](float up) {  // the brightness at this height above the list's foot
    const Point foot = kMiddle - Point{0, kView.height / 2};
    return int(screen.pixel(foot + Point{0, up}).r);
  };
  EXPECT_EQ(seen(397), 255);
  EXPECT_EQ(seen(60), 255);
  // The brightness climbs with the distance from the cut: nearly dark at 3, about half at 13, full
  // by 60.
  EXPECT_LT(seen(3), 60);
  EXPECT_NEAR(seen(13), 128, 20);
  list.scrollTo(list.bottomEdge());
  EXPECT_LT(seen(397), 60);
  EXPECT_EQ(seen(3), 255);

  // A list that reaches the window's edge doesn't fade there.
  list.scrollTo(list.topEdge());
  // With its centre at half its height, the list has its foot at 0, which is the window's own
  // edge.
  list.setPosition({kMiddle.x, kView.height / 2});
  EXPECT_EQ(screen.pixel({kMiddle.x, 3}).r, 255);
}

TEST(ScrollView, WhatASideCutsIsSeenWhereverItIsCut) {
  Screen screen;
  TestFolder folder;
  folder.writePicture("white.png", {255, 255, 255});
  // The content goes on below the view, so the view's lower edge fades. For that, pictures are drawn in pieces.
  ScrollView& view = screen.put(ScrollView::Upright, {kView.width, 900});
  Node& picture = view.content().add(make<Sprite>("white.png"));
  picture.setSize({300, 900});
  // The steps of 1.7 move the picture's cut left side through many fractions of a pixel. At step
  // 60 the picture's centre is at 48 and it spans -102 to 198, so the sampled place, 20 from the
  // view's left edge, stays covered throughout.
  for (int step = 1; step <= 60; ++step) {
    picture.setPosition({150 - 1.7f * float(step), 450});
    EXPECT_EQ(screen.pixel(kMiddle - Point{180, 0}).r, 255) << picture.position().x;
  }
}

TEST(ScrollView, TheWheelScrollsWhatADragWould) {
  Screen screen;
  const auto turn = [&](float notches) {
    screen.stage.turnWheel(kMiddle, {0, notches});
    screen.seconds(0.5);
  };
  ScrollView& row = screen.put(ScrollView::Sideways, {600, 400});
  turn(1);
  EXPECT_EQ(row.offset(), (Point{90, 0}));
  // Nine more notches of 90 would lead to 900, but 600 of content in a view of 400 leaves only 200
  // to scroll.
  turn(9);
  EXPECT_EQ(row.offset(), (Point{200, 0}));

  row.setTouchable(false);  // as the battle room does while the guide points at one of its cards
  turn(-1);
  EXPECT_EQ(row.offset().x, 200);
  row.setTouchable(true);
  // The cover lies over the row and has nothing to scroll itself. It still keeps the wheel from
  // the row beneath.
  ScrollView& cover = screen.put(ScrollView::Upright, kView);
  turn(-1);
  EXPECT_EQ(row.offset().x, 200);
  EXPECT_EQ(cover.offset(), Point{});
}

TEST(ScrollView, FollowsAFingerAndGoesOnWhenFlung) {
  Screen screen;
  ScrollView& view = screen.put(ScrollView::Upright, {800, 4000});
  screen.pull({50, 100});
  // The content is wider than the view too, yet an upright view drops the 50 to the side.
  EXPECT_EQ(view.offset(), (Point{0, 100}));
  EXPECT_EQ(screen.ends, 1);

  screen.drag(kMiddle, kMiddle + Point{0, 150}, 6);
  float released = view.offset().y;
  EXPECT_GE(released, 250);
  screen.seconds(4);
  EXPECT_GT(view.offset().y, released + 300);
  // The last possible offset is 4000 - 400 = 3600. Staying below it shows that the fling ran out
  // by itself and wasn't stopped by the edge.
  EXPECT_LT(view.offset().y, 3600);
  EXPECT_EQ(screen.ends, 2);
}

// The touches go through SDL's event queue here, because the speed of a fling has to come out
// right even when several moves arrive within one long frame.
TEST(ScrollView, GoesOnWhenFlungInTwoSlowFrames) {
  Screen screen;
  ScrollView& view = screen.put(ScrollView::Upright, {800, 4000});
  const auto finger = [](uint32_t type, float y) {
    SDL_Event event{};
    event.tfinger = {.type = type, .touchId = 1, .fingerId = 0, .x = 0.5f, .y = y};
    SDL_PushEvent(&event);
    // SDL stamps an event with the time when it is pushed, so the pause gives the moves different
    // times although one frame handles them together.
    SDL_Delay(15);
  };
  screen.frames(1);  // draws the view, for a touch reaches only what the player has seen
  finger(SDL_FINGERDOWN, 0.7f);
  screen.stage.frame(0.15);
  for (const float y : {0.65f, 0.6f, 0.55f, 0.5f}) finger(SDL_FINGERMOTION, y);
  finger(SDL_FINGERUP, 0.45f);
  screen.stage.frame(0.15);
  const float released = view.offset().y;
  screen.seconds(4);
  EXPECT_GT(view.offset().y, released + 200);
}

// The offset can lie between 0 and 200 across and between 0 and 100 downwards. The finger goes 150
// to the right and 150 up, which pulls x below 0 and y above 100. Only a view that bounces may
// show such offsets on its way, and both kinds come to rest at the edge with a single end.
TEST(ScrollView, HoldsItsEdges) {
  for (bool bounces : {true, false}) {
    Screen screen;
    ScrollView& view = screen.put(ScrollView::BothWays, {600, 500});
    view.setBounces(bounces);
    float least = 0, most = 0;
    view.onScroll = [&] { least = std::min(least, view.offset().x), most = std::max(most, view.offset().y); };
    screen.drag(kMiddle, kMiddle + Point{150, 150}, 5);  // flung beyond the left and the lower edge
    screen.seconds(3);
    EXPECT_EQ(view.offset(), (Point{0, 100}));
    EXPECT_EQ(least < 0, bounces);
    EXPECT_EQ(most > 100, bounces);
    EXPECT_EQ(screen.ends, 1);
  }
}

TEST(ScrollView, GoesWhereCodeSays) {
  Screen screen;
  ScrollView& view = screen.put(ScrollView::BothWays, {1000, 1400});
  view.scrollTo(view.rightEdge());
  EXPECT_EQ(view.offset(), (Point{600, 0}));
  view.scrollTo({0.1f, -700.7f}, 0.25f);  // the view stops at the content's edge
  screen.seconds(0.1);
  EXPECT_GT(view.offset().x, 1);
  screen.seconds(0.2);
  // The target of -700.7 is held at 0, while the fraction in x is kept. Another second must not
  // make the view drift from there.
  EXPECT_EQ(view.offset(), (Point{0.1f, 0}));
  screen.seconds(1);
  EXPECT_EQ(view.offset(), (Point{0.1f, 0}));
  // The jump to the right edge counts as a scroll with an end, just like the timed one.
  EXPECT_EQ(screen.ends, 2);
  view.scrollTo(view.percent(50, 100));
  // The percentages are taken of the way that can be scrolled: 50% of 1000 - 400 is 300, and 100%
  // of 1400 - 400 is 1000.
  EXPECT_EQ(view.offset(), (Point{300, 1000}));
  view.setContentSize({1000, 900});  // the content shrinks: no empty space stays behind
  screen.seconds(1);
  // 900 of content leave 900 - 400 = 500 to scroll, so the former 1000 is drawn back to that.
  EXPECT_EQ(view.offset(), (Point{300, 500}));

  screen.ends = 0;
  view.onScroll = [&] {
    // This is the last step of one scroll. It begins another, so the view isn't at rest yet.
    if (view.offset() == Point{}) view.scrollTo({0, 100}, 0.1f);
  };
  view.scrollTo({}, 0.1f);
  screen.seconds(1);
  EXPECT_EQ(view.offset(), (Point{0, 100}));
  EXPECT_EQ(screen.ends, 1);
}

TEST(ScrollView, StopsUnderAFingerThatThenTapsNothing) {
  Screen screen;
  ScrollView& view = screen.put(ScrollView::Upright, {400, 20000});
  int clicks = 0;
  auto button = make<Button>();
  button->setSize({400, 20000});
  button->setPosition({200, 10000});
  button->onClick = [&] { ++clicks; };
  view.content().add(std::move(button));

  screen.drag(kMiddle, kMiddle + Point{0, 150}, 5);
  screen.frames(10);
  // The view is still under way here. The tap must hold it at this very offset, and the button
  // under the finger must not take that touch for a click.
  float before = view.offset().y;
  screen.tap(kMiddle);
  EXPECT_EQ(view.offset().y, before);
  screen.seconds(1);
  EXPECT_EQ(view.offset().y, before);
  EXPECT_EQ(clicks, 0);
  screen.tap(kMiddle);
  EXPECT_EQ(clicks, 1);
}

TEST(ScrollView, GivesADragToTheOneThatGoesThatWay) {
  struct Case {
    Point drag;
    bool outer, inner;
  };
  for (const Case& c : {Case{{-20, 90}, true, false}, Case{{-90, 20}, false, true}}) {
    Screen screen;
    ScrollView& outer = screen.put(ScrollView::Upright, {400, 1000});
    auto nested = make<ScrollView>(Size{400, 300}, ScrollView::Sideways);
    nested->setContentSize({1000, 300});
    // Centred at 800 and 300 high, the inner view covers 650 to 950 of the content. The outer one
    // shows 600 to 1000 at first, so the finger lands in the middle of the inner view and either
    // of them could take the drag.
    nested->setPosition({200, 800});
    ScrollView& inner = outer.content().add(std::move(nested));
    screen.pull(c.drag);
    EXPECT_EQ(outer.offset() != Point{}, c.outer);
    EXPECT_EQ(inner.offset() != Point{}, c.inner);
  }
}

TEST(ScrollView, LeavesTouchesAloneWhenTold) {
  Screen screen;
  ScrollView& view = screen.put(ScrollView::Upright, {400, 1000});
  int clicks = 0;
  auto button = make<Button>();
  button->setSize({400, 1000});
  button->setPosition({200, 500});
  button->onClick = [&] { ++clicks; };
  view.content().add(std::move(button));
  view.setTouchable(false);
  // The pull begins and ends on the button. As the view doesn't claim it, the button counts it as
  // its one click.
  screen.pull({0, 100});
  EXPECT_EQ(view.offset().y, 0);
  screen.tap(kMiddle + Point{0, 210});  // on the button, yet outside of the view
  EXPECT_EQ(clicks, 1);
}

// --- ListView

Own<Node> line(float height) {
  auto line = make<Node>();
  line->setSize({400, height});
  return line;
}

TEST(ListView, KeepsWhatIsSeenInPlace) {
  Screen screen;
  ListView& list = screen.put(make<ListView>(kView, 10));
  for (int i = 0; i < 20; ++i) list.append(line(40 + i));
  Node& seen = list.append(line(100));
  for (int i = 0; i < 5; ++i) list.append(line(50));
  list.scrollTo(list.bottomEdge());
  Point before = seen.toStage(Point{});
  // Five rows of 50, each with a gap of 10, lie between this row and the view's foot at 100, so
  // its lower edge is at 400.
  EXPECT_EQ(before.y, kMiddle.y - 200 + 5 * 60);

  // Changes above the visible rows alter the offset but must not move what the player sees. A row
  // added below the last one must not pull the list down either.
  list.removeRow(0);
  list.insert(2, line(70));
  EXPECT_EQ(seen.toStage(Point{}), before);
  list.append(line(90));
  EXPECT_EQ(seen.toStage(Point{}), before);

  list.scrollTo(list.bottomEdge(), 0.3f);  // this scroll ends at the bottom although a row is removed meanwhile
  screen.frames(3);
  list.removeRow(0);
  screen.seconds(1);
  EXPECT_EQ(list.offset(), list.bottomEdge());
  // The row of 90 and its gap of 10 were appended below, so reaching the bottom lifts this row by
  // 100.
  EXPECT_EQ(seen.toStage(Point{}).y, before.y + 100);

  while (list.count() > 1) list.removeRow(0);
  // The one row left is shorter than the view, so there is nothing to scroll any more.
  EXPECT_EQ(list.offset(), Point{});
}

// --- PageView

TEST(PageView, TurnsWhenADragIsLongEnough) {
  struct Case {
    const char* drag;
    float from, by;
    int page;
  };
  for (const Case& c : {Case{"too short", 1, -90, 1}, Case{"on", 1, -110, 2}, Case{"back", 1, 110, 0},
                        Case{"beyond the first", 0, 250, 0}, Case{"beyond the last", 2, -250, 2}}) {
    SCOPED_TRACE(c.drag);
    Screen screen;
    PageView& pages = screen.put(make<PageView>(kView, 100));
    for (int i = 0; i < 3; ++i) pages.addPage(make<Node>());
    pages.turnTo(int(c.from), 0);
    screen.pull({c.by, 0});
    // The new page is already reported when the finger is lifted, before the view has moved there.
    EXPECT_EQ(pages.page(), c.page);
    screen.seconds(1);
    EXPECT_EQ(pages.offset().x, c.page * kView.width);
  }
}

TEST(PageView, TellsWhenAPageHasComeAlsoIfItWasThere) {
  Screen screen;
  PageView& pages = screen.put(make<PageView>(kView, 100));
  pages.addPage(make<Node>());
  pages.turnTo(0);
  // The end is told in a later frame and not within the call, even when the page is already there.
  EXPECT_EQ(screen.ends, 0);
  screen.frames(2);
  EXPECT_EQ(screen.ends, 1);
  pages.addPage(make<Node>());
  pages.turnTo(1);
  EXPECT_EQ(pages.page(), 1);
  screen.frames(5);
  EXPECT_EQ(screen.ends, 1);
  screen.tap(kMiddle);  // stops the turning page half-way
  screen.seconds(1);
  EXPECT_EQ(screen.ends, 2);
  EXPECT_EQ(pages.offset().x, 400);
  // There are only the pages 0 and 1, so a turn to page 2 stays on page 1.
  pages.turnTo(2);
  screen.seconds(1);
  EXPECT_EQ(pages.page(), 1);
}
}  // namespace
