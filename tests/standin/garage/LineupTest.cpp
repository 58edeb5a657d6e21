// How the server answers formation.lineup, which puts tanks into a formation, whatever a client asks.
#include "standin/garage/Lineup.h"

#include <gtest/gtest.h>

#include "standin/tank/Tanks.h"

namespace {
using namespace LineupType;

// Tanks stand on the positions 1 to 3; 4 is open and empty, 5 and 6 are locked.
struct LineupTest : testing::Test {
  Game game;
  // The comma expression sets the level of newcomers before enlist() runs, so he starts at level
  // 6. The three members initialize in the order of declaration, each needing the one above it.
  Commander& commander = (game.newcomers.level = 6, game.enlist());
  const int64_t spare = tank::addTank(commander, 49);
  LineupTest() { commander["formation"]["p_4"] = kEmpty; }

  int64_t on(int position) const { return tank::formationOf(commander)[positionKey(position)].whole(); }
  Value lineup(int way, const Value& param1, const Value& param2, int type = kMainFormation) {
    return game.call(commander, "formation.lineup",
                     Value::record({{"type", type}, {"lineup_type", way}, {"param1", param1}, {"param2", param2}}));
  }
};

TEST_F(LineupTest, RefusesWhatCannotBe) {
  struct Case {
    const char* when;
    int way;
    Value param1, param2;
    int type = kMainFormation;
  };
  // The formation read here is compared after each case, so a refusal that had still moved a tank
  // would show. As nothing may change, the cases can share one commander.
  const Value before = tank::formationOf(commander);
  for (const Case& c : {
           Case{"put on a locked position", PUT, "p_5", spare},
           Case{"put on no position", PUT, "p_7", spare},
           Case{"a tank that he hasn't", PUT, "p_4", 987654},
           Case{"no tank at all", PUT, "p_1", 0},
           Case{"a tank that stands already", PUT, "p_4", on(1)},
           Case{"moved to a locked position", EXCHANGE, "p_1", "p_6"},
           Case{"moved from no position", EXCHANGE, "baseinfo", "p_1"},
           Case{"moved onto itself", EXCHANGE, "p_1", "p_1"},
           Case{"an unknown way", 3, "p_1", "p_2"},
           Case{"a formation that nobody keeps", PUT, "p_1", spare, 77},
       }) {
    EXPECT_TRUE(isRefusal(lineup(c.way, c.param1, c.param2, c.type))) << c.when;
    EXPECT_EQ(tank::formationOf(commander), before) << c.when;
  }
}

TEST_F(LineupTest, TellsBothTanksAsTheDeedHasLeftThem) {
  const int64_t replaced = on(2);
  // The handler runs while the PUT is being answered. It changes the new tank and leaves a piece
  // of news, and the reply has to carry both, so it must be put together after the deed's handlers
  // are through.
  game.onDeed(garage::kPutTank, [&](Commander& doer, const Deed& deed) {
    EXPECT_EQ(deed.details["replaced"], replaced);
    doer["tank"][deed.details["unique_id"].text()]["exp"] = 7;
    doer.news["equip"] = "moved";
  });
  const Value reply = lineup(PUT, "p_2", spare);
  EXPECT_EQ(reply["formation"]["p_2"], spare);
  EXPECT_EQ(reply["tank"][spare]["exp"], 7);
  // The tank that was pushed out of p_2 must be in the reply too, although it stands nowhere now.
  EXPECT_EQ(reply["tank"][replaced]["unique_id"], replaced);
  EXPECT_EQ(reply["equip"], "moved");
  EXPECT_EQ(reply["baseinfo"]["fight_power"], tank::fightPower(commander));
}

TEST_F(LineupTest, AModesFormationIsApartFromTheMainOne) {
  constexpr int parade = 77;
  // This fills the formation of type 77 when its record is asked for. Listing the spare tank as
  // dead is what makes the PUT of it fail below.
  game.onRecord(garage::formationOfType(parade), [&](Commander&, Value& kept) {
    kept["field"] = "parade";
    kept["dead"].add(spare);
  });
  game.onDeed(garage::kPutTank, [](Commander&, const Deed&) { ADD_FAILURE() << "gear would move"; });
  const Value main = tank::formationOf(commander);

  EXPECT_TRUE(isRefusal(lineup(PUT, "p_1", spare, parade)));
  // The tank on p_1 of the main formation may also stand here; within one formation a second place
  // is refused.
  EXPECT_EQ(lineup(PUT, "p_4", on(1), parade)["formation"]["p_4"], on(1));
  // As p_2 is empty here, the exchange is a plain move and leaves kEmpty on p_4.
  const Value moved = lineup(EXCHANGE, "p_4", "p_2", parade)["formation"];
  EXPECT_EQ(moved["p_2"], on(1));
  EXPECT_EQ(moved["p_4"], kEmpty);
  EXPECT_EQ(tank::formationOf(commander), main);
}
}  // namespace
