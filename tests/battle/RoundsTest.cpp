// Records are read and played without a stage: the tests check what happens when, and how the tanks end up.
#include <gtest/gtest.h>

#include "battle/BattleConfig.h"
#include "battle/BattleModel.h"
#include "battle/BattleRoundManager.h"
#include "core/Dru.h"
#include "core/GuideGate.h"
#include "tests/battle/Records.h"
#include "tests/engine/Uncaught.h"

using namespace battle;

namespace {
// Plays combat records on a hand-driven clock and compares what would be seen, and when, with what
// is expected. A Film reads a record, hands it with its Timetable to a BattleRoundManager and
// stands in for the stage: the manager's calls to BattleShow become words in a story. pass() moves
// the clock, told() takes the story out, and tank() shows the state behind it. The first tests
// check single rules on small records; the last ones play samples, made-up and damaged fights to
// their end and compare the tanks with the record.
Value json(const std::string& text) { return Value::parse(text).value(); }

// Plays a record and writes down all that can be seen, with the time in tenths of a second: "7 hurt R1".
struct Film : BattleShow {
  // Declared before the manager, as are the clock and the counters, because members are
  // initialized in this order and the manager is built from them.
  const CombatRecord record;
  Timetable clock;
  std::string story;
  int ends = 0;
  bool isBlank = false;  // whether drawing fails, as on a phone that is short of memory
  BattleRoundManager manager{record, clock, *this, [this] { ++ends, note("end"); }};

  // value() throws if the record is refused, so a test with doubtful records must call
  // CombatRecord::read() itself first. Playing begins at once: the story may already hold words at
  // time 0.
  explicit Film(const Value& combat) : record(CombatRecord::read(combat).value()) { manager.play(); }
  void pass(double seconds) {
    // Rounded, since a product such as seconds * 10 may fall just short of a whole number and
    // would then lose a step.
    for (int tenth = 0; tenth < std::lround(seconds * 10); ++tenth) clock.advance(0.1);
  }
  std::string told() { return std::exchange(story, {}); }
  const Tank& tank(Side side, int pos) const { return manager.tanks().at({side, pos}); }

  void note(const std::string& what) { story += fillIn("%d %s; ", std::lround(clock.now() * 10), what); }
  // Throws in place of noting if drawing is to fail. The end of the fight calls note() directly
  // and is therefore counted even then.
  void tell(const std::string& what) { isBlank ? throw std::bad_alloc() : note(what); }
  void tell(const std::string& what, Spot spot) {
    tell(fillIn("%s %s%d", what, spot.side == Left ? "L" : "R", spot.pos));
  }
  void clearEnemies() override { tell("clear"); }
  void playCompatSkill(int64_t, Side, std::function<void()> done) override {
    // The skill's film takes no time here. If drawing fails, done is never called, so the fight
    // has to find its way on without it.
    isBlank ? throw std::bad_alloc() : done();
  }
  void reinforce(const Tank& tank) override { tell("join", tank.spot); }
  void retreat(const Tank& tank) override { tell("retreat", tank.spot); }
  void shoot(const Tank& tank, int64_t, int shots) override { tell(fillIn("%d shots", shots), tank.spot); }
  void hurt(const Tank& tank, int64_t) override { tell("hurt", tank.spot); }
  void hurtGround(Spot spot, int64_t) override { tell("ground", spot); }
  void showCrater(Spot spot) override { tell("crater", spot); }
  void update(const Tank& tank, const TankUpdate&) override { tell("update", tank.spot); }
  // One word for each landing: a shake goes before a hit on armor, and what is neither falls to
  // earth.
  void landed(Side, bool onArmor, bool shakes) override { tell(shakes ? "shake" : onArmor ? "bang" : "earth"); }
  void feedback(const Tank& tank, const OwnItem&) override { tell("own", tank.spot); }
  void showHPTip(const Tank& tank, int64_t change) override { tell(fillIn("%d on", change), tank.spot); }
  void recover(const Tank& tank, int64_t, int64_t) override { tell("recover", tank.spot); }
};

// A record in which one tank fights two.
Value skirmish(const std::string& rounds, int fightType = 3) {
  // Three tanks of 100 blood each, L1 against R1 and R2. R2 has no morale, and the record names no
  // end, so by the record nobody survives.
  return json(fillIn(R"({"fight_type": %d, "ext": {}, "fight": [%s], "start": {
      "left": {"tank": {"1": {"icon": 1, "blood": 100, "morale": 2}}},
      "right": {"tank": {"1": {"icon": 2, "blood": 100, "morale": 2}, "2": {"icon": 3, "blood": 100}}}}})",
                     fightType, rounds));
}

struct Rounds : testing::Test {
  Rounds() {
    assets().addFolder(PROJECT_FOLDER "/res");
    assets().addFolder(DRAWN_FOLDER);
  }
  ~Rounds() override {
    // Both are global. The guide test leaves a callback here that refers to its own local counter,
    // so it must not outlast the test.
    guideGate() = {};
    dru.isNoviceGuide = false;
  }
};

TEST_F(Rounds, ATankGetsItsPictureFromTheTableOfItsOwner) {
  struct Case {
    const char *when, *side, *entry;
    int fightType, special, icon;
  };
  // The same tank_id 2 gives picture 2 from the players' table and 18 from the monsters', which
  // shows the table that was used. In fight type 7, kid 10000 on the right still means a monster
  // and 10001 a player. A picture that the entry names goes before both tables, and one that
  // doesn't exist falls back to 1.
  for (const Case& c : {
           Case{"it names its own", "right", R"("kid": 1, "tank_id": 2, "icon": 40)", 7, 0, 40},
           Case{"a player's tank", "right", R"("kid": 10001, "tank_id": 2)", 7, 0, 2},
           Case{"a monster", "right", R"("kid": 10000, "tank_id": 2)", 7, 0, 18},
           Case{"the guide's stage of the campaign", "right", R"("kid": 1, "tank_id": 2)", 1, 4, 18},
           Case{"on the left", "left", R"("kid": 1, "tank_id": 2)", 1, 4, 2},
           Case{"on the left in the guide's battle", "left", R"("kid": 10001, "tank_id": 2)", 7, 0, 18},
           Case{"a world boss without one", "right", R"("kid": 1, "tank_id": 2)", 10, 0, 59},
           Case{"a clan boss without one", "right", R"("kid": 1, "tank_id": 2)", 13, 0, 85},
           Case{"one that nobody has drawn", "left", R"("icon": 9999)", 3, 0, 1},
       }) {
    const auto record = CombatRecord::read(
        json(fillIn(R"({"fight_type": %d, "ext": {"special": %d}, "start": {"%s": {"tank": {"4": {%s} } } } })",
                    c.fightType, c.special, c.side, c.entry)));
    EXPECT_EQ(record.value().waves[0].start.at(0).icon, c.icon) << c.when;
  }
}

TEST_F(Rounds, TheRowsAreStaggeredAndFaceEachOther) {
  struct Case {
    Spot spot;
    Point at;
    int depth;
  };
  // The depth counts half columns, which is how the two rows are staggered: L4 has 1 and L6, two
  // columns further back, has 5. Between them x grows by 212.13 and y falls by as much, about
  // 106.07 for each column. On the right the other row is the one that starts at 0. The points
  // hold for a stage 1280 wide.
  for (const Case& c :
       {Case{{Left, 1}, {256, 430}, 0}, Case{{Left, 4}, {150.04f, 316.79f}, 1}, Case{{Left, 6}, {362.17f, 104.66f}, 5},
        Case{{Right, 2}, {890.53f, 350.90f}, 3}, Case{{Right, 4}, {890.42f, 570.17f}, 0}}) {
    EXPECT_NEAR(BattleConfig::gridPoint(c.spot, 1280).x, c.at.x, 0.02);
    EXPECT_NEAR(BattleConfig::gridPoint(c.spot, 1280).y, c.at.y, 0.02);
    EXPECT_EQ(BattleConfig::halfColumn(c.spot), c.depth);
  }
}

TEST_F(Rounds, AFightBringsOnlyItsOwnGains) {
  BattleModel gains;
  gains.takeGains(json(R"({"fight_result": {"fight_type": 1}, "user_exp": {"add_exp": 30, "upgrade_level": 2},
                           "award": [{"type": 1}]})"));
  // Without a fight in it, a reply must change nothing: the experience stays 30, not 35 or 5, and
  // the empty award list doesn't wipe the earlier one.
  gains.takeGains(json(R"({"award": [], "user_exp": {"add_exp": 5}})"));
  EXPECT_EQ(gains.awardList, json(R"([{"type": -1, "num": 30}, {"type": 1}])"));
  EXPECT_EQ(gains.upgrade_level, 2);
  // A new fight replaces the gains of the last one, whether it comes as combat or as fight_result.
  // What it doesn't bring becomes zero or empty.
  gains.takeGains(json(R"({"combat": {"fight_type": 1}, "award": [{"type": 2}]})"));
  EXPECT_EQ(gains.awardList, json(R"([{"type": 2}])"));
  EXPECT_EQ(gains.add_exp + gains.upgrade_level, 0);
  gains.takeGains(json(R"({"fight_result": {"fight_type": 1}})"));
  EXPECT_EQ(gains.awardList.size(), 0u);
}

TEST_F(Rounds, AnActionKeepsItsTimes) {
  // R1 is hit, R2 dodges, and R3 has no tank in skirmish(), so that shot goes into the ground and
  // leaves a crater.
  const std::string targets = R"("defense": [{"from": 1, "pos": 1}, {"from": 1, "pos": 2, "is_dodge": 1},
                                             {"from": 1, "pos": 3}], "own": [{"from": 0, "pos": 1, "type": 3}])";
  struct Case {
    const char *when, *attack;
    std::string targets;
    const char* story;
  };
  // One after the other, target n, counted from 0, is struck at 7 + 2n tenths and done at 10 + 2n:
  // R1 at 7 and 10, the ground at R3 at 11 and 14. R2 dodges, so nothing is seen at 9. All at
  // once, the targets share the times 5 and 7 and a single landing. An attacker that isn't there
  // ends the action at time 0.
  for (const Case& c : {
           Case{"one after the other", R"("pos": 1, "skill_id": 230, "is_compat": "0")", targets,
                "0 3 shots L1; 5 update L1; 7 hurt R1; 10 update R1; 10 bang; 11 ground R3; 12 update R2; 12 earth; "
                "14 crater R3; 14 earth; 14 own L1; 14 end; "},
           Case{"all at once", R"("pos": 1, "skill_id": 233, "is_compat": "1")", targets,
                "0 1 shots L1; 5 update L1; 5 hurt R1; 5 ground R3; 7 update R1; 7 update R2; 7 crater R3; 7 shake; "
                "7 own L1; 7 end; "},
           Case{"all at once, and one hits", R"("pos": 1, "skill_id": 233)",
                R"("defense": [{"from": 1, "pos": 1}, {"from": 1, "pos": 2, "is_dodge": 1}])",
                "0 1 shots L1; 5 update L1; 5 hurt R1; 7 update R1; 7 update R2; 7 bang; 7 end; "},
           Case{"all at once, and none hits", R"("pos": 1, "skill_id": 233)",
                R"("defense": [{"from": 1, "pos": 1, "is_dodge": 1}, {"from": 1, "pos": 2, "is_dodge": 1}])",
                "0 1 shots L1; 5 update L1; 7 update R1; 7 update R2; 7 earth; 7 end; "},
           Case{"without a shot or a target", R"("pos": 1, "skill_id": 230, "is_shot": 0)",
                R"("defense": [], "own": [{"from": 0, "pos": 1, "type": 3}])",
                "0 0 shots L1; 5 own L1; 5 update L1; 5 end; "},
           Case{"by nobody", R"("pos": 5, "skill_id": 230)", targets, "0 end; "},
       }) {
    Film film(skirmish(fillIn(R"({"battle": [{"attack": {%s}, %s}]})", c.attack, c.targets)));
    film.pass(5);
    EXPECT_EQ(film.told(), c.story) << c.when;
  }
}

TEST_F(Rounds, StatusesLastUntilTheRecordEndsThem) {
  // Both right tanks get two statuses in the first round. R1 loses them through the end of that
  // round, R2 through entries within the second round's action, which also set its blood to 150
  // and that of R1 to 0.
  const char* rounds = R"(
      {"battle": [{"attack": {"pos": 1}, "defense": [{"from": 1, "pos": 1, "type": 2}, {"from": 1, "pos": 2, "type": 2}],
                   "own": [{"from": 1, "pos": 1, "type": 3}, {"from": 1, "pos": 2, "type": 3}]}],
       "end": [{"from": 1, "pos": 1, "drop_t": 2}, {"from": 1, "pos": 1, "drop_t": 3}]},
      {"battle": [{"attack": {"pos": 1}, "defense": [{"from": 1, "pos": 1, "blood": 0}, {"from": 1, "pos": 2, "drop_t": 3}],
                   "own": [{"from": 1, "pos": 2, "type": 5}, {"from": 1, "pos": 2, "type": 4, "value": 150}]}]})";
  // The second run makes the right tanks bosses. For them the drops at the end of a round still
  // count, but the second round's entries don't: R1 doesn't die, and R2 keeps its statuses and its
  // 100 blood.
  for (const bool areBosses : {false, true}) {
    Film film(skirmish(rounds, areBosses ? FightType::LEGION_BOSS : FightType::ARENA));
    const BattleTankEntity &first = film.tank(Right, 1), &second = film.tank(Right, 2);
    film.pass(2.1);
    EXPECT_TRUE(first.isDisarmed && first.hasShield);
    EXPECT_EQ(first.morale, 2) << "what an update doesn't tell stays";
    // The statuses have to last until the round's end and go with it, between 2.1 s and 2.2 s.
    film.pass(0.1);
    EXPECT_FALSE(first.isDisarmed || first.hasShield);
    film.pass(5);
    EXPECT_EQ(first.dead, !areBosses);
    EXPECT_EQ(second.hasShield, areBosses);
    EXPECT_EQ(second.isDisarmed, areBosses);
    EXPECT_EQ(second.blood, areBosses ? 100 : 150);
  }
}

TEST_F(Rounds, TheGuideHoldsTheFightForItsWordsAndForReinforcements) {
  int steps = 0;
  dru.isNoviceGuide = true;
  guideGate().bigStep = [] { return 1; };
  // Counts how often the fight reports that it has stopped: once before its first action, and
  // again when the reinforcements have come.
  guideGate().done = [&](const std::string& what) { steps += what == "the fight stops"; };
  Film film(sample("relief"));
  film.pass(10);
  EXPECT_EQ(steps, 1);
  film.told();
  // Resumed at 10 s, the fight brings the reinforcements at once and stops again. Resumed at 20 s,
  // it shoots one second later.
  film.manager.resume();
  film.pass(10);
  EXPECT_EQ(film.told(), "100 join L1; 100 join L4; 100 join L6; ");
  EXPECT_EQ(steps, 2);
  film.manager.resume();
  // A second resume must not start the round twice, which would double the words of the story.
  film.manager.resume();
  film.pass(10);
  const std::string story = film.told();
  EXPECT_TRUE(story.starts_with("210 1 shots L1; 215 update L1; ")) << story;
  EXPECT_TRUE(story.ends_with("217 retreat R1; 217 retreat R2; 227 end; ")) << story;

  // The guide stops fights only in its first big step, so this one runs to its end without any
  // resume().
  guideGate().bigStep = [] { return 2; };
  Film later(sample("relief"));
  later.pass(60);
  EXPECT_EQ(later.ends, 1) << "the guide lets no later fight go on";
}

TEST_F(Rounds, ASkipEndsOneWaveHoweverOftenItIsAskedFor) {
  Film film(sample("waves"));
  // Drops what the start has shown already, so that the story below begins with the skip.
  film.told();
  // Thirty skips, the last at 2.9 s. The first ends the first wave at time 0; the others fall into
  // the pause, where the field is cleared at 2 s, and must not touch the second wave, which shoots
  // at 3 s.
  for (int tenth = 0; tenth < 30; ++tenth) {
    film.manager.skip();
    film.manager.play();
    film.pass(0.1);
  }
  EXPECT_EQ(film.told(),
            "0 -3000 on L1; 0 update L1; 0 update L2; 0 update L3; 0 -8000 on R1; 0 -8000 on R2; "
            "20 clear; 30 1 shots R1; ");
  EXPECT_EQ(film.ends, 0);
}

TEST_F(Rounds, ASkipLetsTanksDriveOffThatRetreatLater) {
  Film film(skirmish(R"({"battle": [{"attack": {"pos": 1}}]},
                        {"battle": [{"attack": {"pos": 1}}], "end": {"retreat": [{"from": 1, "pos": 2}]}})"));
  film.told();
  film.manager.skip();
  // R2 would drive off only in the second round, but the skip must show it too, and without a loss
  // of blood. L1 and R1 lose all 100, as the record names no survivors.
  EXPECT_EQ(film.told(), "0 retreat R2; 0 -100 on L1; 0 -100 on R1; 0 end; ");
}

TEST_F(Rounds, ASkipShowsAllTheDamageOnTheWorldBoss) {
  Film film(sample("world_boss"));
  film.pass(2);
  film.manager.skip();
  EXPECT_NE(film.told().find("-144700 on R2"), std::string::npos);
}

// Compares how the tanks end up in the playback with the end that the server's record names.
void expectItsEnd(const Film& film, const Value& combat) {
  const auto lastOf = [](const Value& list) { return list[int64_t(list.size()) - 1]; };
  // If the first item has a start of its own, the items are waves, and the last wave holds the
  // final end. Otherwise they are rounds, and the record itself holds it.
  const Value last = combat["fight"][0]["start"].exists() ? lastOf(combat["fight"]) : combat;
  const bool endsInRetreat = lastOf(last["fight"])["end"]["retreat"].exists();
  for (Side side : {Left, Right}) {
    for (int pos = 1; pos <= kPositions; ++pos) {
      const Value& end = last["end"][side == Left ? "left" : "right"]["tank"][std::to_string(pos)];
      const auto found = film.manager.tanks().find({side, pos});
      if (found == film.manager.tanks().end()) {
        // A tank may be missing from the playback if the record doesn't name it at the end, or if
        // the right side has left in a retreat.
        EXPECT_TRUE(!end.exists() || (side == Right && endsInRetreat)) << side << " " << pos;
        continue;
      }
      const BattleTankEntity& tank = found->second;
      EXPECT_FALSE(side == Right && endsInRetreat && !tank.dead) << pos << " has not retreated";
      // What the left side recovers after the fight is listed apart from the end, by the tank's
      // unique_id, and has to be added to it.
      const Value& recovered = side == Left && end.exists() ? combat["ext"]["recover"][tank.unique_id] : Value();
      EXPECT_EQ(tank.blood, end["blood"].whole() + recovered["add_blood"].whole()) << side << " " << pos;
      // The record lists survivors only, so a missing entry means a dead tank. Bosses are exempt.
      EXPECT_TRUE(tank.isBoss() || tank.dead == !end.exists()) << side << " " << pos;
      if (!end.exists()) continue;
      // Recovery can't lift morale above 4: an end of 3 with 2 recovered gives 4.
      EXPECT_EQ(tank.morale, std::min<int64_t>(4, end["morale"].whole() + recovered["add_morale"].whole()));
    }
  }
}

// Plays a record to its end, which may come only once, in frames of a length that is drawn by lot. About one frame in
// `skipsOneIn` also skips to the end of the wave; with 0 none does.
void playOut(Film& film, std::mt19937& random, unsigned skipsOneIn) {
  // Between 0.05 s and 1.04 s, so a frame can be shorter than the steps of an action or jump over
  // several of them.
  const double frame = 0.05 + random() % 100 / 100.0;
  // The limit of an hour on the fight's clock turns a fight that never ends into a failure instead
  // of a test that hangs.
  while (film.ends == 0 && film.clock.now() < 3600) {
    if (skipsOneIn && random() % skipsOneIn == 0) film.manager.skip();
    film.clock.advance(frame);
  }
  // A late skip and five more seconds would bring out a second end.
  film.manager.skip();
  film.pass(5);
  EXPECT_EQ(film.ends, 1);
}

TEST_F(Rounds, AThousandFightsEndOnceAndAsTheirRecordsSay) {
  Simulator simulator;
  std::mt19937 random;
  // Negative numbers stand for the samples: -1 is the first and -8 the last. From 0 on, the number
  // is the seed of a made-up fight, so SCOPED_TRACE names the fight that failed.
  for (int number = -int(std::size(kSamples)); number < 1000 && !HasFailure(); ++number) {
    SCOPED_TRACE(number);
    const Value combat = number < 0 ? sample(kSamples[-1 - number]) : simulator.fight(number);
    // Each fight is played twice: once undisturbed, and once with a skip in one of 1 to 100
    // frames, on average. The generator has its default seed, so a run can be repeated.
    for (unsigned skipsOneIn : {0u, 1 + unsigned(random() % 100)}) {
      Film film(combat);
      playOut(film, random, skipsOneIn);
      expectItsEnd(film, combat);
    }
  }
}

TEST_F(Rounds, AFightEndsAsItsRecordSaysThoughNothingCanBeShown) {
  const Uncaught errors;
  std::mt19937 random;
  for (const char* name : kSamples) {
    SCOPED_TRACE(name);
    for (const unsigned skipsOneIn : {0, 20}) {
      Film film(sample(name));
      // Set after the constructor, so what play() shows at once still succeeds; from here on each
      // drawing call throws.
      film.isBlank = true;
      playOut(film, random, skipsOneIn);
      expectItsEnd(film, sample(name));
    }
  }
  // Shows that drawing did fail; otherwise the test would prove no more than the one before.
  EXPECT_FALSE(errors.heard.empty());
}

TEST_F(Rounds, ADamagedRecordIsRefusedOrEndsOnce) {
  std::mt19937 random;
  int played = 0;
  for (const char* name : kSamples) {
    const Value whole = sample(name);
    for (int attempt = 0; attempt < 300 && !HasFailure(); ++attempt) {
      // The rarity rises from 5 to 104: the first attempts spoil about every fifth part of a
      // record, the last ones hardly one in a hundred. The latter still get read and so reach the
      // playback.
      const Value combat = damaged(whole, random, 5 + attempt / 3);
      if (!CombatRecord::read(combat)) continue;
      Film film(combat);
      // Even attempts run without a skip, odd ones skip in about every tenth frame.
      playOut(film, random, attempt % 2 * 10);
      ++played;
    }
  }
  // Of 2400 attempts at most, more than 2000 must have been played, so that the test can't pass by
  // refusing nearly everything.
  EXPECT_GT(played, 2000);
}
}  // namespace
