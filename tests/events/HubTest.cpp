// The events hub: how events are listed, fetched, opened and claimed. "fair" and "drill" exist only here.
#include "app/features.h"
#include "core/ActivitiesCommand.h"
#include "core/CityGate.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/ServerClock.h"
#include "engine/Boxes.h"
#include "events/ActivityLists.h"
#include "events/Event.h"
#include "events/OperatingActivities.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "reddot/TorchDots.h"
#include "rules/modules/Front.h"
#include "rules/modules/Occasions.h"
#include "tests/core/TestGame.h"
#include "tests/ui/TestScene.h"
#include "ui/MainScene.h"
#include "ui/ScenesManager.h"

using namespace events;
using namespace reddot;

namespace {
// Brings up a login, the award and events features and a stand for the server's replies. A test
// queues a reply with answer(), lets the client ask, and calls game.mailroom.deliver() to hand the
// reply over. `screen` serves as the owner of callbacks that should be heard.
struct Hub : SceneTest {
  TestGame game;
  Life screen;

  Hub() {
    assets().addFolder(DRAWN_FOLDER "/en");
    startLogin("cid", "sign");
    installFeatures({"award", "events"});
  }
  // The empty scene comes first, so that the test's screens leave while the login still stands.
  // guideGate() is shared by all tests, so its hooks and targets are reset.
  ~Hub() override {
    change(make<Scene>());
    endLogin();
    guideGate() = {};
  }
  void answer(const std::string& method, const std::string& reply) {
    game.server.pull("answer " + method + " 200 " + reply);
  }
  // Feeds the same data to both updates, as they read different lists of it: "1" holds the modes,
  // "2" the events and "3" the icons.
  static void list(const std::string& lists) {
    const Value data = Value::record({{"activity_list", *Value::parse(lists)}});
    model<ActivityLists>().updateModes(data);
    model<ActivityLists>().updateEvents(data);
  }
  // Searches depth first from the running scene and returns the first match, or null, so a test
  // has to be sure of a node before it dereferences the result.
  Node* find(std::string_view name, Node* family = &runningScene()) {
    if (family->name == name) return family;
    for (const auto& child : family->children())
      if (Node* found = find(name, &*child)) return found;
    return nullptr;
  }
  void tapOn(Node& node) { tap(middleOf(node)); }
};

TEST_F(Hub, AnEventIsFetchedAndPreparedBeforeItOpens) {
  onEvent("fair", {.prepare = [](const Value& info) { tell("prepared " + info["day"].text()); },
                   .open = [] { tell("opens"); }});
  struct Case {
    const char *name, *reply, *story;
    size_t hints;
  };
  // Preparing comes before the caller leaves, and leaving before the event opens. If the reply is
  // an error or lacks the record, or nobody registered the event, the caller stays and one hint
  // appears. story() gives what was told since its last call, so the cases don't mix.
  for (const Case& c : {Case{"fair", R"({"activity_info": {"day": 2}})", "prepared 2 leaves opens", 0},
                        Case{"fair", R"({"error_code": 1, "error_msg": "Over."})", "", 1}, Case{"fair", "{}", "", 1},
                        Case{"stranger", R"({"activity_info": {}})", "", 1}}) {
    game.hints.clear();
    answer("Activity.getInfo", c.reply);
    ActivitiesCommand::showActivity(c.name, [] { tell("leaves"); });
    game.mailroom.deliver();
    EXPECT_EQ(story(), c.story) << c.reply;
    EXPECT_EQ(game.hints.size(), c.hints) << c.reply;
  }
  // The new list no longer names "fair", but the record fetched above must survive it.
  list(R"({"2": []})");
  EXPECT_EQ(model<OperatingActivitiesModel>().record("fair")["day"], 2)
      << "a level-up leaves open screens their records";
}

TEST_F(Hub, AModeWithoutARecordAsksForNone) {
  // This reply is queued but must stay unused: the mode opens before any mail is delivered, and no
  // record of it exists afterwards.
  answer("Activity.getInfo", R"({"activity_info": {}})");
  onEvent("drill", {.fetch = fetchNothing, .open = [] { tell("opens"); }});
  ActivitiesCommand::showActivity("drill");
  EXPECT_EQ(story(), "opens");
  game.mailroom.deliver();
  EXPECT_FALSE(model<OperatingActivitiesModel>().record("drill").exists());
}

TEST_F(Hub, TheCallerStaysUntilTheEventsPackageIsThere) {
  dru.product = "local";
  onEvent("fair", {.fetch = fetchNothing, .module = "quiz", .open = [] { tell("opens"); }});
  // The folder is added at the end of a pass, so the first pass runs without the package and the
  // second with it. Until then even the leaving callback must not run, or the player would be left
  // with no screen.
  for (const char* expected : {"", "leaves opens"}) {
    ActivitiesCommand::showActivity("fair", [] { tell("leaves"); });
    seconds(0.1);
    EXPECT_EQ(story(), expected);
    assets().addFolder(PROJECT_FOLDER "/packages");
  }
}

TEST_F(Hub, AClaimReachesItsEventWhicheverScreenHasLeft) {
  onEvent("fair", {.fetch = fetchNothing, .open = [] {}, .claimed = storeAnew});
  ActivitiesCommand::showActivity("fair", {}, [] { tell("and so does the opener"); });
  const auto claim = [&](const char* reply, const Life& owner) {
    answer("Activity.getaward", reply);
    OperatingActivitiesService::getCommonGiftAward("fair", {.id = 0, .op = 2, .isShowAward = false},
                                                   {owner, [](const Value&) { tell("heard"); }});
  };
  // The temporary Life ends with this statement, before the reply is delivered. So this claim adds
  // nothing to the story, yet its record and award reach the model.
  claim(R"({"activity_info": {"extends_data": [2]}, "award": [{"type": 3, "num": 50}]})", Life());
  game.mailroom.deliver();
  game.mailroom.deliver();  // the claim's reply makes the client ask which events have a red dot
  EXPECT_TRUE(game.server.pull(R"(asked Activity.getaward "activity_name":"fair","id":0,"op":2)"));
  // The owner of this claim lives, so both callbacks run, the claimer's first. Its empty reply
  // leaves the stored record and award as the first claim set them.
  claim("{}", screen);
  game.mailroom.deliver();
  EXPECT_EQ(story(), "heard and so does the opener");
  EXPECT_EQ(model<OperatingActivitiesModel>().getActivityDataByKey("fair"), Value::list({2}));
  EXPECT_EQ(model<OperatingActivitiesModel>().award[0]["num"], 50);
}

TEST_F(Hub, AllListsComeAtOnceToWhoeverNamesNone) {
  answer("Activity.getList",
         R"({"activity_list": {"2": ["fair"], "3": {"quiz": {"uptime": 1}, "heroic_racing": {"uptime": 1}}}})");
  OperatingActivitiesService::getList({screen, [](const Value&) { tell("heard"); }});
  game.mailroom.deliver();
  EXPECT_EQ(story(), "heard");
  EXPECT_EQ(model<ActivityLists>().names(ActivityLists::Events), std::vector<std::string>{"fair"});
  // At time 2 both icons are past their uptime of 1, but removeEndedRace() takes away the race
  // alone.
  setServerTime(2);
  model<ActivityLists>().removeEndedRace();
  EXPECT_EQ(model<ActivityLists>().names(ActivityLists::Icons), std::vector<std::string>{"quiz"})
      << "the server alone decides when other events end";

  // An uptime of false is no time at all and must not be read as 0, which would count as long
  // past.
  list(R"({"3": {"heroic_racing": {"uptime": false}}})");
  model<ActivityLists>().removeEndedRace();
  EXPECT_TRUE(model<ActivityLists>().offers(ModuleType::HEROIC_RACING)) << "the server hasn't told when the race ends";
}

TEST_F(Hub, SharingIsOnlyForSomeEditions) {
  for (const auto& [product, isOffered] : {std::pair{"release", false}, {"lumo", true}}) {
    dru.product = product;
    list(R"({"2": ["achieve_share"]})");
    EXPECT_EQ(model<ActivityLists>().offers(ModuleType::ACHIEVE_SHARE), isOffered) << product;
  }
}

TEST_F(Hub, TheGridDropsWhatHasNoIconAndGoesWhenAnEventOpens) {
  onEvent(ModuleType::QUIZ, {.fetch = fetchNothing, .open = [] { showDialog<Screen>("quiz"); }});
  // The two names without an icon stand side by side, so a removal that skips the entry after a
  // dropped one would be noticed.
  list(R"({"2": ["market", "odd", "odder", "quiz"]})");
  MainCommand::viewRedirectByModuleType(ModuleType::ACTIVITY_LIST);
  seconds(0.3);
  // Showing the grid removes them from the model's list too, not just from the screen.
  EXPECT_EQ(model<ActivityLists>().names(ActivityLists::Events), (std::vector<std::string>{"market", "quiz"}));
  ASSERT_TRUE(find("quiz"));
  tapOn(*find("quiz"));
  EXPECT_EQ(story(), "+quiz");
  EXPECT_FALSE(find("listBg"));
}

TEST_F(Hub, TheGuideFindsItsCardInViewAndATapThereOpensTheMode) {
  model<player::UserInfoModel>().userInfoEntity = std::make_shared<player::UserInfoEntity>(Value());
  onEvent(ModuleType::FIGHT_JAPAN, {.fetch = fetchNothing, .open = [] { tell("opens"); }});
  list(R"({"1": ["arena", "invade", "boss", "inspection", "soul_road", "expedition"]})");
  // The guide is switched on and told its mode before the room opens, because the room registers
  // the card as a target while it is built. The card is named "expedition", though the mode it
  // opens is FIGHT_JAPAN.
  dru.isTriggerGuide = true;
  guideGate().getTriggerGuideIcon = [] { return ModuleType::FIGHT_JAPAN; };
  MainCommand::viewRedirectByModuleType(ModuleType::BATTLE_ROOM);
  ASSERT_TRUE(guideGate().targets["expedition"]);
  frames(2);
  tapOn(*guideGate().targets["expedition"]);
  EXPECT_EQ(story(), "opens");

  onEvent("soul_road", {.fetch = fetchNothing, .open = [] { tell("follows his own way"); }});
  // The second "opens" is a new one: while the guide is on, a tap on another card still opens the
  // guided mode.
  tapOn(*find("soul_road"));
  EXPECT_EQ(story(), "opens") << "the ground takes all taps";
  dru.isTriggerGuide = false;
  // The flag is cleared first, so that whoever hears CHANGED finds the new value.
  EventUtil::dispatch(GuideGate::CHANGED);
  tapOn(*find("soul_road"));
  EXPECT_EQ(story(), "follows his own way");
}

TEST_F(Hub, TheFirstRechargeIsOfferedThoughHeHasOpenedTheEventsBefore) {
  model<player::UserInfoModel>().userInfoEntity = std::make_shared<player::UserInfoEntity>(Value());
  onEvent(ModuleType::FIRST_PAY, {.fetch = fetchNothing, .open = [] { tell("offered"); }});
  list(R"({"2": ["quiz"], "3": {"first_pay": {}}})");
  MainCommand::viewRedirectByModuleType(ModuleType::FINISH_GUIDE);
  // The hook supplies the main scene's content and is needed just while the scene is made. It is
  // shared, so it is cleared right after.
  ScenesManager::roots().mainController = [] { return create<Screen>("city"); };
  change(make<MainScene>());
  ScenesManager::roots().mainController = {};
  const auto comeHome = [] {
    for (const auto& [order, look] : cityGate().visits) look();
  };
  comeHome();
  // The second list lacks first_pay. Over both visits the offer must come exactly once.
  list(R"({"2": ["quiz"]})");
  comeHome();
  seconds(1.5);
  EXPECT_EQ(story(), "+city offered");
}

TEST_F(Hub, TheTorchOperationTellsItsDots) {
  auto& dots = model<TorchDots>();
  int done = 0;  // how many tabs of the first day the player has finished
  // Counts `done` anew at each call: with 0 finished, the day and all four tabs are lit; with 1,
  // the first tab goes out and the day stays lit, as 1 < 4.
  dots.reckon = [&done](int day) {
    return TorchDots::Day{day == 1 && done < 4, {done < 1, done < 2, done < 3, done < 4}};
  };
  // A dot is added as a child of the button, so lit() can tell it by whether the button has
  // children.
  const auto shown = [](const std::string& key) {
    Node& button = runningScene().add(make<Node>());
    RedDotCommand::addSignal(key, button);
    return Ref<>(button);
  };
  const Ref<> day = shown(RedDotType::TORCH_D(1)), tab = shown(RedDotType::TORCH_TAB(1));
  const auto lit = [&] {
    return (day->children().empty() ? "" : "day ") + std::string(tab->children().empty() ? "" : "tab");
  };
  // The result is optional and empty until a day has been reckoned, which is why it is
  // dereferenced further down and not here.
  EXPECT_FALSE(dots.isTorchHasDot());
  dots.updateTorchRedDot(1);
  EXPECT_EQ(lit(), "day tab");
  EXPECT_TRUE(*dots.isTorchHasDot());
  done = 1;
  dots.updateTorchRedDot(1);
  EXPECT_EQ(lit(), "day tab") << "not reckoned anew";
  // updateTorchRedDot() shows the day as it was last reckoned; updateTRedDotByDay() makes it
  // reckon again, so the finished tab goes out.
  dots.updateTRedDotByDay(1);
  dots.updateTorchRedDot(1);
  EXPECT_EQ(lit(), "day ");
}

TEST_F(Hub, ALevelUpAnnouncesOnlyModesThatHaveScreens) {
  const int64_t level = functions::getLevelOfOpenArena();
  // Arena opens at this very level, yet it is passed over until onEvent() below gives it a screen.
  EXPECT_NE(functions::findNextOpenData(level)["e_name"].text(), ModuleType::ARENA);
  onEvent(ModuleType::ARENA, {.open = [] {}});
  EXPECT_EQ(functions::findNextOpenData(level)["e_name"].text(), ModuleType::ARENA);

  // Souls, the advancement and alloys have no screens, so neither they nor what builds on them is announced.
  EXPECT_EQ(functions::findNextOpenData(46)["note"].text(), "Achievements");
}
}  // namespace
