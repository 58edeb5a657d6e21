// The hub, which lists the server's events and answers for them, with events that only this test has.
#include <gtest/gtest.h>

#include <algorithm>

#include "standin/events/Event.h"

using namespace events;

namespace {
// Registers events made up for each test and asks the hub about them as a client would, with the
// clock set to a chosen day.
struct Hub : testing::Test {
  Game game;
  Commander& commander = game.enlist();

  Hub() {
    goTo(20'000);            // events that come every ten days count from this day
    commander["login"] = 1;  // game.pull() acts on whoever logged in last
  }
  // Goes to noon of that day in the game's time zone, well away from midnight. A helper of its
  // own, because gtest's ASSERT macros cannot stand in a constructor.
  void goTo(int64_t day) {
    ASSERT_TRUE(game.pull("clock " + std::to_string(day * kDay + 12 * kHour - zoneShift(day * kDay))));
  }
  void pull(const std::string& lever) {
    const auto pulled = game.pull(lever);
    ASSERT_TRUE(pulled) << pulled.words;
  }
  Value list(int type) { return game.call(commander, "Activity.getList", Value::record({{"type", type}})); }
  // A list comes either as a record keyed by event name or as plain names, so both forms are
  // tried.
  bool lists(int type, const char* name) {
    const Value names = list(type)["activity_list"];
    return names[name].exists() || std::ranges::count(names.items(), Value(name)) > 0;
  }
  Value ask(const char* method, const char* name) {
    return game.call(commander, method, Value::record({{"activity_name", name}}));
  }
};

TEST_F(Hub, ASeasonGoesRoundAndEachRunBeginsAnew) {
  // Counted from day 20,000 the fair runs on days 1 to 3 and again from day 11.
  onEvent(
      game, "fair",
      {.season = {.days = 3, .every = 10, .shift = 1},
       .mark = [](Commander& visitor, const events::Run&) { return redIf(!visitor["events"]["fair"]["drawn"].flag()); },
       .claim =
           [](Commander& visitor, const events::Run&, const Value&) {
             // Nothing here ever resets the flag. It is gone on day 11 because the hub clears the
             // event's fields for a new run.
             visitor["events"]["fair"]["drawn"] = true;
             return Value::record();
           }});
  struct Case {
    int64_t day;
    bool isOn, waits;
  };
  for (const Case& c : {Case{0, false, false}, Case{1, true, true}, Case{3, true, false}, Case{4, false, false},
                        Case{11, true, true}}) {
    SCOPED_TRACE(c.day);
    goTo(20'000 + c.day);
    EXPECT_EQ(lists(2, "fair"), c.isOn);
    EXPECT_EQ(game.call(commander, "Activity.getList")["activity_list"]["2"], list(2)["activity_list"]);
    EXPECT_EQ(list(2)["activity_list_status"]["fair"].text(), c.waits ? "red" : "");
    EXPECT_EQ(isRefusal(ask("Activity.getInfo", "fair")), !c.isOn);
    // On day 1 this claim uses up the award, which is why day 3 no longer shows red.
    EXPECT_EQ(isRefusal(ask("Activity.getaward", "fair")), !c.isOn);
  }
  EXPECT_THROW(onEvent(game, "fair", {}), std::logic_error);
}

TEST_F(Hub, WhatHasNoScreensOrIsOutOfSeasonIsListedByALever) {
  onEvent(game, "bare", {.hasScreens = false});
  // Its own season begins on day 5, so today only a lever can list it.
  onEvent(game, "late", {.list = List::Icons, .season = {.days = 2, .every = 10, .shift = 5}});
  EXPECT_FALSE(lists(2, "bare") || lists(3, "late"));
  // An offer lasts two days for "late", and "stranger" is listed without being registered at all.
  // It can be shown but has nothing to claim.
  for (const char* lever : {"offer bare", "offer late", "offer stranger 1"}) pull(lever);
  EXPECT_TRUE(lists(2, "bare") && lists(1, "stranger"));
  EXPECT_EQ(list(3)["activity_list"]["late"]["uptime"], worldTime() + 2 * kDay);
  EXPECT_TRUE(ask("Activity.getInfo", "stranger")["activity_info"].exists());
  EXPECT_TRUE(isRefusal(ask("Activity.getaward", "stranger")));
  pull("withdraw bare");
  // Day 3 is past the two days of the offer and still before the season.
  goTo(20'003);
  EXPECT_FALSE(lists(2, "bare") || lists(3, "late"));
}

TEST_F(Hub, ALevelUpBringsTheListsAnew) {
  onEvent(game, "veterans", {.isListed = [](Commander& visitor, const events::Run&) { return visitor.level() > 1; }});
  EXPECT_FALSE(lists(2, "veterans"));
  commander.learn(1000);
  // Any next reply carries the new lists, whichever list was asked for.
  const Value lists = list(1)["user_exp"]["activity_list"];
  EXPECT_EQ(std::ranges::count(lists["2"].items(), Value("veterans")), 1);
}
}  // namespace
