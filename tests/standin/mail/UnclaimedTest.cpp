// Whatever he has earned and not taken when its time ends comes by mail, once.
#include <gtest/gtest.h>

#include <functional>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/events/Event.h"

using namespace ModuleType;

namespace {
struct Unclaimed : testing::Test {
  Game game;
  int64_t logins = 0;

  void pull(const std::string& lever) { ASSERT_TRUE(game.pull(lever)) << lever; }
  void passUntil(int64_t hour) { pull("pass " + std::to_string(kDay - secondOfDay(worldTime()) + hour * kHour)); }
  Commander& newcomer() {
    game.newcomers.level = 60;
    Commander& he = game.enlist();
    he["login"] = ++logins;  // levers are for the last one
    return he;
  }
  size_t awardsMailed(Commander& he) {
    const Value p = Value::record({{"sub_act", "getlist"}, {"cate_id", 1}, {"page", 1}});
    size_t count = 0;
    for (const Value& mail : game.call(he, "mail.action", p)["list"].items())
      if (mail["title"] == "Unclaimed Rewards") count += mail["item"].size();
    return count;
  }
};

TEST_F(Unclaimed, ComesByMailUnlessHeTakesItInTime) {
  const auto claim = [&](Commander& he, const char* event, const Value& id = {}) {
    return game.call(he, "Activity.getaward", Value::record({{"activity_name", event}, {"id", id}}));
  };
  struct Case {
    const char* what;
    std::function<void(Commander&)> earn;
    std::function<Value(Commander&)> take;
    int64_t days = 1;
  };
  const Case cases[] = {
      {"a recharge event's row", [&](Commander&) { pull("offer total_pay"), pull("recharge 9.99"); },
       [&](Commander& he) { return claim(he, TOTAL_PAY, 4.99); }, 8},
      {"the gift for a single recharge", [&](Commander&) { pull("offer single_recharge"), pull("recharge 99.99"); },
       [&](Commander& he) { return claim(he, SINGLE_RECHARGE); }, 8},
      {"a row of the race through the campaign", [&](Commander&) { pull("campaign 60"); },
       [&](Commander& he) { return claim(he, HEROIC_RACING, 1); }, 15},
      {"a gift pack of the mobilisation", [&](Commander&) { pull("offer army_assault"), pull("supplied 10"); },
       [&](Commander& he) { return claim(he, ARNY_ASSAULT); }, 6},
      {"the arena's box", [&](Commander&) { pull("arena 5"); },
       [&](Commander& he) { return game.call(he, "arena.drawAward"); }},
      {"the invasion's chest",
       [&](Commander& he) {
         he["today"]["invasion"]["win_list"] = Value::list({1, 2, 3});
       },
       [&](Commander& he) { return game.call(he, "Invade.getAward"); }},
      {"the pot after a meal", [&](Commander& he) { game.call(he, "Pot.eat"); },
       [&](Commander& he) { return game.call(he, "Pot.getAward"); }},
      {"the month's extra award", [&](Commander&) { pull("signed 28"); },
       [&](Commander& he) { return game.call(he, "Sign.getExtra"); }, 31},
      {"the clan's dice",
       [&](Commander& he) {
         pull("clan 9 24");
         he["dice"][std::to_string(today())] = 54;
       },
       [&](Commander& he) {
         return game.call(he, "Legion.dice_award", Value::record({{"score", 30}}));
       }},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    passUntil(12);
    Commander& idle = newcomer();
    c.earn(idle);
    Commander& quick = newcomer();
    c.earn(quick);
    const Value taken = c.take(quick);
    EXPECT_FALSE(isRefusal(taken)) << taken;
    EXPECT_EQ(awardsMailed(idle), 0u);
    // Other events end meanwhile, and pay both alike.
    for (int64_t day = 0; day < c.days; ++day) passUntil(12);
    EXPECT_EQ(awardsMailed(idle), awardsMailed(quick) + taken["award"].size());
    passUntil(12);
    EXPECT_EQ(awardsMailed(idle), awardsMailed(quick) + taken["award"].size());
  }
}
}  // namespace
