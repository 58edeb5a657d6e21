/*
 * Exercises the small helpers that game modules share: events, lists, node stacks, shakes,
 * screenshots, view lookup, picture caches, web requests, platform calls and durations. Most tests
 * act on a stage whose time moves when the test calls seconds, while those for Service and
 * SDKUtils set up a TestGame and put their own fetcher or native side into the global dru. What
 * dru holds steers several helpers, so tests set its fields before the call that reads them.
 */
#include <gtest/gtest.h>

#include "core/BaseModel.h"
#include "engine/net/StandInNativeSide.h"
#include "modules/CachePoolUtil.h"
#include "modules/DateFormatUtil.h"
#include "modules/Events.h"
#include "modules/International.h"
#include "modules/Lists.h"
#include "modules/SDKUtils.h"
#include "modules/ScreenShotUtil.h"
#include "modules/Service.h"
#include "modules/Shakes.h"
#include "modules/Views.h"
#include "tests/core/TestGame.h"
#include "tests/engine/TestFolder.h"
#include "tests/engine/TestStage.h"

namespace {
Own<Node> cell(const char* name, Size size = {100, 50}) {
  auto node = make<Node>();
  node->name = name;
  node->setSize(size);
  return node;
}

class FacilitiesTest : public testing::Test {
 protected:
  TestStage test;
  // Settings such as the language and the writable path are global and would otherwise carry over
  // into the next test.
  ~FacilitiesTest() { dru = {}; }
};

TEST_F(FacilitiesTest, EventsReachOneListenerOrAll) {
  std::string heard;
  const auto note = [&heard](const char* who) {
    return [&heard, who](const Value& said) { heard += who + said.text(); };
  };
  {
    BattleEvent event("hit", note("a"));
    event.add(BattleEvent::SERVICE_LAODING_HIDE, note("b"));
    event.dispatch("hit", 1);
    // Without a name, remove drops the listener that was added but keeps the one given to the
    // constructor, so 2 goes unheard and 3 is heard. That one ends with the event object, before
    // 4.
    event.remove();
    event.dispatch("serviceLoadingHide", 2);
    event.dispatch("hit", 3);
  }
  EventUtil::dispatch("hit", 4);
  EXPECT_EQ(heard, "a1a3");

  heard.clear();
  const int one = 0, other = 0;
  EventEmitter::on(&one, "call", note("one"));
  // A second listener under the same key and name replaces the first, so "one" is never heard.
  EventEmitter::on(&one, "call", note("One"));
  EventEmitter::emit(&one, "call", 1);
  // Nothing listens under this key, yet the call still reaches the listener of the other one.
  EventEmitter::emit(&other, "call", 2);
  EventEmitter::removeListener(&one);
  EventEmitter::emit(&other, "call", 3);
  EXPECT_EQ(heard, "One1One2");
}

TEST_F(FacilitiesTest, CellsStandInARowOrAColumn) {
  Scene& scene = test.show();
  ListNode& list = scene.add(make<ListNode>());
  std::vector<Own<Node>> cells;
  for (const char* name : {"a", "b", "c"}) cells.push_back(cell(name));
  list.align(std::move(cells), 100, 'v');
  // Places count from 1. The list goes from first, a, b, c through the swap to first, c, b, a, and
  // loses b as the third.
  list.addlAt(cell("first"), 1);
  list.swap(2, 4);
  list.removeAt(3);
  std::string order;
  for (const auto& node : list.data) order += node->name + std::to_string(int(node->position().y)) + " ";
  EXPECT_EQ(order, "first-100 c-200 a-300 ");
  ListUtil::autoAlign(list.data, 10, 'v');
  // Each cell is 50 high and the gap is 10, so the first of three stands 2 * 60 = 120 above the
  // last.
  EXPECT_EQ(list.data[0]->position(), (Point{0, 120})) << "the last one stands at the bottom";
  list.clear();
  EXPECT_TRUE(list.children().empty());

  ListUtils::List queue;
  ListUtils::pushright(queue, 2), ListUtils::pushleft(queue, 1), ListUtils::pushright(queue, 3);
  EXPECT_EQ(ListUtils::popleft(queue), Value(1));
  EXPECT_EQ(ListUtils::popright(queue), Value(3));
  // This takes the remaining 2, so the next pop meets an empty list and must throw.
  ListUtils::popleft(queue);
  EXPECT_THROW(ListUtils::popright(queue), std::out_of_range);
}

TEST_F(FacilitiesTest, OnlyTheTopOfAStackIsShown) {
  StackNode& stack = test.show().add(make<StackNode>());
  // A question mark stands for any number of children other than one, so a covered node left in
  // the scene fails the test.
  const auto shown = [&stack] { return stack.children().size() == 1 ? stack.children()[0]->name : "?"; };
  for (const char* name : {"a", "b", "c"}) stack.push(cell(name));
  EXPECT_EQ(shown(), "c");
  // Pushing a node that is already in the stack moves it to the top: a, b, c becomes b, c, a.
  // Hence its place, counted from 1, is 3.
  stack.push(*stack.table[0].node);
  EXPECT_EQ(shown(), "a");
  EXPECT_EQ(stack.contains(*stack.peek()), 3);
  stack.replace(cell("d"));
  EXPECT_EQ(shown(), "d");
  stack.pop();
  EXPECT_EQ(shown(), "c");
  stack.popAllExceptFirst();
  stack.push(cell("e"));
  stack.pop();
  EXPECT_EQ(shown(), "b") << "it was covered all the while";
  stack.popAll();
  EXPECT_EQ(stack.peek(), nullptr);
}

TEST_F(FacilitiesTest, ShakesEndWhereTheyBegan) {
  Node& node = test.show().add(cell("shaken"));
  node.setPosition({50, 60});
  horizontalShake(node, 10, 0.1f);
  test.seconds(0.1);
  // The shake has reached its full swing of 10 after 0.1 seconds, so x is 50 + 10.
  EXPECT_NEAR(node.position().x, 60, 0.5);
  test.seconds(0.3);
  // Both shakes run at once on one node, and each must restore its own property exactly.
  verticalShake(node, 10, 0.1f), scaleShake(node, 0.1f);
  test.seconds(0.1);
  EXPECT_NEAR(node.scaleX(), 1.1f, 0.01);
  test.seconds(0.3);
  EXPECT_EQ(node.position(), (Point{50, 60}));
  EXPECT_EQ(node.scaleX(), 1);
}

TEST_F(FacilitiesTest, ShotOfTheScreenIsKept) {
  // The process number in the name keeps test programs that run side by side out of each other's
  // folder.
  dru.writablePath = std::filesystem::temp_directory_path() / ("shots" + std::to_string(getpid()));
  std::filesystem::create_directory(dru.writablePath);
  test.show();
  Picture shot;
  ScreenShotUtil::takePoto("victory", true, [&shot](const Picture& picture) { shot = picture; });
  EXPECT_EQ(shot.size(), (Size{640, 360}));
  const auto former = shot.texture;
  ScreenShotUtil::takePoto("victory", true, [&shot](const Picture& picture) { shot = picture; });
  EXPECT_NE(shot.texture, former) << "the screen may have changed since";
  EXPECT_EQ(ScreenShotUtil::getPotoByName("victory").texture, shot.texture);
  ScreenShotUtil::removePoto("victory");
  EXPECT_FALSE(ScreenShotUtil::getPotoByName("victory"));
  std::filesystem::remove_all(dru.writablePath);
}

TEST_F(FacilitiesTest, NodesAreFoundByTheirNumber) {
  TestFolder folder;
  std::filesystem::create_directories(folder.path / "fair/ui");
  folder.write("fair/ui/Stand.xml", R"(<node><node tag="1"><node tag="2"/></node><node tag="2" name="own"/></node>)");
  const Own<Node> stand = create<BaseView>("fair/ui/Stand");
  const BaseView& view = viewOf<BaseView>(*stand);
  ASSERT_TRUE(findViewByTag(view, 2));
  // The nested node with tag 2 comes first in the file, but the direct child of the view wins.
  EXPECT_EQ(findViewByTag(view, 2)->name, "own");
  EXPECT_FALSE(findViewByTag(view, 3));
}

TEST_F(FacilitiesTest, PicturesAreGivenBackAtOnce) {
  TestFolder folder;
  folder.writePicture("idle.png", {}), folder.writePicture("shown.png", {});
  const auto isAtHand = [&](const char* name) { return test.stage.pictures->has(name); };
  test.stage.pictures->find("idle.png");
  const Picture shown = test.stage.pictures->find("shown.png");
  // With the files gone, a picture can be at hand only from memory.
  for (const char* file : {"idle.png", "shown.png"}) std::filesystem::remove(folder.path / file);
  CachePoolUtil::removeUnusedTextures();
  EXPECT_FALSE(isAtHand("idle.png"));
  EXPECT_TRUE(isAtHand("shown.png"));
  CachePoolUtil::removeAllTextures();
  // This one is dropped although a variable still holds it.
  EXPECT_FALSE(isAtHand("shown.png"));
}

TEST(Service, DecodesWhatAServerSays) {
  TestGame game;
  Fetcher fetcher(game.mailroom);
  dru.fetcher = &fetcher;
  ServerProcess server;
  Life life;
  std::string heard;
  const std::string url = "http://127.0.0.1:" + server.port + "/nowhere";
  // A 404 never reaches the callback of getString, while postJson passes the status on, so "404"
  // alone is heard.
  Service::getString(url, life, [&heard](const Value&) { heard += "got"; });
  Service::postJson(url, life, [&heard](const WebAnswer& answer) { heard += std::to_string(answer.status); });
  game.mailroom.deliver();
  EXPECT_EQ(heard, "404");
}

TEST(SDKUtils, AsksThePlatformAsOldModulesExpect) {
  TestGame game;
  StandInNativeSide ios(NativeSide::Platform::Ios, game.mailroom);
  dru.native = &ios;
  dru.isAudit = true;
  SDKUtils::showLoginView(SDK::LogIn, Life(), [](SDK::Outcome, const Value&) {});
  SDKUtils::openURL("https://fans.example");
  std::string asked;
  for (const auto& call : ios.calls()) asked += call.method + call.arguments.json() + " ";
  EXPECT_EQ(asked, R"(Loginnull SetIsHideBindingTip{"isHide":true} openURL"https://fans.example" )");

  dru.appStore = {.host = "apps.example", .id = "2", .earlyId = "1"};
  game.storage.write("version", "1.0");
  EXPECT_TRUE(SDKUtils::jumpByUrl(SDK::Download));
  // With version 1.0 stored, the link takes the id 2 and not the earlyId 1.
  EXPECT_EQ(ios.calls().back().arguments["url"].text(), "itms-apps://apps.example/app/id2");

  // The models are dropped before the platform changes, so that nothing made for the first one
  // serves the second.
  launchModels() = {};
  StandInNativeSide android(NativeSide::Platform::Android, game.mailroom);
  android.setAnswer("Channel", "overseahuawei");
  dru.native = &android;
  SDKUtils::showLoginView(SDK::LogIn, Life(), [](SDK::Outcome, const Value&) {});
  // On this channel the login method takes one int and returns nothing, which is what the JNI
  // signature says.
  EXPECT_EQ(android.calls().back().signature, "(I)V");
  launchModels() = {};
}

TEST_F(FacilitiesTest, DurationsAreSpeltOut) {
  using namespace DateFormatUtil;
  struct Case {
    int64_t seconds;
    DateForm form;
    const char *english, *chinese;
  };
  // 93784 seconds are 86400 + 2 * 3600 + 3 * 60 + 4, or 1 day 2:03:04. TimeOfDay leaves the day
  // out, WordsWithoutDays turns it into 24 more hours, and a negative duration counts as zero.
  for (const Case& c : {Case{93'784, TimeOfDay, "2:03:04", "2:03:04"},
                        {93'784, DaysAndTime, "1d 2:03:04", "1天 2:03:04"},
                        {86'399, Colons, "0:23:59:59", "0:23:59:59"},
                        {-5, Colons, "0:00:00:00", "0:00:00:00"},
                        {90'061, LettersToMinutes, "1d01h01min", "1d01h01min"},
                        {86'400, Letters, "1d00h00m00s", "1d00h00m00s"},
                        {93'784, Words, "1d 2h 03m 04s", "1天2小时03分钟04秒"},
                        {93'784, PaddedWords, "1d 02h 03m 04s", "1天02小时03分钟04秒"},
                        {93'784, WordsWithoutDays, "26h 03m 04s", "26时03分04秒"}}) {
    dru.language = "en";
    EXPECT_EQ(toDateString(c.seconds, c.form), c.english);
    dru.language = "cn";
    EXPECT_EQ(toDateString(c.seconds, c.form), c.chinese);
  }
}

}  // namespace
