// What the city's screen shows, but without that screen: red dots, energy, doors with the levels at which they open,
// supplies, lists of events, messages, boss notices.
#include "app/features.h"
#include "city/Notices.h"
#include "core/ActivitiesCommand.h"
#include "core/DRUPlaySound.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/Sound.h"
#include "events/ActivityLists.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "reminder/RemindModel.h"
#include "rules/modules/Army.h"
#include "rules/modules/Clan.h"
#include "supply/SupplyModel.h"
#include "tests/TestStorage.h"
#include "tests/ui/TestScene.h"

using namespace events;
using namespace reddot;
using namespace reminder;
using namespace supply;

namespace {
// The fixture is itself the game's hint line: `dru.hint` points to it, so a test reads in `hints`
// what a player would have been told.
struct City : SceneTest, HintLine {
  TestStorage storage;
  std::vector<std::string> hints;

  City() {
    dru.storage = &storage;
    dru.hint = this;
    installFeatures({"player", "functions", "reddot"});
    startLogin("cid", "sign");
    setServerTime(1000);
  }
  // `dru` outlives each test but points to this fixture and its storage, so it is emptied before
  // they go. The login ends first, while both can still be reached.
  ~City() override {
    endLogin();
    dru = {};
  }
  void show(const std::string& text, float) override { hints.push_back(text); }
  // A test may log in again and again to change the level. The reply holds nothing but
  // `main.baseinfo.level`.
  static void logIn(int level) {
    passLogin(Value::record({{"main", Value::record({{"baseinfo", Value::record({{"level", level}})}})}}));
  }
};

// Registers its key on each entry to the stage rather than once in the constructor, so a button
// that was taken off and put back asks for its mark anew.
struct ButtonView : BaseView {
  explicit ButtonView(const char* key) : key(key) {}
  void onEnter() override { RedDotCommand::addSignal(key, node()); }
  const char* const key;
};
}  // namespace

TEST_F(City, EveryScreenKeepsItsMarks) {
  model<RedDotModel>().init(Value::record({{"legion", 1}}));
  Node& scene = *stage.scene();
  Node& button = scene.add(create<ButtonView>(RedDotType::M_LEGION));
  EXPECT_TRUE(button.child(RedDotType::M_LEGION));

  // Two buttons share one key here. Removing one must end its own registration and leave the
  // other's, or the count of 0 below would not reach the first button and its mark would stay.
  Node& inDialog = scene.add(create<ButtonView>(RedDotType::M_LEGION));
  inDialog.remove();
  model<RedDotModel>().correct("legion", 0);
  EXPECT_FALSE(button.child(RedDotType::M_LEGION)) << "the city's own button was forgotten with the dialog's";

  Own<Node> covered = button.take();  // another screen covers the button while the server sends news
  model<RedDotModel>().init(Value::record({{"legion", 1}}));
  // The count of 1 came while the button was off the stage, so its mark can appear only through
  // the entry that happens here. The reference `button` stays valid because `covered` owned the
  // node in between.
  scene.add(std::move(covered));
  EXPECT_TRUE(button.child(RedDotType::M_LEGION));
}

TEST_F(City, APollLeavesAloneWhatItDoesNotSpeakOf) {
  auto& dots = model<RedDotModel>();
  dots.init(Value::record({{"arena_rank", 7}, {"legion", 2}, {"mining", 1}}));
  Node& byHand = stage.scene()->add(create<ButtonView>(RedDotType::M_GARAGE));
  RedDotCommand::emitSignal(RedDotType::M_GARAGE, Mark::New);

  // This poll names nothing but mail. The count of mining falls from 1 to 0, while `arena_rank`
  // keeps 7, `legion` keeps 2, and a mark that was set by a signal instead of a count stays too.
  dots.init(Value::record({{"mail", 1}}));
  EXPECT_TRUE(byHand.child(RedDotType::M_GARAGE));
  EXPECT_EQ(dots.count("arena_rank"), 7);
  EXPECT_EQ(dots.count("legion"), 2);
  EXPECT_EQ(dots.count("mining"), 0);
}

TEST_F(City, EnergyGrowsAlsoWhenAFrameSkipsItsSecond) {
  passLogin(*Value::parse(R"({"main": {"resource": {"energy": 100, "energy_uptime": 770}}})"));
  // Counted from `energy_uptime` 770, these times are 239, 241 and 242 seconds later. The point of
  // energy falls due between the first two, and the clock never stands on 1010, so growth must go
  // by the time that has passed. The third step shows that the point isn't given twice.
  for (const auto& [time, energy] : {std::pair{1009, 100}, {1011, 101}, {1012, 101}}) {
    setServerTime(time);
    EventUtil::dispatch(Runtime::TIMER_UPDATE);
    EXPECT_EQ(int64_t(player::commander().energy), energy) << time;
  }
}

TEST_F(City, TheTapThatTurnsSoundOffIsTheLastOneHeard) {
  DRUPlaySound::playEffect(SoundType::COMMON_CLICK);
  // Turning the sound off silences what comes later, but the click that is already playing stays
  // in the list. Turning the effects off below empties the list at once.
  DRUPlaySound::setsoundOn(false);
  DRUPlaySound::playEffect(SoundType::BTN_CLOSE);
  EXPECT_EQ(stage.sound->effects(), std::vector<std::string>{SoundType::COMMON_CLICK});
  DRUPlaySound::setEffectsOn(false);
  EXPECT_TRUE(stage.sound->effects().empty());
}

TEST_F(City, DoorsTellFromWhichLevelTheyOpen) {
  struct Case {
    const char* door;
    int level;
    std::vector<std::string> answer;  // the hints that the player sees; none if the door opens
  };
  // The levels lie on both sides of a door's limit: technology refuses 14 and opens at 15, the
  // legion refuses 27 and opens at 28. The refusals are also put together differently: one text,
  // two with a space between them, or two without.
  for (const Case& c :
       {Case{ModuleType::TECHNOLOGY, 14, {text(70036_text)}}, Case{ModuleType::TECHNOLOGY, 15, {}},
        Case{ModuleType::RESOLVE, 25, {text(80009_text) + " " + text(48036_text, 26)}},
        Case{ModuleType::LEGION, 27, {text(70040_text) + text(70041_text, 28)}}, Case{ModuleType::LEGION, 28, {}}}) {
    logIn(c.level);
    hints.clear();
    MainCommand::viewRedirectByModuleType(c.door);
    EXPECT_EQ(hints, c.answer) << c.door << " at level " << c.level;
  }
}

TEST_F(City, SuppliesAreFreeUntilTheyCostMoreAndMore) {
  struct Case {
    int left, paidFor;
    const char* text;
  };
  // While supplies are left, the text shows them against the limit. After that it shows a price,
  // one more than the number already paid for, up to 25: 0 gives 1, 23 gives 24, and 100 gives 25
  // instead of 101.
  for (const Case& c : {Case{5, 0, "5/10"}, Case{0, 0, " x 1"}, Case{0, 23, " x 24"}, Case{0, 100, " x 25"}}) {
    model<SupplyModel>().update(
        Value::record({{"supply_num", c.left}, {"supply_uplimit", 10}, {"strong_supply", c.paidFor}}));
    EXPECT_EQ(model<SupplyModel>().getSupplyTxt(), c.text);
  }
  // The limit of 10 outlives a reply that leaves it out. A missing `supply_num`, however, counts
  // as 0 in the next update, and the price is back at 1 although 100 had been paid for before.
  model<SupplyModel>().update(Value::record({{"supply_num", 4}}));
  EXPECT_EQ(model<SupplyModel>().getSupplyTxt(), "4/10");
  model<SupplyModel>().update(Value::record());
  EXPECT_EQ(model<SupplyModel>().getSupplyTxt(), " x 1");
}

TEST_F(City, ListsOfEventsComeInTheServersOwnForms) {
  // A list may hold bare names, records whose keys are the names, or both, and it may also be one
  // record, as list 3 is. All these forms must give plain names in their order.
  const Value lists = *Value::parse(R"({"activity_list": {
      "1": ["arena", {"classicBattle": 1}, "expedition"], "2": ["quiz"], "3": {"first_pay": {}, "pay_rebate": {}}}})");
  auto& activities = model<ActivityLists>();
  activities.updateModes(lists);
  activities.updateEvents(lists);
  EXPECT_EQ(activities.names(ActivityLists::BattleRoom),
            (std::vector<std::string>{"arena", "classicBattle", "expedition"}));
  activities.closeActivity("first_pay");
  EXPECT_EQ(activities.names(ActivityLists::Icons), std::vector<std::string>{"pay_rebate"});
  EXPECT_TRUE(activities.offers("quiz") && activities.offers("pay_rebate") && !activities.offers("first_pay"));

  installFeatures({"award", "events"});
  const auto rise = [](const char* lists) {
    passReply(*Value::parse(fillIn(R"({"user_exp": {"upgrade_level": 1, "activity_list": %s}})", lists)), "any.method");
  };
  rise(R"({"2": []})");  // the reply lists no events, and says nothing of the icons (list 3)
  EXPECT_FALSE(activities.offers("quiz"));
  EXPECT_EQ(activities.names(ActivityLists::Icons), std::vector<std::string>{"pay_rebate"});
  // An empty list clears the icons, whereas the reply before, which had no list 3, left them as
  // they were.
  rise(R"({"2": [], "3": []})");
  EXPECT_TRUE(activities.names(ActivityLists::Icons).empty());
}

TEST_F(City, MessagesWaitWhereverAReplyTellsOfThem) {
  installFeatures({"reminder"});
  std::map<int64_t, bool> shown;  // for each kind of message, whether its latest event says that one waits
  Life module;
  // Runs while the event is being sent, so it also checks that the model already knows the new
  // state by then. An event that says nothing waits must bring no messages.
  EventUtil::add(EventUtil::MESSAGE_UPDATE, module, [&shown](const Value& news) {
    shown[news["mType"].whole()] = news["flag"].flag();
    EXPECT_EQ(news["messages"].size(), news["flag"].flag() ? model<RemindModel>().waiting().size() : 0);
  });
  struct Case {
    const char *method, *reply;
    std::vector<int> waiting;
  };
  // The cases build on each other. `remind_arena` is kind 2, `remind_rare` 3 and `remind_zbhd` 1.
  // The second reply changes nothing, so 2 still waits; the third replaces it with 1 and 3; the
  // empty one clears them all.
  for (const Case& c :
       {Case{"mail.action", R"({"redpoint": {"remind_arena": 1, "remind_rare": 0}})", {2}},
        Case{"mail.action", R"({"remind_rare": 1})", {2}},  // mail.action has its flags only in `redpoint`
        Case{"RedPoint.get", R"({"remind_rare": 1, "remind_zbhd": 1})", {1, 3}}, Case{"RedPoint.get", "{}", {}},
        Case{"RedPoint.get", R"({"redpoint": false, "remind_rare": 1})", {3}}}) {  // false counts as left out
    passReply(*Value::parse(c.reply), c.method);
    EXPECT_EQ(model<RemindModel>().waiting(), c.waiting) << c.method << ' ' << c.reply;
    // A kind that has stopped waiting must have been told so by an event of its own, or its old
    // `true` in `shown` would fail here.
    for (const auto& [type, isShown] : shown) EXPECT_EQ(isShown, std::ranges::count(c.waiting, type) > 0) << type;
  }
}

TEST_F(City, ABossWithScreensIsAnnouncedOnceForEachOfItsTimes) {
  ActivitiesCommand::dispatcher.canShow = [](std::string_view) { return true; };
  const auto announced = [&](int64_t time, bool isWanted) {
    setServerTime(time);
    // `main` is replaced on each call, so what has been announced must be remembered outside it.
    model<city::NoticeModel>().main = *Value::parse(fillIn(
        R"({"boss_is_guide": %d, "constant": {"boss": [{"start": 100, "end": 200}, {"start": 500, "end": 600}]}})",
        int(isWanted)));
    city::checkBossNotices();
    const bool isSeen = runningScene().dialogStack.size() > 0;
    // Without this, a dialog from one call would count as seen in the next.
    dismissAllDialogs();
    return isSeen;
  };
  // Both ends of a period belong to it: 100 and 600 announce, 99 and 601 don't. At 150 the first
  // period has had its notice. The unwanted check at 500 doesn't use up the second period, so 600
  // can still announce it.
  EXPECT_FALSE(announced(99, true));
  EXPECT_TRUE(announced(100, true));
  EXPECT_FALSE(announced(150, true));
  EXPECT_FALSE(announced(500, false));
  EXPECT_TRUE(announced(600, true)) << "it was still to come";
  EXPECT_FALSE(announced(601, true));
  ActivitiesCommand::dispatcher = {};
  EXPECT_FALSE(announced(100, true));
}
