// For each thing in which a commander invests: whether his tank has in the next fight what the screen promises.
#include <gtest/gtest.h>

#include <functional>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/Tables.h"
#include "standin/battle/Sides.h"
#include "standin/equip/Gear.h"
#include "standin/tank/Tanks.h"

namespace {
// Gives each test a Game of its own, so no test finds what another has bought or changed. The
// helpers all act on the tank at position 2, whose unique id tankUid() looks up afresh on each
// use.
struct Investment : testing::Test {
  Game game;

  // A commander of level 60 who owns only the tanks that are usual at level 3. His second tank has no talent that would
  // multiply what it is given.
  Commander& newcomer() {
    // This must come before enlist(), which hands out the tanks. The level 60 written afterwards
    // changes the commander alone and leaves his tanks as they are.
    game.newcomers.level = 3;
    Commander& he = game.enlist();
    he["baseinfo"]["level"] = 60;
    he["login"] = he.id();  // game.pull() acts on whoever logged in last
    return he;
  }
  static int64_t tankUid(const Commander& he) { return tank::tankAt(he, 2)["unique_id"].whole(); }
  // Writes straight into the tank's record, so a level or a refit costs nothing here and passes no
  // check of the server.
  static void change(Commander& he, const char* field, int64_t value) {
    he["tank"][std::to_string(tankUid(he))][field] = value;
  }
  static int64_t gain(Commander& he, int type, const char* record, int64_t id) {
    return he.receive(type, id, 1)[0][record]["unique_id"].whole();
  }
  // Each piece is first received as an award and then put on by the unique id that the award
  // reports, because the numbers in the list name kinds of gear and not pieces.
  static void wear(Commander& he, std::initializer_list<int64_t> gear) {
    for (const int64_t id : gear) equip::wear(he, tankUid(he), gain(he, AwardType::EQUIP, "equip", id));
  }
  void seat(Commander& he, int64_t passenger) {
    const Value p = Value::record({{"type", 100},
                                   {"tankid", tankUid(he)},
                                   {"passengid", gain(he, AwardType::PASSENGER, "passenger", passenger)}});
    ASSERT_FALSE(isRefusal(game.call(he, "passenger.joinformation", p)));
  }
};

// Measures the same tank before and after one investment. Every case enlists a new commander, so
// investments never add up across cases. The refit's case subtracts what the old levels had given:
// 92, 46 and 230 are each twice what one level brings in the case before it.
TEST_F(Investment, BringsInTheNextFightWhatItPromises) {
  struct Case {
    const char* what;
    int64_t attack, defense, blood;
    std::function<void(Commander&)> invest;
  };
  for (const Case& c : {
           Case{"a gun", 1000, 0, 0, [&](Commander& he) { wear(he, {25}); }},
           Case{"a whole suit", 560 + 360 + 300, 480 + 150, 2000 + 1300,
                [&](Commander& he) {
                  wear(he, {13, 14, 15, 16});
                }},
           Case{"an alloy in its gun", 1000 + 200, 0, 0,
                [&](Commander& he) {
                  wear(he, {25});
                  // Finds the gun through the tank's own slot, so the gun has to be worn first.
                  // The alloy's 200 then comes on top of the gun's 1000.
                  equip::embed(he, he["tank"][tankUid(he)]["equip"]["gun"].whole(), equip::addAlloy(he, 1, 1));
                }},
           Case{"a technology", 60, 0, 0, [&](Commander&) { ASSERT_TRUE(game.pull("technology 1 10")); }},
           Case{"a picture in the manual", 20, 0, 0, [&](Commander& he) { he.receive(AwardType::TANK, 9, 1); }},
           Case{"a level by training", 46, 23, 115, [&](Commander& he) { change(he, "level", 4); }},
           Case{"a refit, and ten levels after it", 506 - 92, 253 - 46, 1265 - 230,
                [&](Commander& he) { change(he, "reform_stage", 1), change(he, "level", 11); }},
           Case{"an advancement", 100, 50, 450, [&](Commander& he) { change(he, "advance_level", 1); }},
           Case{"a general, who is collected, too", 158 + 50, 79, 791, [&](Commander& he) { seat(he, 28); }},
           Case{"a passenger in the collection", 120, 0, 0,
                [&](Commander& he) { he.receive(AwardType::PASSENGER, 3, 1); }},
       }) {
    SCOPED_TRACE(c.what);
    Commander& he = newcomer();
    // Builds the side anew on each call and returns a copy of the tank, so `before` keeps its
    // values while the commander changes. Index 1 is position 2, the tank that the helpers act on.
    const auto fights = [&] { return battle::sideOf(game, he).tanks[1]; };
    const battle::Tank before = fights();
    c.invest(he);
    const battle::Tank after = fights();
    EXPECT_EQ(after.attack - before.attack, c.attack);
    EXPECT_EQ(after.defense - before.defense, c.defense);
    EXPECT_EQ(after.maxBlood - before.maxBlood, c.blood);
  }
}

TEST_F(Investment, CostsAndBringsWhatItsButtonSays) {
  Commander& he = newcomer();
  he.receive(AwardType::DIAMOND, 0, 1000);
  // The price is the fall in diamonds over one call. A refusal is reported with EXPECT, since
  // ASSERT cannot be used in a lambda that returns a value.
  const auto costOf = [&](const char* method, const Value& p = Value::record()) {
    const int64_t before = he.balance(AwardType::DIAMOND);
    EXPECT_FALSE(isRefusal(game.call(he, method, p))) << method;
    return before - he.balance(AwardType::DIAMOND);
  };
  ASSERT_TRUE(game.pull("supply 0"));
  EXPECT_EQ(costOf("supply.supply"), 1);
  EXPECT_EQ(costOf("supply.supply"), 2);
  // 86400 seconds make a day. The price has risen from 1 to 2 and must be back at 1 afterwards.
  ASSERT_TRUE(game.pull("pass 86400"));
  ASSERT_TRUE(game.pull("supply 0"));
  EXPECT_EQ(costOf("supply.supply"), 1) << "each day begins anew";

  // Returns the XP noted in the slot's record, not the reply, so asking again for a slot already
  // in training still yields a number to compare.
  const auto train = [&](int slot, int type) {
    game.call(he, "train.start",
              Value::record({{"position", "p_" + std::to_string(slot)},
                             {"type", type},
                             {"unique_id", tank::tankAt(he, slot)["unique_id"]}}));
    return he["train"]["p_" + std::to_string(slot)]["exp"].whole();
  };
  he.receive(AwardType::SILVER, 0, 1'000'000);
  // Without this check the next one would also hold if both trainings brought 0 XP.
  EXPECT_GT(train(1, 2), 0);
  // Multiplying both sides avoids fractions: 200 XP from type 2 would ask for 300 from type 4, as
  // 300 * 100 equals 200 * 150.
  EXPECT_EQ(train(2, 4) * 100, train(1, 2) * 150) << "diamonds buy half as much again";

  // 7 + 14 = 21 fragments must end as one piece of gear and 1 fragment left over, so the piece
  // takes 20.
  for (const int64_t fragments : {7, 14}) he.receive(AwardType::EQUIP_FRAGMENT, 17, fragments);
  EXPECT_EQ(piecesOf(he, "equip").size(), 1);
  EXPECT_EQ(he["equip_fragment"][17], 1);

  // The three numbers are compared with shop_id, while a purchase names the row's key, so the
  // table is searched for the rows that sell them.
  for (const int64_t item : {18, 21, 26})
    for (const auto& [id, goods] : Value(table("shop_props")).fields())
      if (goods["shop_type"] == 1 && goods["shop_id"] == item)
        EXPECT_TRUE(isRefusal(game.call(he, "shop.propsShop", Value::record({{"id", id}, {"num", 1}}))));
}
}  // namespace
