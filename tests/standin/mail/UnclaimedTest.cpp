// What a commander has earned and not taken in time comes by mail, exactly once.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Occasions.h"
#include "standin/events/Event.h"
#include "standin/supply/Supply.h"

using namespace ModuleType;

namespace {
// Keeps two accounts of the same debt: owed is filled by the "unclaimed" record as features report
// it, and mailed() reads what has really arrived. Comparing them shows both lost and doubled
// awards.
struct Unclaimed : testing::Test {
  Game game;
  int64_t logins = 0;
  std::map<int64_t, Value> owed;  // what features list as unclaimed, by commander; a letter adds equal awards up

  Unclaimed() {
    // The callback holds the fixture's address, which is fine because game is a member and is gone
    // when the fixture is.
    game.onRecord("unclaimed", [this](Commander& he, Value& awards) {
      for (const Value& award : awards.items()) owed[he.id()].add(award);
    });
  }

  void pull(const std::string& lever) { ASSERT_TRUE(game.pull(lever)) << lever; }
  // Goes to the given hour of the next day, even if that hour is still ahead today. At 15:00,
  // passUntil(12) moves 9 + 12 = 21 hours; at noon it moves a full day.
  void passUntil(int64_t hour) { pull("pass " + std::to_string(kDay - secondOfDay(worldTime()) + hour * kHour)); }
  Commander& newcomer() {
    game.newcomers.level = 60;
    Commander& he = game.enlist();
    // The number rises with each newcomer, so the latest one is the target of the levers until
    // another is enlisted.
    he["login"] = ++logins;  // game.pull() acts on whoever logged in last
    game.call(he, "supply.show");
    return he;
  }
  static Value mailed(const Commander& he) {
    Value awards = Value::list();
    for (const auto& [id, mail] : he["mail"]["inbox"].fields())
      if (mail["title"] == "Unclaimed Rewards")
        for (const Value& award : mail["item"].items()) awards.add(award);
    return awards;
  }
  size_t awardsMailed(const Commander& he) {
    // Both sides are summed first, because three reports of 10 silver may arrive as one award of
    // 30.
    EXPECT_EQ(summed(mailed(he)), summed(owed[he.id()]));
    // Counts the reports before they are summed, so that one award more or less shows even if it
    // is of a kind already there.
    return owed[he.id()].size();
  }
};

// Two commanders earn the same and one of them takes it. Whatever else they are owed is equal, so
// the difference between their unclaimed awards must be just what the quick one took.
TEST_F(Unclaimed, ComesByMailUnlessHeTakesItInTime) {
  const auto claim = [&](Commander& he, const char* event, const Value& id = {}) {
    return game.call(he, "Activity.getaward", Value::record({{"activity_name", event}, {"id", id}}));
  };
  struct Case {
    const char* what;
    std::function<void(Commander&)> earn;
    std::function<Value(Commander&)> take;
    // How many daily visits it takes until the award can no longer be claimed and has been mailed.
    int64_t days = 1;
  };
  const Case cases[] = {
      {"a recharge event's row", [&](Commander&) { pull("offer total_pay"), pull("recharge 9.99"); },
       [&](Commander& he) { return claim(he, TOTAL_PAY, 5); }, 8},
      {"the gift for a single recharge", [&](Commander&) { pull("offer single_recharge"), pull("recharge 99.99"); },
       [&](Commander& he) { return claim(he, SINGLE_RECHARGE); }, 8},
      {"a row of the race through the campaign", [&](Commander&) { pull("campaign 60"); },
       [&](Commander& he) { return claim(he, HEROIC_RACING, 1); }, 29},
      {"a gift pack of the mobilisation", [&](Commander&) { pull("offer army_assault"), pull("supplied 10"); },
       [&](Commander& he) { return claim(he, ARNY_ASSAULT); }, 6},
      {"the arena's box", [&](Commander&) { pull("arena 5"); },
       [&](Commander& he) { return game.call(he, "arena.drawAward"); }},
      {"the invasion's chest",
       [&](Commander& he) {
         // Writes the victories straight into today's record, so the case doesn't depend on how
         // fights turn out.
         he["today"]["invasion"]["win_list"] = Value::list({1, 2, 3});
       },
       [&](Commander& he) { return game.call(he, "Invade.getAward"); }},
      {"the pot after a meal", [&](Commander& he) { game.call(he, "Pot.eat"); },
       [&](Commander& he) { return game.call(he, "Pot.getAward"); }},
      {"the month's extra award", [&](Commander&) { pull("signed 28"); },
       [&](Commander& he) { return game.call(he, "Sign.getExtra"); }, 31},
      {"a task of the day", [](Commander& he) { he.did(supply::kTookSupply, 5); },
       [&](Commander& he) {
         return game.call(he, "DailyTask.getReward", Value::record({{"category", 1}, {"task_id", 3}}));
       }},
      {"a month card's day", [&](Commander&) { pull("monthcard 1 1"); },
       [&](Commander& he) { return claim(he, MONTH_CARD, 1); }},
      {"the clan's dice",
       [&](Commander& he) {
         pull("clan 9 24");
         // A total of 54 for today lies beyond the score of 30 that is claimed below.
         he["dice"][std::to_string(today())] = 54;
       },
       [&](Commander& he) {
         return game.call(he, "Legion.dice_award", Value::record({{"score", 30}}));
       }},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    // Starting at noon leaves half a day for earning and taking before the day changes.
    passUntil(12);
    Commander& idle = newcomer();
    // Has to happen before the second newcomer exists: pull() acts on the latest login, and
    // afterwards the levers would reach him instead.
    c.earn(idle);
    Commander& quick = newcomer();
    quick["today"]["random tasks"] = idle["today"]["random tasks"];  // or he might earn more today
    c.earn(quick);
    const Value taken = c.take(quick);
    EXPECT_FALSE(isRefusal(taken)) << taken;
    // On the same day the award is still his to claim, so no letter may have come yet.
    EXPECT_EQ(awardsMailed(idle), 0u);
    // Other events end meanwhile, and pay both commanders alike.
    for (int64_t day = 0; day < c.days; ++day) {
      // Moves one day per pass, for the clock already stands at noon.
      passUntil(12);
      // Without a visit a day, the events of a commander's first weeks would wait for him.
      for (Commander* he : {&idle, &quick}) game.call(*he, "supply.show");
    }
    // If other events leave both of them 2 awards and the quick one took 1, the idle one must have
    // 3.
    EXPECT_EQ(awardsMailed(idle), awardsMailed(quick) + taken["award"].size());
    passUntil(12);
    // One more day changes nothing in the difference, so the award isn't mailed a second time.
    EXPECT_EQ(awardsMailed(idle), awardsMailed(quick) + taken["award"].size());
  }
}

TEST_F(Unclaimed, WaitsHoweverLongHeWasAway) {
  Commander& he = newcomer();
  game.call(he, "arena.getList");
  pull("offer total_pay"), pull("recharge 9.99");
  const std::string absence = "pass " + std::to_string(400 * kDay);
  pull(absence);
  // The whole absence passes in one step without a visit, and this login has to settle all that
  // fell due in it.
  he.did(Deed::kLoggedIn);
  int64_t letters = 0, prestige = 0;
  for (const auto& [id, mail] : he["mail"]["inbox"].fields()) {
    ++letters;
    // A letter holds equal awards as one entry; summing it again must leave it as it is.
    EXPECT_EQ(summed(mail["item"]), mail["item"]);
    for (const Value& award : mail["item"].items())
      if (award["type"] == int(AwardType::PRESTIGE)) prestige += award["num"].whole();
  }
  // More than a year of nightly prizes has to arrive in few letters instead of one a night.
  EXPECT_LT(letters, 40);
  // 400 nights at 500 or more make at least 200,000 prestige.
  EXPECT_GE(prestige, 400 * 500) << "each night's prize in the arena";
  ASSERT_GT(owed[he.id()].size(), 0u);
  const Value all = summed(mailed(he));
  for (const Value& one : summed(owed[he.id()]).items())
    EXPECT_TRUE(std::ranges::any_of(all.items(), [&](const Value& award) {
      // Asks for at least the reported number, not for the same one, since the letters may hold
      // more than the features listed.
      return award["type"] == one["type"] && award["id"] == one["id"] && award["num"].whole() >= one["num"].whole();
    })) << one;
  // The events of the commander's first weeks have waited for him.
  const Value info = game.call(he, "Activity.getInfo", Value::record({{"activity_name", OPEN_SERVER_GIFT_BAG}}));
  EXPECT_EQ(info["activity_info"]["extends_data"][0], int(RewardStatus::Claimable)) << info;
}
}  // namespace
