// How strong the server takes tanks to be, and their commanders with them.
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/equip/Gear.h"
#include "standin/tank/Tanks.h"

using namespace tank;

namespace {
// Reads the stored figure without computing it, so the tests notice when a change has failed to
// update it.
int64_t toldPower(const Commander& commander) { return commander["baseinfo"]["fight_power"].whole(); }
}  // namespace

TEST(TanksTest, FightPowerFollowsEveryChange) {
  Game game;
  onBonus([](const Commander& owner, const Value&) { return TankBonus{.attack = owner["drills"].number()}; });
  // The method returns an empty record. The fight power found in its reply has thus been renewed
  // and added by the game after the method ran.
  game.onMethod("drill", [](Commander& commander, const Value&) {
    commander["drills"] = commander["drills"].whole() + 100;
    return Value::record();
  });
  Commander& commander = game.enlist();
  const int64_t atFirst = toldPower(commander);
  EXPECT_GT(atFirst, 0);
  const Value plain = tankRecord(game, commander, tankAt(commander, 1));

  const Value reply = game.call(commander, "drill");
  EXPECT_GT(reply["baseinfo"]["fight_power"].whole(), atFirst + 2 * 200);
  // The record for the owner leaves the bonus out, or his client would count it twice. What is
  // shown through shownTank has it included.
  EXPECT_EQ(tankRecord(game, commander, tankAt(commander, 1)), plain) << "his own client adds the bonus";
  EXPECT_GT(shownTank(game, commander, tankAt(commander, 1))["attack"].whole(), plain["attack"].whole() + 100);

  const int64_t drilled = toldPower(commander);
  commander["login"] = 1;
  // An unknown kind and a position that can't be changed are both refused, and a refusal must
  // leave the power alone.
  EXPECT_FALSE(game.pull("tank 1 tank_id 999"));
  EXPECT_FALSE(game.pull("tank 6 level 9"));
  EXPECT_EQ(toldPower(commander), drilled);
  EXPECT_TRUE(game.pull("tank 1 level 9"));
  EXPECT_GT(toldPower(commander), drilled);
}

TEST(TanksTest, TheComputersCommandersAreRatedLikeNewcomers) {
  Game game;
  // Builds the commander for an id that the computer holds. The level is written first, so that
  // garage and gear are furnished for a commander who already has it.
  game.computerHeld = [&game](int64_t level) {
    Commander held(game);
    held["baseinfo"]["level"] = level;
    furnishGarage(held);
    equip::furnishGear(held);
    return held;
  };
  int64_t below = 0;
  // Runs until the level table has no further row. Each level must be strictly stronger than the
  // one before, and no position may be left open but empty.
  for (int64_t level = 1; table("level")[level].exists(); ++level) {
    const Commander held = *game.lookUp(level);
    EXPECT_GT(toldPower(held), below) << "level " << level;
    below = toldPower(held);
    for (const auto& [position, uniqueId] : formationOf(held).fields())
      EXPECT_NE(uniqueId, kEmpty) << level << position;
  }
  // Without investments a newcomer has just what the computer's commander of that level has, so
  // both powers must be equal to the point.
  game.newcomers = {.level = 60, .hasInvested = false};
  EXPECT_EQ(toldPower(game.enlist()), toldPower(*game.lookUp(60)));
}

TEST(TanksTest, AMonstersRowTellsAllItsStrength) {
  Game game;
  onBonus([](const Commander&, const Value&) { return TankBonus{.attack = 100}; });
  // A monster is described by type, kind and level alone. It has no unique id and belongs to no
  // garage, and the commander passed along is a blank one.
  const Value priest = Value::record({{"monster_type", MonsterType::GUIDE}, {"tank_id", 3}, {"level", 30}});
  const Value shown = shownTank(game, Commander(game), priest);
  EXPECT_EQ(shown["attack"], 9100);
  EXPECT_EQ(shown["morale"], kFullMorale);
  EXPECT_EQ(shown["icon"], 13);
}

TEST(TanksTest, AnAwardOfNoKindGivesNothing) {
  Game game;
  Commander& commander = game.enlist();
  const size_t before = commander["tank"].size();
  // An unknown kind gives an empty list of awards, and no broken record is left in the garage.
  EXPECT_EQ(commander.receive(AwardType::TANK, 999, 1).size(), 0);
  EXPECT_EQ(commander["tank"].size(), before);
}
