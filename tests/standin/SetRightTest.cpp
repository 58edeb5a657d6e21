// A clock that was wrong is set right. The world's time never goes back, whatever the player did under either clock.
#include <gtest/gtest.h>

#include <algorithm>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Game.h"
#include "standin/mail/Mail.h"

using namespace ModuleType;

namespace {
constexpr int64_t kNow = 1'700'049'600;      // noon of a Wednesday
constexpr int64_t kFirst = kNow + 8 * kDay;  // the first day of TOTAL_PAY, an event that counts what the player pays

struct SetRight : testing::Test {
  Game game;
  Commander& he = enlist();

  Commander& enlist() {
    setClock(kNow);
    game.newcomers.level = 60;
    Commander& newcomer = game.enlist("Anna");
    newcomer["login"] = 1;  // game.pull() acts on whoever logged in last
    return newcomer;
  }
  void pull(const std::string& lever) { ASSERT_TRUE(game.pull(lever)) << lever; }
  void setClock(int64_t time) { pull("clock " + std::to_string(time)); }
  Value call(const std::string& method, std::initializer_list<std::pair<std::string_view, Value>> p = {}) {
    const Value reply = game.call(he, method, Value::record(p));
    EXPECT_FALSE(isRefusal(reply)) << method << reply;
    return reply;
  }
  Value claim(const char* event, const Value& id) {
    return call("Activity.getaward", {{"activity_name", event}, {"id", id}});
  }
  Value info(const char* event) { return call("Activity.getInfo", {{"activity_name", event}})["activity_info"]; }
};

struct Fall {
  const char* how;
  // To what the machine's clock is set, and the day that the world then has, both in days from kNow.
  std::vector<std::pair<double, int>> steps;
};
struct Falls : SetRight, testing::WithParamInterface<Fall> {};
INSTANTIATE_TEST_SUITE_P(
    , Falls,
    testing::Values(
        Fall{"it was six weeks ahead", {{0, 0}, {42, 42}, {0, 42}, {1, 43}, {3, 45}, {30, 45}, {31, 46}, {50, 50}}},
        Fall{"it was two days ahead", {{0, 0}, {2, 2}, {0, 2}, {1, 3}, {2, 4}, {5, 5}}},
        Fall{"it was behind for a day", {{0, 0}, {-35, 0}, {-34, 1}, {1, 1}, {2, 2}}},
        Fall{"it fell twice", {{0, 0}, {-60, 0}, {-90, 0}, {0, 0}, {1, 1}}},
        Fall{"it was behind by days and hours", {{0, 0}, {-100.4, 1}, {0, 1}, {1, 1}, {2, 2}, {3, 3}}},
        Fall{"it is eight hours fast at each start",
             {{.33, 0}, {0, 1}, {1.33, 1}, {1, 2}, {2.33, 2}, {2, 3}, {3.33, 3}}},
        Fall{"it begins anew at each start",
             {{0, 0}, {-5000.4, 1}, {.1, 1}, {-5000.4, 2}, {.2, 2}, {-5000.4, 3}, {1, 3}, {-5000.4, 4}, {2, 4}}}));

TEST_P(Falls, NeverTurnTheWorldBack) {
  SCOPED_TRACE(GetParam().how);
  game.onMethod("what time is it", [](Commander&, const Value&) { return Value::record({{"time", worldTime()}}); });
  int64_t before = 0;
  for (const auto& [clock, world] : GetParam().steps) {
    const int64_t time = kNow + int64_t(clock * kDay) + before % 7 * kMinute;
    setWorldTime(time);  // and no lever, for that would bring the calendar up to date before the call
    const Value told = call("what time is it")["time"];
    EXPECT_EQ(told, worldTime());
    EXPECT_GE(worldTime(), before) << clock;
    EXPECT_EQ(today() - dayOf(kNow), world) << clock;
    EXPECT_NEAR(secondOfDay(worldTime()), secondOfDay(time), kHour) << "midnight stays where clocks show it";
    before = worldTime();
  }
}

TEST_F(SetRight, NoDayBeginsTwiceWhenTheClockIsAMinuteFast) {
  const int64_t midnight = midnightOf(dayOf(kNow) + 1);
  setClock(midnight + 10);
  call("Sign.sign");
  for (const int64_t time : {midnight - kMinute, midnight + kMinute}) {
    setClock(time);
    EXPECT_TRUE(isRefusal(game.call(he, "Sign.sign")));
  }
}

TEST_F(SetRight, WhatHeHasBoughtThereRunsOn) {
  setClock(kFirst + 42 * kDay);
  for (const char* lever : {"clan 9 1", "monthcard 1 30", "recharge 9.99"}) pull(lever);
  claim(TOTAL_PAY, 5);
  call("greatestRace.sign"), call("LegionFight.one_sign_up");
  const int64_t signedIn = call("Sign.sign")["sign_num"].whole();

  setClock(kFirst + kHour);
  EXPECT_EQ(info(MONTH_CARD)["1"]["count_down_day"], 30);
  EXPECT_EQ(info(TOTAL_PAY)["cash"], 10);
  EXPECT_EQ(info(TOTAL_PAY)["extends_data"], Value::list({5}));
  EXPECT_EQ(call("Sign.get")["sign_num"], signedIn);
  EXPECT_GT(call("greatestRace.get")["race"]["my_rank"].whole(), 0);
  EXPECT_EQ(game.call(he, "LegionFight.one_sign_up")["error_msg"], "You've already signed up.");
}

TEST_F(SetRight, ALoginInAnotherCenturyClosesNothing) {
  const auto openModes = [&] { return call("Activity.getList")["activity_list"]["1"].size(); };
  const size_t before = openModes();
  for (const int64_t time : {kNow + 200 * 365 * kDay, kNow}) {
    setClock(time);
    he.did(Deed::kLoggedIn);
    EXPECT_EQ(openModes(), before);
    call("arena.getList"), call("expedition.getList");
  }
}

TEST_F(SetRight, AClockThatWasBehindCostsNothing) {
  setClock(kFirst);
  mail::send(game, he, mail::Occasion::ArenaRank, 7, Value::list({awardOf(AwardType::DIAMOND, 0, 50)}));
  he.did(Deed::kLoggedIn);
  pull("recharge 9.99");
  claim(TOTAL_PAY, 5);
  for (const int days : {-60, -90, 0}) {
    setClock(kFirst + days * kDay + kHour);
    EXPECT_EQ(info(TOTAL_PAY)["cash"], 10);
    EXPECT_EQ(info(TOTAL_PAY)["extends_data"], Value::list({5}));
  }
  EXPECT_EQ(call("mail.action", {{"sub_act", "receiveOneMail"}, {"mail_id", 1}})["award"].size(), 1u);
}

TEST_F(SetRight, AClockThatWasYearsBehindTakesNothingThatHeHasPaidFor) {
  setClock(kFirst);
  pull("recharge 99.99");
  const Value row = info(TOTAL_PAY)["award"][4]["award"][0];  // a choice, of which he gets the first
  setClock(kFirst + 20 * 365 * kDay);
  Value mailed = Value::list();
  for (const auto& [id, mail] : he["mail"]["inbox"].fields())
    for (const Value& award : mail["item"].items()) mailed.add(award);
  EXPECT_EQ(std::ranges::count(mailed.items(), row), 1) << mailed;
}
}  // namespace
