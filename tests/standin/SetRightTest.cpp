// A clock that was wrong is set right: nothing stays behind in that other time, whatever he did there.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/events/Event.h"
#include "standin/mail/Mail.h"

using namespace ModuleType;

namespace {
constexpr int64_t kNow = 1'700'049'600;  // noon of a Wednesday
constexpr int64_t kAhead = 42 * kDay;

struct SetRight : testing::Test {
  Game game;
  Commander& he = enlist();

  Commander& enlist() {
    setClock(kNow);
    game.newcomers.level = 60;
    Commander& newcomer = game.enlist("Anna");
    newcomer["login"] = 1;  // levers are for him
    return newcomer;
  }
  void pull(const std::string& lever) { ASSERT_TRUE(game.pull(lever)) << lever; }
  void setClock(int64_t time) { pull("clock " + std::to_string(time)); }
  Value call(const std::string& method, std::initializer_list<std::pair<std::string_view, Value>> p = {}) {
    const Value reply = game.call(he, method, Value::record(p));
    EXPECT_FALSE(isRefusal(reply)) << method << reply;
    return reply;
  }
  Value claim(const char* event, const Value& id = {}) {
    return call("Activity.getaward", {{"activity_name", event}, {"id", id}});
  }
  Value info(const char* event) { return call("Activity.getInfo", {{"activity_name", event}})["activity_info"]; }
};

// Where the world keeps a moment of that future, or one of its days.
void findAhead(const Value& thing, const std::string& path, std::vector<std::string>& found) {
  const int64_t number = thing.whole(), moment = kNow + kAhead - kHour, day = dayOf(kNow + kAhead);
  if ((number > moment && number < moment + 60 * kDay) || (number >= day && number <= day + 30))
    found.push_back(path + " " + thing.text());
  for (const Value& item : thing.items())
    if (item.isRecord()) findAhead(item, path, found);
  for (const auto& [name, field] : thing.fields()) {
    findAhead(name, path, found);
    findAhead(field, path + "/" + name, found);
  }
}

// He tries whatever can be called, so it comes upon new features by itself. One whose days stay behind keeps them under
// a name that the calendar doesn't take for a day's.
TEST_F(SetRight, NoFeatureLeavesAnythingInThatFuture) {
  game.enlist("Boris");
  for (const char* lever : {"vip 12", "campaign 200", "armoury 9"}) pull(lever);
  setClock(kNow + kAhead);
  for (const char* lever : {"monthcard 1 30", "recharge 9.99"}) pull(lever);
  const Value events = game.record("events", he);
  for (const auto& [event, list] : events.fields()) pull("offer " + event);
  size_t done = 0;
  const auto attempt = [&](const std::string& method, const Value& p) {
    for (const int currency : {AwardType::DIAMOND, AwardType::SILVER}) he.receive(currency, 0, 1'000'000);
    pull("clan 9 1");
    done += !isRefusal(game.call(he, method, p));
  };
  for (const int number : {0, 1, 2, 3, 10002}) {
    Value p =
        Value::record({{"name", "Boris"}, {"receiver_name", "Boris"}, {"content", "Hello"}, {"sub_act", "sendMail"}});
    for (const char* name : {"id", "type", "uid", "unique_id", "checkpoint_id", "times", "num", "tank_id", "kid",
                             "index", "props_id", "goodid", "packs", "score", "category", "task_id"})
      p[name] = number;
    for (const char* name : {"pos", "position"}) p[name] = "p_" + std::to_string(number);
    for (const std::string& method : game.methods())
      if (method != "Legion.dismiss") attempt(method, p);  // others need the clan
    for (const auto& [event, list] : events.fields()) {
      p["activity_name"] = event;
      for (const char* method : {"Activity.getInfo", "Activity.getaward"}) attempt(method, p);
    }
  }
  EXPECT_GT(done, 2 * game.methods().size());
  std::vector<std::string> found;
  findAhead(*Value::parse(game.world.json()), "", found);
  EXPECT_GT(found.size(), 100u);

  setClock(kNow);
  // Where it keeps what was, in case the clock is behind now.
  game.world.shared["calendar"].remove("set back");
  for (auto& [id, commander] : game.world.commanders) commander.remove("former runs");
  found.clear();
  findAhead(*Value::parse(game.world.json()), "", found);
  EXPECT_EQ(found, std::vector<std::string>());
}

TEST_F(SetRight, HeHasWhatTheDayBringsAndKeepsWhatHePaidFor) {
  for (const char* lever : {"vip 3", "signed 8", "clan 9 1"}) pull(lever);
  const auto takeDaysGifts = [&] {
    call("recharge.drawDailyAward", {{"vip_level", 3}});
    call("Sign.sign");
    claim(HEADQUATER_SUPPORT);
    claim(MONTH_CARD, 1);
    call("recruit.reinforce", {{"type", 0}});
  };
  mail::send(game, he, mail::Occasion::ArenaRank, 7, Value::list({awardOf(AwardType::DIAMOND, 0, 50)}));
  he.did(Deed::kLoggedIn);
  call("supply.show");
  setClock(kNow + kAhead);
  pull("monthcard 1 30");
  takeDaysGifts();
  call("greatestRace.sign"), call("LegionFight.one_sign_up");

  setClock(kNow);
  EXPECT_EQ(info(MONTH_CARD)["1"]["count_down_day"], 29);
  EXPECT_EQ(call("Sign.get")["sign_num"], 8);
  EXPECT_GT(call("greatestRace.get")["race"]["my_rank"].whole(), 0);
  EXPECT_EQ(game.call(he, "LegionFight.one_sign_up")["error_msg"], "You've already signed up.");
  takeDaysGifts();
  EXPECT_EQ(info(MONTH_CARD)["1"]["count_down_day"], 28);
  const Value mails = call("mail.action", {{"sub_act", "getlist"}})["list"];
  for (const Value& mail : mails.items()) EXPECT_GE(mail["send_time"].whole(), kNow) << "he wasn't there yet: " << mail;
  EXPECT_EQ(call("mail.action", {{"sub_act", "receiveOneMail"}, {"mail_id", 1}})["award"].size(), 1u);
}

// Set right on the first or the last day of an event that counts what he pays.
TEST_F(SetRight, WhatHePaidThereCountsNowAndEachRowIsHisOnce) {
  int64_t round = kNow + 8 * kDay, login = 1;
  for (const int64_t ahead : {5 * kHour, kAhead, 120 * kDay})
    for (const int64_t day : {0, 6}) {
      SCOPED_TRACE(testing::Message() << ahead / kHour << " hours ahead on day " << day);
      setClock(round + day * kDay);
      Commander& payer = game.enlist();
      payer["login"] = ++login;
      const auto claims = [&](double row) {
        return !isRefusal(
            game.call(payer, "Activity.getaward", Value::record({{"activity_name", TOTAL_PAY}, {"id", row}})));
      };
      pull("recharge 4.99");
      EXPECT_TRUE(claims(4.99));
      setClock(round + day * kDay + ahead);
      pull("recharge 14.99");
      const bool wasThere = claims(14.99);

      setClock(round + day * kDay + kMinute);
      EXPECT_FALSE(claims(4.99));
      EXPECT_EQ(claims(14.99), !wasThere);
      round += 14 * kDay;
    }
}

TEST_F(SetRight, HisFirstWeeksGoOn) {
  he.did(Deed::kLoggedIn);
  for (const auto& [day, time] : {std::pair(1, kNow), {2, kNow + kAhead}, {3, kNow + kHour}, {4, kNow + kDay}}) {
    setClock(time);
    claim(OPEN_SERVER_GIFT_BAG, day);
    EXPECT_TRUE(isRefusal(
        game.call(he, "Activity.getaward", Value::record({{"activity_name", OPEN_SERVER_GIFT_BAG}, {"id", day + 1}}))));
  }
}

TEST_F(SetRight, AClockThatWasBehindCostsNothing) {
  mail::send(game, he, mail::Occasion::ArenaRank, 7, Value::list({awardOf(AwardType::DIAMOND, 0, 50)}));
  he.did(Deed::kLoggedIn);
  for (const char* lever : {"offer total_pay", "recharge 9.99", "monthcard 1 30"}) pull(lever);
  claim(OPEN_SERVER_GIFT_BAG, 1);
  claim(PAY_REBATE, 4.99);
  setClock(kNow - 35 * kDay);
  const Value again = Value::record({{"activity_name", PAY_REBATE}, {"id", 4.99}});
  EXPECT_TRUE(isRefusal(game.call(he, "Activity.getaward", again)));
  for (int day = 0; day < 2; ++day) call("supply.show"), pull("pass 86400");
  pull("recharge 5");

  setClock(kNow + kHour);
  EXPECT_EQ(call("mail.action", {{"sub_act", "setStatus"}, {"mail_id", 1}})["status"], 1);
  claim(TOTAL_PAY, 14.99);
  EXPECT_EQ(info(MONTH_CARD)["1"]["count_down_day"], 27) << "three days have ended and brought theirs by mail";
  claim(OPEN_SERVER_GIFT_BAG, 3);
  EXPECT_TRUE(isRefusal(
      game.call(he, "Activity.getaward", Value::record({{"activity_name", OPEN_SERVER_GIFT_BAG}, {"id", 4}}))));
}

// It falls back into days on which nobody played.
TEST_F(SetRight, AClockThatWasBehindAfterALongAbsenceCostsNothing) {
  call("supply.show");
  const int64_t back = kNow + 50 * kDay;  // on the first day of an event that counts what he pays
  setClock(back);
  he.did(Deed::kLoggedIn);
  mail::send(game, he, mail::Occasion::ArenaRank, 7, Value::list({awardOf(AwardType::DIAMOND, 0, 50)}));
  const Value letter = he["mail"]["last_id"];
  he.did(Deed::kLoggedIn);
  pull("recharge 9.99");
  claim(TOTAL_PAY, 4.99);
  setClock(back - 35 * kDay);
  he.did(Deed::kLoggedIn);
  call("supply.show");

  setClock(back + kHour);
  EXPECT_EQ(call("mail.action", {{"sub_act", "receiveOneMail"}, {"mail_id", letter}})["award"].size(), 1u);
  EXPECT_EQ(info(TOTAL_PAY)["cash"], 9.99);
  EXPECT_EQ(info(TOTAL_PAY)["extends_data"], Value::list({4.99}));
}

// The days where the clock stands, one after the other, counted from the one on which he pays.
struct Falls : SetRight, testing::WithParamInterface<std::vector<int>> {};
INSTANTIATE_TEST_SUITE_P(, Falls,
                         testing::Values(std::vector{0, -60, -90},        // twice, and right again
                                         std::vector{100, 0, -68},        // ahead, right, and behind
                                         std::vector{40, -60, 0, -50}));  // long after it had been ahead

TEST_P(Falls, CostNothing) {
  const int64_t first = kNow + 8 * kDay;  // day of an event that counts what he pays
  for (const int day : GetParam()) {
    setClock(first + day * kDay);
    call("supply.show");
    if (day == 0) pull("recharge 9.99"), claim(TOTAL_PAY, 4.99);
  }
  setClock(first + kHour);
  EXPECT_EQ(info(TOTAL_PAY)["cash"], 9.99);
  EXPECT_EQ(info(TOTAL_PAY)["extends_data"], Value::list({4.99}));
}

TEST_F(SetRight, WhatANewcomerPaidAheadCountsNow) {
  const int64_t first = kNow + 8 * kDay;  // day of an event that counts what he pays
  Game ahead;
  ASSERT_TRUE(ahead.pull("clock " + std::to_string(first + kAhead)));
  Commander& newcomer = ahead.enlist();
  newcomer["login"] = 1;
  for (const std::string& lever : {std::string("recharge 4.99"), "clock " + std::to_string(first)})
    ASSERT_TRUE(ahead.pull(lever));
  const Value row = Value::record({{"activity_name", TOTAL_PAY}, {"id", 4.99}});
  EXPECT_FALSE(isRefusal(ahead.call(newcomer, "Activity.getaward", row)));
}

TEST_F(SetRight, OfSeveralRunsAheadOnlyTheLatestCountsNow) {
  const int64_t first = kNow + 8 * kDay;
  for (const int64_t days : {84, 98, 112}) {
    setClock(first + days * kDay);
    pull("recharge 4.99");
    for (const char* event : {TOTAL_PAY, PAY_REBATE}) claim(event, 4.99);
  }
  setClock(first + kDay);
  for (const char* event : {TOTAL_PAY, PAY_REBATE}) {
    EXPECT_EQ(info(event)["cash"], 4.99) << event;
    EXPECT_EQ(info(event)["extends_data"], Value::list({4.99})) << event;
  }
  while (worldTime() < first + 112 * kDay) call("supply.show"), pull("pass " + std::to_string(kDay));
  pull("recharge 4.99");
  for (const char* event : {TOTAL_PAY, PAY_REBATE}) claim(event, 4.99);  // now that time has really come
}
}  // namespace
