/*
 * Lets a Hand tap its way through a small house of rooms, and checks which words on a scene count
 * as cut off or as lying on other words. A House keeps all its rooms in one scene: a click calls
 * enter(), which notes the number in `visits` and replaces the room, so after wander() that string
 * is the whole route. Tests plant trouble through `inLastRoom`, which has to be set before
 * wander() begins. The last two tests lay out labels at chosen places and compare what is
 * reported, in order.
 */
#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestStage.h"
#include "base/Text.h"
#include "engine/Button.h"
#include "engine/Motion.h"
#include "engine/Panel.h"
#include "engine/RichText.h"
#include "engine/ScrollView.h"
#include "engine/play/CutWords.h"
#include "engine/play/Hand.h"

namespace {
template <class T>
T& put(Node& on, const std::string& name, Point at, Size size, Own<T> node) {
  T& it = on.add(std::move(node));
  it.name = name;
  it.setAnchor({});
  it.setPosition(at);
  it.setSize(size);
  return it;
}

// Six screens in a row. Their buttons lead on and back, four do nothing, and `leaveBtn` ends the game.
struct House : TestStage {
  static constexpr int kLast = 5;
  TestFolder folder;
  Scene& scene = show();
  std::string visits;
  // Does nothing unless a test replaces it; calling an empty std::function would throw.
  std::function<void()> inLastRoom = [] {};

  House() { enter(0); }
  void enter(int number) {
    visits += std::to_string(number);
    scene.removeChildren();
    Node& room = put(scene, "room" + std::to_string(number), {}, {}, make<Node>());
    auto button = [&](const char* name, std::function<void()> click) {
      // The place is worked out before the button joins the room, so the first stands at x = 0 and
      // each next one 100 further on. At 80 wide they never touch.
      put(room, name, {100.f * room.children().size(), 100}, {80, 80}, make<Button>()).onClick = click;
    };
    for (int i = 0; i < 4; ++i) button("idleBtn", nullptr);
    button("leaveBtn", [this] { stage.quit(); });
    if (number > 0) button("backBtn", [=, this] { enter(number - 1); });
    if (number < kLast) button("onBtn", [=, this] { enter(number + 1); });
    // Comes after the buttons are made, so that a test can take away what has just been built.
    if (number == kLast) inLastRoom();
  }
  std::string wander(int seed) {
    folder.write("a.drive", "wander 120 " + std::to_string(seed));
    Hand hand(stage, folder.path);
    hand.bounds = {"room0", {"leaveBtn"}};
    // No value from play() means that nothing went wrong, and becomes an empty string.
    return hand.play(folder.path / "a.drive").value_or("");
  }
};

TEST(Wanderer, GetsDeepAndHomeAgainTheSameWayForTheSameSeed) {
  auto visits = [](int seed) {
    House house;
    EXPECT_EQ(house.wander(seed), "");
    return house.visits;
  };
  const std::string first = visits(1);
  // Room numbers have one digit each, so a '5' anywhere means that the last room was reached.
  EXPECT_NE(first.find('5'), first.npos);
  EXPECT_EQ(first.back(), '0');
  EXPECT_EQ(visits(1), first);
  EXPECT_NE(visits(2), first);
}

TEST(Wanderer, TellsWhatItRanIntoAndItsLastSteps) {
  struct Case {
    const char* told;
    void (*trouble)(House&);
  };
  // The first test shows that seed 1 reaches the last room, so each trouble does happen. Without
  // `backBtn` that room keeps only the idle buttons and `leaveBtn`, which is out of bounds.
  for (const Case& c : {Case{"no fuel; its last steps:\n", [](House&) { reportFault("no fuel"); }},
                        Case{"no shells", [](House&) { throw std::runtime_error("no shells"); }},
                        Case{"nothing leads on", [](House& house) { house.scene.find("backBtn")->remove(); }},
                        Case{"there is nothing to tap", [](House& house) { house.scene.removeChildren(); }}}) {
    House house;
    house.inLastRoom = [&] { c.trouble(house); };
    const std::string told = house.wander(1);
    EXPECT_NE(told.find(c.told), told.npos) << c.told << " / " << told;
  }
}

TEST(Wanderer, SitsThroughAFight) {
  House house;
  house.inLastRoom = [&] {
    house.scene.removeChildren();
    // Buttons lead only to a neighbouring room, so "50" among the visits can come from this timer
    // alone.
    house.stage.clock.after(house.scene.life(), 150, [&] { house.enter(0); });
  };
  EXPECT_EQ(house.wander(1), "");
  EXPECT_NE(house.visits.find("50"), std::string::npos);
}

TEST(CutWords, AreFoundUnlessTheyAreMeantToPassAnEdge) {
  TestStage test;
  Scene& scene = test.show();
  auto words = [](Node& on, const char* name, Point at, Size box = {}) -> Label& {
    return put(on, name, at, box, make<Label>("Forward, all tanks"));
  };
  words(scene, "fits", {100, 100}, {300, 30});
  words(scene, "wraps", {100, 300}, {90, 30});
  // This label crosses the window's edge, while `parked` lies wholly beyond it and `slides` is on
  // the move; only the first is a fault.
  words(scene, "atEdge", {1200, 100});
  words(scene, "parked", {1300, 100});
  words(scene, "slides", {1200, 100}).run(MoveBy(1, {-300, 0}));
  Node& button = put(scene, "button", {400, 400}, {100, 50}, make<Button>());
  words(button, "caption", {0, 14});
  words(button, "beneath", {0, -20});
  auto& list = put(scene, "list", {600, 300}, {300, 100}, make<ScrollView>());
  // The content is as wide as the list and only taller, so scrolling can bring `halfScrolled` into
  // view but never the right end of `tooWide`.
  list.setContentSize({300, 400});
  words(list.content(), "halfScrolled", {0, 288});
  words(list.content(), "tooWide", {200, 350});

  std::vector<std::string> found = cutWords(scene);
  // Keeps the name and the complaint but drops the quoted words and the amount: `wraps "Forward,
  // all tanks" runs over its box by N` becomes `wraps runs over its box`.
  for (std::string& cut : found)
    cut = cut.substr(0, cut.find(' ')) + cut.substr(cut.rfind('"') + 1, cut.rfind(" by ") - cut.rfind('"') - 1);
  EXPECT_EQ(found, (std::vector<std::string>{"wraps runs over its box", "atEdge sticks out of the window",
                                             "caption sticks out of its button", "tooWide is cut off by list"}));
}

TEST(WordsOnWords, AreFoundWhereBothCanBeRead) {
  TestStage test;
  Scene& scene = test.show();
  auto words = [](Node& on, const char* name, Point at) -> Label& {
    return put(on, name, at, {}, make<Label>("Forward, all tanks"));
  };
  words(scene, "title", {100, 600});
  words(scene, "price", {200, 605});
  words(scene, "nextColumn", {500, 600});
  words(scene, "nextRow", {100, 575});

  words(scene, "hidden", {100, 500}).setVisible(false);
  words(scene, "shown", {100, 500});
  words(scene, "passes", {100, 500}).run(MoveBy(1, {300, 0}));

  words(scene, "covered", {100, 400});
  Node& dialog = put(scene, "dialog", {50, 350}, {400, 100}, make<Panel>(Size{}, Color{0, 0, 0}));
  // At 50 + 50 and 350 + 50 the question lies exactly on `covered`, which the dialog hides, so
  // only `answer` is reported.
  words(dialog, "question", {50, 50});
  words(dialog, "answer", {60, 50});

  auto& list = put(scene, "list", {100, 200}, {400, 100}, make<ScrollView>());
  // Measured from the list's corner at {100, 200} this comes to {100, 150}, the place of
  // `belowList`, but the list doesn't show it there.
  words(list.content(), "scrolledAway", {0, -50});
  words(scene, "belowList", {100, 150});

  auto& line = put(scene, "line", {600, 200}, {}, make<RichText>());
  line.add("Gained: ", {});
  line.add(make<Label>("a new tank"));

  std::vector<std::string> found = wordsOnWords(scene);
  for (std::string& it : found) it = replaceAll(it, " \"Forward, all tanks\"", "");
  EXPECT_EQ(found, (std::vector<std::string>{"price lies on title", "answer lies on question"}));
}
}  // namespace
