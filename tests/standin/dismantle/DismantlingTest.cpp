/*
 * Takes tanks and gear apart through the game's own calls, then compares the award with the rule
 * tables and looks at what is left in the commander's record. Spare tanks are made with chosen
 * fields and sent as a client would send them: ids with a comma after each, and for gear a number
 * and a hyphen in front. A list goes through as a whole or not at all.
 */
#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/Tables.h"
#include "standin/equip/Gear.h"
#include "standin/garage/Lineup.h"
#include "standin/tank/Tanks.h"

namespace {
struct DismantlingTest : testing::Test {
  Game game;
  // The comma operator sets the level before enlisting, so the commander starts at level 30.
  Commander& commander = (game.newcomers.level = 30, game.enlist());

  // The fields are written straight over what addTank stored. The id is returned as text, ready to
  // be a key or part of a list.
  std::string spareTank(int64_t kind, const Value& fields = {}) {
    const std::string id = std::to_string(tank::addTank(commander, kind));
    for (const auto& [field, value] : fields.fields()) commander["tank"][id][field] = value;
    return id;
  }
  Value apart(const char* method, const std::string& ids) {
    return game.call(commander, method, Value::record({{"id", ids}}));
  }
};

TEST_F(DismantlingTest, ATankGivesItsSteelItsWholeCardsAndItsAdvancement) {
  // Experience is rounded down for each tank: 999 / 1000 gives no card twice, whereas the sum of
  // 1998 would have given one.
  const Value almostACard = Value::record({{"exp", 999}});
  EXPECT_EQ(apart("tank.apart", spareTank(1, almostACard) + "," + spareTank(1, almostACard) + ",")["award"],
            Value::list({awardOf(AwardType::BLUE_IRON, 0, 20)}));

  const std::string veteran = spareTank(29, Value::record({{"level", 52}, {"reform_stage", 1}, {"advance_level", 1}}));
  const int64_t gun = equip::addGear(commander, 1);
  equip::wear(commander, Value(veteran).whole(), gun);
  const Value award = apart("tank.apart", veteran + ",")["award"];
  // The expected cards add the experience of entries 50 and 52 before dividing by 1000, and the
  // price of the first advancement comes back on top of the 900 iron.
  const Value &levels = table("tank_level"), &price = table("advance_common_attr")[1];
  EXPECT_EQ(award, Value::list({awardOf(AwardType::EXP_CARD, 0,
                                        (levels[50]["exp_all"].whole() + levels[52]["exp_all"].whole()) / 1000),
                                awardOf(AwardType::PURPLE_IRON, 0, 900 + price["purple_iron"].whole()),
                                awardOf(AwardType::ADVANCE_MATERAIL, 0, price["advance_material"].whole())}));
  EXPECT_EQ(commander["equip"][gun]["tank_unique_id"], 0) << "its gear stays";
  EXPECT_FALSE(commander["tank"][veteran].exists());
}

TEST_F(DismantlingTest, GearGivesItsSilverAndFreesItsAlloys) {
  const int64_t armor = equip::addGear(commander, 3), alloy = equip::addAlloy(commander, 1, 1);
  equip::embed(commander, armor, alloy);
  // Silver spent on the piece is returned in full, on top of its table price.
  commander["equip"][std::to_string(armor)]["silver"] = 700;
  EXPECT_EQ(apart("equip.apart", "3-" + std::to_string(armor) + ",")["award"],
            Value::list({awardOf(AwardType::SILVER, 0, table("equip")[3]["price"].whole() + 700)}));
  EXPECT_EQ(commander["alloy"][alloy]["equip_unique_id"], 0);
}

TEST_F(DismantlingTest, OneThatCannotGoKeepsAllOthers) {
  // Tells the game that the formation of type 2 is kept under "away", so a tank written there
  // counts as in use.
  game.onRecord(garage::formationOfType(2), [](Commander&, Value& kept) { kept["field"] = "away"; });
  const std::string spare = spareTank(1), away = spareTank(1), gun = std::to_string(equip::addGear(commander, 1));
  const std::string trained = spareTank(1, Value::record({{"is_train", 1}}));
  commander["away"]["p_1"] = Value(away).whole();
  const Value first = tank::tankAt(commander, 1), tanks = commander["tank"], gear = commander["equip"];

  // The good spare comes first each time, so a call that worked entry by entry would already have
  // removed it. Its partners are in formation, in training, away, the spare itself again, and
  // unknown.
  for (const std::string& other : {first["unique_id"].text(), trained, away, spare, std::string("9999")})
    EXPECT_TRUE(isRefusal(apart("tank.apart", spare + "," + other + ","))) << other;
  for (const std::string& other : {"1-" + first["equip"]["gun"].text(), "1-" + gun, std::string("-")})
    EXPECT_TRUE(isRefusal(apart("equip.apart", "1-" + gun + "," + other + ","))) << other;
  EXPECT_TRUE(isRefusal(apart("equip.apart", "2-" + gun + ",")));
  EXPECT_TRUE(isRefusal(apart("tank.apart", "")));
  EXPECT_EQ(commander["tank"], tanks);
  EXPECT_EQ(commander["equip"], gear);
}
}  // namespace
