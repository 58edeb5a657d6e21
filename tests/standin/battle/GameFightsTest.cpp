// Fights between the game's own tanks: their records, and what is kept of them.
#include <gtest/gtest.h>

#include <ctime>
#include <map>
#include <set>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Samples.h"
#include "standin/battle/Sides.h"
#include "standin/tank/Tanks.h"

namespace battle {
namespace {

// Follows a combat record as a client does, and complains about whatever doesn't add up.
struct Spectator {
  struct Seen {
    int64_t blood, maxBlood;
    bool isDisarmed = false, isShielded = false;
  };
  std::map<std::pair<int64_t, int64_t>, Seen> tanks;  // by side and position
  // Collects what was seen over all records watched, and unlike the tanks it is not cleared
  // between them, so that the test can demand that everything has occurred.
  std::set<std::string> sights;

  // An unknown place is created with 0 blood, so a record that mentions a tank which never entered
  // fails the checks that it is alive.
  Seen& at(const Value& item) { return tanks[{item["from"].whole(), item["pos"].whole()}]; }

  void enter(int from, const Value& entries) {
    for (const auto& [pos, entry] : entries.fields()) {
      Seen& tank = tanks[{from, Value(pos).whole()}];
      // A place may be filled again only after its tank has died, as happens with reinforcements.
      EXPECT_LE(tank.blood, 0) << "the place is taken";
      tank = {entry["blood"].whole(), entry["max_blood"].whole()};
      EXPECT_TRUE(table("tank_res")[entry["icon"].whole()].exists());
      EXPECT_FALSE(entry["name"].text().empty());
    }
  }

  void drop(const Value& item) {
    if (!item["drop_t"].exists()) return;
    // Clears the mark and complains if it was not set: an effect can only end if it began. A
    // drop_t of 2 ends a disarming, any other a shield.
    EXPECT_TRUE(std::exchange(item["drop_t"] == 2 ? at(item).isDisarmed : at(item).isShielded, false));
  }

  void update(const Value& item) {
    Seen& tank = at(item);
    EXPECT_GT(tank.blood, 0);
    // The spectator keeps its own account and the record has to agree with it. A hit of 1000 on a
    // tank with 500 left must be recorded as 0, not as a negative number.
    tank.blood = std::max<int64_t>(tank.blood - item["hurt"].whole() + item["add"].whole(), 0);
    EXPECT_EQ(item["blood"], tank.blood);
    EXPECT_LE(tank.blood, tank.maxBlood);
    // Compares the morale with itself after clamping, which holds only within the permitted range.
    EXPECT_EQ(item["morale"], std::clamp<int64_t>(item["morale"].whole(), 0, kFullMorale));
    tank.isDisarmed |= item["type"] == 2;
    drop(item);
    for (const std::string field : {"is_dodge", "is_crit", "is_compat", "type", "drop_t"})
      if (item[field].whole()) sights.insert(field + " " + item[field].text());
  }

  void watchAction(const Value& action) {
    EXPECT_FALSE(at(action["attack"]).isDisarmed);
    EXPECT_TRUE(action["attack"]["is_compat"].exists());
    EXPECT_TRUE(table("skill")[action["attack"]["skill_id"].whole()].exists());
    update(action["attack"]);
    for (const Value& target : action["defense"].items()) update(target);
    for (const Value& gain : action["own"].items()) {
      Seen& tank = at(gain);
      EXPECT_GT(tank.blood, 0);
      const int64_t type = gain["type"].whole();
      // Types 2 and 4 give blood, and the change is added here so that the next hit on this tank
      // adds up.
      if (type == 2 || type == 4) tank.blood += gain["change"].whole();
      // The flag is touched only for type 3, as the right side of && is not evaluated otherwise. A
      // tank must not get a second shield while it has one.
      EXPECT_FALSE(type == 3 && std::exchange(tank.isShielded, true));
      tank.isDisarmed &= type != 5;
      sights.insert("own " + gain["type"].text());
    }
  }

  void watchWave(const Value& wave) {
    // Each wave brings a new enemy, so the right side is forgotten. The left side stays, with its
    // wounds and effects.
    std::erase_if(tanks, [](const auto& tank) { return tank.first.first == 1; });
    enter(1, wave["start"]["right"]["tank"]);
    EXPECT_GT(wave["fight"].size(), 0u);
    for (const Value& round : wave["fight"].items()) {
      // Only the left side, number 0, gets reinforcements, and they must enter before the round's
      // actions, which may already name them.
      enter(0, round["pre"]["supply"]);
      EXPECT_GT(round["battle"].size(), 0u);
      for (const Value& action : round["battle"].items()) watchAction(action);
      for (const Value& item : round["end"].items()) drop(item);
      if (round["pre"].exists()) sights.insert("supply");
      if (round["end"]["retreat"].exists()) sights.insert("retreat");
    }
    for (const auto& [spot, tank] : tanks) {
      // The dead stay in the map, so they are compared as well; the record gives morale only for
      // the living.
      const Value& last = wave["end"][spot.first ? "right" : "left"]["tank"][spot.second];
      EXPECT_EQ(last["blood"].whole(), tank.blood);
      EXPECT_EQ(last["morale"].exists(), tank.blood > 0);
    }
  }

  void watch(const Value& record) {
    tanks.clear();
    enter(0, record["start"]["left"]["tank"]);
    const bool hasWaves = record["fight_type"] == 2 && record["ext"]["type"] == 2;
    // Only this kind of fight holds a list of waves. Any other record has the start, fight and end
    // of a wave itself and is watched as the only one.
    for (const Value& wave : (hasWaves ? record["fight"] : Value::list({record})).items()) watchWave(wave);
    sights.insert("is_win " + record["end"]["is_win"].text());
  }
};

struct GameFightsTest : testing::Test {
  Game game;

  Side heldSide(int64_t level, int64_t number) {
    return sideOf(game, *game.lookUp(computerHeldOfLevel(level, number)));
  }
};

TEST_F(GameFightsTest, RecordsOfAllTypesAddUpShowEverythingAndCanBePlayedAgain) {
  Spectator spectator;
  for (const int type : {1, 2, 3, 4, 5, 6, 7, 9, 10, 13, 17, 18})
    for (int seed = 0; seed < 50 && !HasFailure(); ++seed) {
      SCOPED_TRACE(testing::Message() << "type " << type << ", seed " << seed);
      const Fight fight = sampleFight(game, type, seed);
      const Result result = play(fight);
      spectator.watch(result.record);
      EXPECT_EQ(decide(fight).totalHurt, result.totalHurt);
      // Packing, writing as JSON and reading back must lose nothing that influences the fight,
      // since a kept fight is played again to be shown.
      EXPECT_TRUE(play(unpacked(*Value::parse(packed(fight).json()))).record == result.record);
      if (type != FightType::WORLD_BOSS) continue;
      // The boss stands at position 2, and the total told to the player must be the blood it
      // really lost.
      EXPECT_EQ(result.record["ext"]["total_hurt"], fight.right.tanks[1].blood - result.right[1].blood);
    }
  // The sets must be equal: a new effect has to be added here, and an expected one that no sample
  // shows any longer fails too.
  EXPECT_EQ(spectator.sights, (std::set<std::string>{
                                  "is_dodge 1", "is_crit 1", "is_compat 1", "drop_t 3", "type 2",   "type 3",  "type 5",
                                  "type 6",     "own 1",     "own 2",       "own 3",    "own 4",    "own 5",   "own 6",
                                  "own 7",      "supply",    "retreat",     "is_win 0", "is_win 1", "is_win 2"}));
}

TEST_F(GameFightsTest, TwoThousandFightsTakeLessThanASecond) {
  Fight fight{.left = heldSide(60, 0), .right = heldSide(60, 1)};
  // Measures processor time, not time on the wall, so other programs disturb it little.
  const std::clock_t start = std::clock();
  // Each fight must go past its first round, or the speed would be measured on fights that are
  // hardly fought.
  for (; fight.seed < 2000; ++fight.seed) ASSERT_GT(decide(fight).rounds, 1);
  EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC);
}

TEST_F(GameFightsTest, TheFirstBattleIsSavedByReinforcements) {
  const Value record = game.call(game.enlist(), "guide.fight")["fight_result"];
  EXPECT_EQ(record["fight_type"], FightType::GUIDE);
  EXPECT_EQ(record["fight"][1]["pre"]["supply"].size(), 3u);
  EXPECT_EQ(record["end"]["is_win"], 1);
  EXPECT_TRUE(record["end"]["left"]["tank"]["2"].exists());
}

TEST_F(GameFightsTest, ASharedFightCanBeWatchedByOthersUntilItIsCrowdedOut) {
  Commander &anna = game.enlist(), &boris = game.enlist();
  std::vector<Value> shared;
  // The listener refers to a local vector, so nothing may be shared in this game after the test
  // body has ended.
  game.onDeed(kShared, [&](Commander&, const Deed& deed) { shared.push_back(deed.details["combat_id"]); });
  EXPECT_TRUE(isRefusal(game.call(anna, "user.share")));
  Fight fight{.left = sideOf(game, anna), .right = heldSide(1, 0)};
  Value record = engage(anna, fight).record;
  // Sharing the same fight again must announce the same id and not keep a second copy.
  for (int twice = 0; twice < 2; ++twice) game.call(anna, "user.share");
  ASSERT_EQ(shared.size(), 2u);
  EXPECT_EQ(shared[0], shared[1]);

  const auto show = [&](const Value& id) {
    return game.call(boris, "user.show_combat", Value::record({{"combat_id", id}}));
  };
  // The shown record carries these two marks in addition, so they are put into the original before
  // the comparison.
  for (const char* mark : {"is_history", "skip"}) record["ext"][mark] = 1;
  EXPECT_TRUE(show(shared[0])["combat"] == record);
  EXPECT_TRUE(isRefusal(show("nonsense")));

  const Value awards = Value::list({awardOf(AwardType::SILVER, 0, 5)});
  int64_t id = 0;
  // As many new fights as are kept at once push the shared one out; id ends up as that of the
  // newest, which is still there with its awards.
  for (size_t count = 0; count < kKeptFights; ++count) id = keep(game, sampleFight(game, FightType::MINE, 1), awards);
  EXPECT_TRUE(isRefusal(show(shared[0])));
  EXPECT_EQ(show(id)["award"], awards);
  EXPECT_LT(game.world.json().size(), 200'000u);
}

TEST_F(GameFightsTest, TheComputersCommandersAreWholeAndAlwaysTheSame) {
  std::set<std::string> names, faces;
  size_t count = 0;
  // Takes every 13th id and stops at the first that belongs to nobody, so more than 700 samples
  // mean that the ids reach beyond 9000.
  for (int64_t id = 1; const auto commander = game.lookUp(id); id += 13, ++count) {
    names.insert(commander->nickname());
    faces.insert((*commander)["baseinfo"]["headicon"].text());
    for (const auto& [position, uniqueId] : tank::formationOf(*commander).fields()) {
      const Value tank = (*commander)["tank"][uniqueId.whole()];
      if (!tank.exists()) continue;
      ASSERT_EQ(table("arena_monster")[tank["tank_id"].whole()]["icon"], tank::rowOf(tank)["icon"]);
      if (commander->level() < 15) continue;
      // The link has to hold both ways: the tank names its piece, and the piece names the same
      // tank.
      for (const auto& [component, piece] : tank["equip"].fields())
        ASSERT_EQ((*commander)["equip"][piece.whole()]["tank_unique_id"], uniqueId) << id << " " << component;
    }
    ASSERT_TRUE(sideOf(game, *commander).isAlive());
  }
  EXPECT_GT(count, 700u);
  EXPECT_EQ(names.size(), count);
  EXPECT_EQ(faces.size(), 28u);
  // Looked up twice, the same id must give the same commander down to the last field.
  EXPECT_EQ(game.lookUp(777)->json(), game.lookUp(777)->json());
  EXPECT_FALSE(game.lookUp(0));
}

TEST_F(GameFightsTest, TheComputerHasSomebodyForEachLevelAndPower) {
  EXPECT_EQ(game.lookUp(computerHeldOfLevel(37, 1234))->level(), 37);
  // A level far too high and a negative number must still lead to somebody.
  EXPECT_TRUE(game.lookUp(computerHeldOfLevel(9999, -1)));
  // The power found may be off by a fifth: for 5000 anything from 4000 to 6000 will do.
  for (const double power : {5e3, 4e4, 1.5e5, 4e5})
    EXPECT_NEAR(double(tank::fightPower(*game.lookUp(computerHeldOfPower(game, int64_t(power), 3)))), power, power / 5);
}

}  // namespace
}  // namespace battle
