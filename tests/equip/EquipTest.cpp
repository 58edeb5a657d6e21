/*
 * Checks gear, alloys and the timing of the strengthen button without a server. A test hands own()
 * the pieces and alloys it needs, own() logs in with a main record built from them, and the test
 * then questions the models or feeds them parsed replies directly. The models are shared state
 * that the login fills, so own() comes before any question about owned gear, and a test may call
 * it again for its next case. The last test needs no login: it drives StrengthenHold with a string
 * of acts and a clock moved by hand.
 */
#include "app/features.h"
#include "core/Dru.h"
#include "core/LoginSteps.h"
#include "equip/EquipModel.h"
#include "equip/StrengthenHold.h"
#include "equip/Suits.h"
#include "player/UserInfoModel.h"
#include "tank/GarageModel.h"
#include "tests/TestStorage.h"
#include "tests/ui/TestScene.h"

using namespace equip;

namespace {
Value parse(std::string_view json) { return *Value::parse(json); }

// A tank_unique_id of 0 matches none of own()'s tanks 1 to 3, so a piece lies free unless the
// caller names a tank.
Value piece(int64_t uniqueId, int64_t equipId, int64_t level = 1, int64_t tankUid = 0) {
  return Value::record({{"unique_id", uniqueId}, {"equip_id", equipId}, {"level", level}, {"tank_unique_id", tankUid}});
}

// Keeps the order of the records, so a comparison checks how a list is sorted as well as what it
// holds.
template <class Records>
std::vector<int64_t> idsOf(const Records& records) {
  std::vector<int64_t> ids;
  for (const auto& record : records) ids.push_back(record->unique_id);
  return ids;
}
using Ids = std::vector<int64_t>;

// A commander of level 20 with 1000 silver. Tanks 1 and 2 stand in the formation, tank 3 doesn't.
struct EquipTest : SceneTest {
  TestStorage device;

  EquipTest() {
    dru.storage = &device;
    installFeatures({"player", "tank", "equip"});
  }
  // dru.storage points at a member of this fixture, so it has to be cleared before the fixture is
  // gone.
  ~EquipTest() override {
    endLogin();
    dru.storage = nullptr;
  }

  // Logs in with these pieces. Worn gear is recorded on both sides, in its tank's slot by
  // unique_id and under the main record's equip, and both entries come from the same piece, so
  // they agree. Of two pieces for one slot of one tank, the later would take the slot.
  void own(std::initializer_list<Value> pieces, const Value& alloys = {}) {
    // The growth factors have gaps on purpose: guns have a ratio for quality 4 alone, armor has an
    // empty table, and other components have no entry.
    Value main = parse(R"({"baseinfo":{"level":20},"resource":{"silver":1000},"formation":{"p_1":1,"p_2":2},
        "constant":{"equip_type":{"gun":0.5},"equip_quality":{"3":0.25},"equip_grow_ratio":{"gun":{"4":30},"armor":{}}}})");
    for (const int tankUid : {1, 2, 3}) {
      Value tank = Value::record({{"unique_id", tankUid}, {"tank_id", 2}});
      for (const Value& gear : pieces)
        if (gear["tank_unique_id"] == tankUid)
          tank["equip"][EquipEntity(gear).getComponentEnglishName()] = gear["unique_id"];
      main["tank"].add(tank);
    }
    for (const Value& gear : pieces) main["equip"][EquipEntity(gear).getComponentEnglishName()].add(gear);
    main["alloy"] = alloys;
    startLogin("cid", "sign");
    passLogin(Value::record({{"main", main}}));
  }
  static EquipModel& equips() { return model<EquipModel>(); }
  static AlloyModel& alloys() { return model<AlloyModel>(); }
  static tank::TankPtr tankOf(int64_t uniqueId) { return model<tank::GarageModel>().getEntityByUniqueID(uniqueId); }
};

TEST_F(EquipTest, StrengthAndPriceFollowTheLoginsFactors) {
  own({});
  struct Case {
    const char* when;
    int equipId, level;
    double property;
    int cost;
  };
  // Growth counts from level 2 on, so level 19 adds 18 steps of 30 to the base 1000. Without a
  // ratio for the quality each step adds 1, hence 400 + 19 at level 20. At level 1001 the strength
  // still grows, to 1000 + 1000 * 30 = 31000, but the price is 0.
  for (const Case& c : {Case{"a known ratio, no factor of the quality", 25, 19, 1000 + 18 * 30, 1384},
                        Case{"no ratio of the quality", 9, 20, 400 + 19, 398},
                        Case{"an unknown component", 26, 20, 640, 0}, Case{"beyond the table", 25, 1001, 31000, 0}}) {
    const EquipEntity gear(piece(1, c.equipId, c.level));
    EXPECT_EQ(gear.getProperty(), c.property) << c.when;
    EXPECT_EQ(gear.getUpgradeCost(), c.cost) << c.when;
  }
}

TEST_F(EquipTest, WhatATankWearsOnTheExpeditionServesItThereAlone) {
  own({piece(1, 25, 19)});
  model<tank::GarageModel>().updateEntityData(parse(R"({"unique_id":1,"tank_id":2,"expedition_equip":{"gun":1}})"));
  EXPECT_EQ(equips().getExpeditionEquipProperty(1).attack, 1000 + 18 * 30);
  // Tank 1 wears nothing in its ordinary slots, since the piece was created without a tank. The
  // expedition slots must not leak into this sum.
  EXPECT_EQ(equips().bonusOf(tankOf(1)->equip).attack, 0);
  EXPECT_EQ(equips().getExpeditionEquipProperty(9).attack, 0);
}

TEST_F(EquipTest, TheDotWantsRoomAndSilverToSpare) {
  own({});
  // 1384 is exactly the price at level 19, and that isn't enough for a dot.
  player::commander().silver = 1384;
  EXPECT_FALSE(EquipEntity(piece(1, 25, 19)).hasRedDot());
  player::commander().silver = 1'000'000;
  // With the commander at level 20, a gun of level 39 can still grow and one of level 40 can't,
  // however much silver there is.
  EXPECT_TRUE(EquipEntity(piece(1, 25, 39)).hasRedDot());
  EXPECT_FALSE(EquipEntity(piece(1, 25, 40)).hasRedDot());
  EXPECT_FALSE(EquipEntity(parse(R"({"equip_id":25,"num":3})")).hasRedDot());
}

TEST_F(EquipTest, ListsKeepTheirOrder) {
  // Piece 6 is bound to a tank through the expedition field alone. It is listed after the worn
  // guns 2 and 1 and before the free ones, and getFreeList() leaves it out.
  Value away = piece(6, 33);
  away["expedition_tank_unique_id"] = 3;
  own({piece(1, 1, 1, 1), piece(2, 9, 1, 2), piece(3, 25, 1), piece(4, 25, 2), piece(5, 29, 1), away, piece(7, 2)});
  // Fragments add up to 8 - 5 = 3 for gear 20, while taking one from none of gear 33 must leave no
  // entry. So the full list ends with a single fragment, whose unique_id is -1.
  equips().addFragments(20, 8), equips().addFragments(20, -5), equips().addFragments(33, -1);
  EXPECT_EQ(idsOf(equips().listOf(1)), (Ids{2, 1, 6, 4, 5, 3}));
  // The second argument moves gun 1, which tank 1 wears, ahead of gun 2; the rest keep their
  // order.
  EXPECT_EQ(idsOf(equips().listOf(1, 1)), (Ids{1, 2, 6, 4, 5, 3}));
  EXPECT_EQ(idsOf(equips().listOf(0)), (Ids{2, 1, 6, 4, 5, 3, 7, -1}));
  EXPECT_EQ(equips().listOf(0).back()->getName(), "Warrior - V-2 Diesel Engine Fragment");
  EXPECT_EQ(idsOf(equips().getFreeList()), (Ids{4, 5, 3, 7}));
}

TEST_F(EquipTest, OneTapChoosesTheBetterGun) {
  struct Case {
    const char* when;
    Value worn, free;
    bool isReplaced;
  };
  // A gun 25 of level n has a strength of 1000 + (n - 1) * 30: 2770 at level 60, 1240 at level 9
  // and 1270 at level 10. In the first case the worn piece is a bullet, so the gun's slot is
  // empty. In the last the two are equal, and the worn one stays, so that a repeated tap doesn't
  // swap twins back and forth.
  for (const Case& c : {Case{"an empty slot", piece(1, 2, 1, 1), piece(2, 1), true},
                        Case{"stronger, though of less quality", piece(1, 25, 60, 1), piece(2, 33), false},
                        Case{"weaker and of less quality", piece(1, 25, 9, 1), piece(2, 33), true},
                        Case{"weaker, but of a higher level", piece(1, 25, 10, 1), piece(2, 29, 5), false},
                        Case{"of better quality, but weaker", piece(1, 33, 1, 1), piece(2, 25, 60), true},
                        Case{"its twin", piece(1, 25, 3, 1), piece(2, 25, 3), false}}) {
    own({c.worn, c.free});
    // The result holds one id for each slot, the gun's first, and 0 means that the slot stays as
    // it is.
    EXPECT_EQ(equips().getEquipmentData(1), (GearIds{c.isReplaced ? 2 : 0, 0, 0, 0})) << c.when;
    // Tank 3 has empty slots and a free piece lies ready, yet it gets nothing, as it stands
    // outside the formation.
    EXPECT_EQ(equips().getEquipmentData(3), GearIds{}) << c.when;
  }
}

TEST_F(EquipTest, OneTapTearsNoSuitForOneBetterPiece) {
  const auto chosenWith = [this](const Value& shell) {
    // Tank 1 wears the whole suit 29 to 32, and the fifth piece is the one free choice. Shell 34
    // doesn't make up for the broken suit; shell 46 does, and then its slot alone changes.
    own({piece(1, 29, 1, 1), piece(2, 30, 1, 1), piece(3, 31, 1, 1), piece(4, 32, 1, 1), shell});
    return equips().getEquipmentData(1);
  };
  EXPECT_EQ(chosenWith(piece(5, 34)), GearIds{});
  EXPECT_EQ(chosenWith(piece(5, 46)), (GearIds{0, 5, 0, 0}));
}

TEST_F(EquipTest, SuitsAndAlloysAddUpInTheFormation) {
  Value gun = piece(1, 13, 1, 1);
  // The link between gun and alloy is stored on both sides: here the gun names alloy 20 at p_3,
  // and below the alloy names gun 1.
  gun["alloy"]["p_3"] = 20;
  own({gun, piece(2, 14, 1, 1), piece(3, 15, 1, 1), piece(4, 20, 1, 1), piece(5, 49, 1, 3), piece(6, 50, 1, 3),
       piece(7, 51, 1, 3), piece(8, 52, 1, 3)},
      parse(R"([{"unique_id":20,"alloy_id":3,"level":2,"pos":"p_3","equip_unique_id":1}])"));
  // Tank 1 wears three pieces of one suit and a stray fourth, so it gets no crit. Tank 3 wears all
  // of 49 to 52 and gets 150 each of crit, hit and dodge.
  const TankBonus three = equips().bonusOf(tankOf(1)->equip), four = equips().bonusOf(tankOf(3)->equip);
  EXPECT_EQ(std::tuple(three.attack, three.defense, three.blood, three.crit),
            std::tuple(560 + 360 + 150, 480 + 50, 6000 + 300 + 1750, 0));
  EXPECT_EQ(std::tuple(four.attack, four.crit, four.hit, four.dodge), std::tuple(12000 + 7700 + 16800, 150, 150, 150));
  EXPECT_GT(tankOf(1)->total().attack, tankOf(2)->total().attack);
  // All three tanks have the same tank_id and tank 2 wears nothing. Tank 3 equals it despite its
  // full suit, because gear counts in total() for tanks of the formation alone.
  EXPECT_EQ(tankOf(3)->total().attack, tankOf(2)->total().attack);

  // Gun 1 is resolved and gives its alloy 20 back to the free ones. Id 99 belongs to no piece and
  // must be passed over.
  equips().removeResolveList(Value::list({1, 99}));
  EXPECT_EQ(idsOf(alloys().unSelectList(3)), Ids{20});
}

TEST_F(EquipTest, SuitsTellTheirBonuses) {
  using Lines = std::vector<std::string>;
  // Entry 0 is the bonus for two pieces and entry 2 the one for four. The first line of an entry
  // is its heading.
  EXPECT_EQ(getSuitReward(1)[0], (Lines{"2-piece:", "Attack+50", "Defense+50"}));
  EXPECT_EQ(getSuitReward(7)[2], (Lines{"4-piece:", "Attack+4800", "Defense+2400", "HP+19200", "Dodge+10%"}));
  EXPECT_EQ(getSuitReward(8)[2].size(), 7);
  EXPECT_TRUE(getSuitReward(3).empty());
}

TEST_F(EquipTest, AChangeIsToldOnceAndOnlyOfWhatIsKnown) {
  own({piece(1, 25, 10)});
  const Value reply = parse(R"({"is_crit":1,"add_fight_power":0,"equip":{"gun":[
      {"unique_id":1,"equip_id":25,"level":12},{"unique_id":9,"equip_id":25,"level":2}]}})");
  // Gun 1 goes from level 10 to 12, which makes 2 * 30 = 60. Reading the changes empties them, so
  // a second call finds none.
  equips().strengthenEquip(reply, 1);
  const auto changes = equips().getAddAttribute();
  ASSERT_EQ(changes.size(), 2);
  EXPECT_EQ(changes[0].value, 60);
  EXPECT_EQ(changes[1].numType, 14);
  EXPECT_TRUE(equips().getAddAttribute().empty());

  // Gear 9 is in the reply but not among the owned pieces, so it neither reports a gain nor gets
  // added.
  equips().strengthenEquip(reply, 9);
  EXPECT_TRUE(equips().getAddAttribute().empty());
  equips().loadEquip(reply, 1);
  EXPECT_TRUE(equips().getAddAttribute().empty());
  EXPECT_FALSE(equips().totalEquipList.find(9));
}

// --- Alloys

// Free attack alloys of these levels, with the ids 1, 2 and so on, and alloy 100, which is set into a piece of gear.
Value alloysOf(int targetLevel, int targetExp, const std::vector<int>& levels) {
  Value all = Value::list({Value::record(
      {{"unique_id", 100}, {"alloy_id", 1}, {"level", targetLevel}, {"exp", targetExp}, {"pos", "p_1"}})});
  // The size is read before the alloy is added, and alloy 100 is already in the list, so the free
  // ones are numbered from 1.
  for (const int level : levels) all.add(Value::record({{"unique_id", all.size()}, {"alloy_id", 1}, {"level", level}}));
  return all;
}

TEST_F(EquipTest, AnAlloyChoosesWhatToDevour) {
  struct Case {
    int level, exp;
    std::vector<int> free;
    const char* chosen;
  };
  // The strings hold ids, not levels. In the second case eight alloys are free and five are taken:
  // those of level 3 and 2 first, then three of level 1. With 70 more experience at the start, the
  // choice shrinks from two alloys of level 2 to one of level 1. A target of level 10 takes
  // nothing.
  for (const Case& c : {Case{9, 0, {9, 9, 9, 9, 1}, "1|2|3"}, Case{1, 0, {1, 1, 1, 1, 1, 1, 2, 3}, "8|7|1|2|3"},
                        Case{9, 1966000, {3, 2, 2, 1}, "2|3"}, Case{9, 1966070, {2, 1}, "2"}, Case{9, 0, {10}, "1"},
                        Case{10, 0, {1}, ""}, Case{1, 0, {}, ""}}) {
    own({}, alloysOf(c.level, c.exp, c.free));
    alloys().autoSelect(*alloys().totalAlloyList.find(100));
    EXPECT_EQ(alloys().getSelectUpStr(1), c.chosen);
  }
}

TEST_F(EquipTest, OnlyTheChosenAreDevoured) {
  own({}, alloysOf(2, 60, {5, 3, 3, 1}));
  AlloyEntity& target = *alloys().totalAlloyList.find(100);
  alloys().setUpSelectStatus(4);
  // An alloy of level 1 is worth 10, so the target's 60 becomes 70 of the 120 that level 2 needs.
  EXPECT_DOUBLE_EQ(alloys().getSelectExpPercent(target), 70. / 120 * 100);
  // The batch groups by level, one alloy of level 1 and two of level 3, and selects them; alloy 1
  // of level 5 is left out.
  EXPECT_EQ(alloys().getBatchDataByIndex(1), parse(R"([{"type":15,"id":1,"num":1},{"type":15,"id":3,"num":2}])"));
  // A positive num adds the alloy as one record, unselected. With 0 or -1 nothing is added, so ids
  // 6 and 7 don't turn up below.
  alloys().add(parse(R"({"num":3,"alloy":{"unique_id":5,"alloy_id":1,"level":4}})"));
  alloys().add(parse(R"({"num":0,"alloy":{"unique_id":6,"alloy_id":1,"level":4}})"));
  alloys().add(parse(R"({"num":-1,"alloy":{"unique_id":7,"alloy_id":1,"level":4}})"));
  EXPECT_EQ(alloys().getSelectUpStr(1), "4|2|3");

  alloys().afterUpgradToRefresh(parse(R"([{"level":3,"exp":270}])"), target);
  EXPECT_EQ(idsOf(alloys().unSelectList(1)), (Ids{1, 5}));
  // The 60 still lacking at level 2 plus the 270 reached at level 3 make 330.
  EXPECT_EQ(alloys().getAddExp(), 330);
  EXPECT_EQ(alloys().getAddAttribute(1)[0].value, 613 - 350);

  // Alloy 1 of level 5 takes the place of alloy 100, now of level 3, and the gain is the
  // difference of the two. The unknown id 77 is ignored.
  alloys().updateAlloyPos(parse(R"([{"unique_id":100,"pos":""},{"unique_id":1,"pos":"p_1"},{"unique_id":77}])"));
  EXPECT_EQ(alloys().getAddAttribute(1)[0].value, 1985 - 613);
}

// --- The strengthen button

TEST(StrengthenHold, SpendsOnlyOnThePieceThatWasMeant) {
  // a, b: a press for that piece; ^: release; +: success; -: failure; .: an eighth of a second; |: the cap is reached,
  // the highest level that the commander's level allows. In `sent`, ! is a request that isn't sent because of the cap.
  struct Case {
    const char *when, *acts, *sent;
  };
  // A held button repeats a quarter of a second, two dots, after a success; the time counts from
  // the reply, so the late one isn't followed by a request after a single dot. A press is dropped
  // while a reply is awaited or too soon after one. A failure ends the hold, but a new press is
  // accepted.
  for (const Case& c :
       {Case{"a tap", "a^+....", "a"}, Case{"a hold", "a+..+..+^....", "aaa"}, Case{"a late reply", "a........+.", "a"},
        Case{"a press while waiting", "a^....b+....", "a"}, Case{"a press too soon", "a+^.b....", "a"},
        Case{"a press after a hold", "a+..+^..b", "aab"}, Case{"a failure", "a-....^b", "ab"},
        Case{"the cap", "a+|..", "a!"}, Case{"presses at the cap", "|a^a", "!!"}}) {
    Timetable clock;
    std::string sent;
    bool isAtCap = false;
    // The piece's unique_id is the character code of the act that pressed it, so the cast gives
    // the letter back. Returning false tells the hold that nothing was sent and no answer will
    // come.
    StrengthenHold hold(clock, [&](const EquipPtr& gear) {
      sent += isAtCap ? '!' : char(gear->unique_id);
      return !isAtCap;
    });
    for (const char act : std::string_view(c.acts)) {
      if (act == '^') hold.release();
      if (act == '+' || act == '-') hold.answered(act == '+');
      if (act == '.') clock.advance(0.125);
      if (act == '|') isAtCap = true;
      if (act == 'a' || act == 'b') hold.press(std::make_shared<EquipEntity>(piece(act, 1)));
    }
    EXPECT_EQ(sent, c.sent) << c.when;
  }
}
}  // namespace
