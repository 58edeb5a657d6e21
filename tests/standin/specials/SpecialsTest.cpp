// What the special events owe a commander as the days go by.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/arena/Arena.h"
#include "standin/events/Event.h"
#include "standin/passenger/Passengers.h"
#include "standin/recharge/Ledger.h"

namespace {
using namespace ModuleType;

struct SpecialEvents : testing::Test {
  Game game;
  // enlist() uses game, which must therefore be declared before this member.
  Commander& commander = enlist();

  Commander& enlist() {
    game.newcomers.level = 50;
    return game.enlist();
  }
  // Starts the event for this commander now by writing to his record, so a test doesn't depend on
  // what the calendar happens to run.
  void offer(const char* name) { commander["offers"][name]["since"] = worldTime(); }
  Value info(const char* name) {
    return game.call(commander, "Activity.getInfo", Value::record({{"activity_name", name}}))["activity_info"];
  }
  // Takes the parameters by value because it adds the event's name to them. A successful claim
  // changes the commander, so asking twice can give two answers.
  bool claims(const char* name, Value p = Value::record()) {
    p["activity_name"] = name;
    return !isRefusal(game.call(commander, "Activity.getaward", p));
  }
  static Value row(const Value& id) { return Value::record({{"id", id}}); }
  size_t prizes() const {  // those that were mailed for places in rankings
    size_t count = 0;
    for (const auto& [id, mail] : commander["mail"]["inbox"].fields()) count += mail["title"] == "Event Ranking Reward";
    return count;
  }
};

TEST_F(SpecialEvents, ARechargeMovesEveryOneThatCountsRecharges) {
  // Pointers serve as keys here: the map is only filled once and walked through, not searched by
  // text.
  std::map<const char*, Value> before;
  for (const char* name :
       {RECHARGE_DOYEN, ALL_RECHARGE, NEWYEAR_SUPPLY, PAY_EVERYDAY, KELUBO_TREASURY, HEAD_TREASURE}) {
    offer(name);
    before[name] = info(name);
  }
  recharge::credit(commander, {.diamonds = 300});
  for (const auto& [name, record] : before) EXPECT_NE(info(name), record) << name;
}

TEST_F(SpecialEvents, TheTreasuryPaysATierOnTenDays) {
  offer(KELUBO_TREASURY);
  // The recharge comes before the balance is noted, so that only the treasury's prizes count
  // below.
  recharge::credit(commander, {.diamonds = 1200});
  EXPECT_FALSE(claims(KELUBO_TREASURY, row(4)));
  const int64_t before = commander.balance(AwardType::DIAMOND);
  // The clock moves after each claim, so every round is a day of its own. Ten claims succeed and
  // the eleventh is refused, which makes 10 * 180 = 1800 diamonds.
  for (int day = 1; day <= 11; ++day, moveWorldTime(kDay)) EXPECT_EQ(claims(KELUBO_TREASURY, row(1)), day <= 10) << day;
  EXPECT_EQ(commander.balance(AwardType::DIAMOND), before + 1800);
}

TEST_F(SpecialEvents, AFeatPaysOnceForAllTime) {
  // Sharing is accepted again 16 days later, but the reward isn't: the second claim fails however
  // much time has passed.
  for (const bool isFirst : {true, false}) {
    EXPECT_FALSE(isRefusal(game.call(commander, "activity.achieveshare", row(1))));
    EXPECT_EQ(claims(ACHIEVE_SHARE, row(1)), isFirst);
    moveWorldTime(16 * kDay);
  }
}

TEST_F(SpecialEvents, AHighPlaceInTheArenaIsAFeat) {
  const auto mayShare = [&] { return !isRefusal(game.call(commander, "activity.achieveshare", row(4))); };
  EXPECT_FALSE(mayShare());
  arena::Ladder ladder = arena::ladderOf(game);
  // Place 301 is just too low and 300 just high enough. The ladder works on the game's own state,
  // so the requests see each swap at once.
  ladder.swap(ladder.join(commander.id()), 301);
  EXPECT_FALSE(mayShare());
  ladder.swap(301, 300);
  EXPECT_TRUE(mayShare());
}

TEST_F(SpecialEvents, RecruitsCountForTheEliteSteps) {
  offer(OUTSTANDING);
  // Five recruits reach the first step and fall short of the second.
  commander.did(passenger::kRecruited, 5);
  EXPECT_TRUE(claims(OUTSTANDING, row(1)));
  EXPECT_FALSE(claims(OUTSTANDING, row(2)));
}

TEST_F(SpecialEvents, RankPrizesAreGivenOnceWhenTheRankingHasClosed) {
  commander.receive(AwardType::DIAMOND, 0, 1000);
  commander.receive(AwardType::STORAGE, 52, 1);
  for (const char* name : {PUB, EARTH_SOUL, SEARCH_TREASURE, WAR_AID}) offer(name);
  for (const char* name : {PUB, PUB, EARTH_SOUL, SEARCH_TREASURE}) ASSERT_TRUE(claims(name)) << name;
  ASSERT_TRUE(claims(WAR_AID, Value::record({{"type", 1}, {"id", 1}, {"box", 1}})));
  // Both claims are really made, so the order of the calls below matters: refused while the
  // ranking runs, paid after three days, then refused as already paid.
  const auto expectClaims = [&](bool arePaid) {
    EXPECT_EQ(claims(SEARCH_TREASURE, row("rank")), arePaid);
    EXPECT_EQ(claims(WAR_AID, Value::record({{"type", 3}, {"id", 1}})), arePaid);
  };
  expectClaims(false);
  moveWorldTime(3 * kDay);
  expectClaims(true);
  expectClaims(false);
  EXPECT_EQ(prizes(), 0);
  moveWorldTime(kDay);
  // The tavern and the earth soul send their prizes by mail, a day later than the others can be
  // claimed. Any event serves for this request; it needn't be one of those two.
  info(ACHIEVE_SHARE);
  EXPECT_EQ(prizes(), 2) << "the tavern's and the earth soul's";
}

// No offer is written here. The clock is moved day by day until the calendar itself runs the event
// for this commander, and the loop relies on such a day coming.
TEST_F(SpecialEvents, RankPrizesAreMailedForRunsOfTheCalendar) {
  while (!events::runOf(game, commander, PUB)) moveWorldTime(kDay);
  ASSERT_TRUE(claims(PUB));
  moveWorldTime(4 * kDay);
  info(ACHIEVE_SHARE);
  EXPECT_EQ(prizes(), 1);
}
}  // namespace
