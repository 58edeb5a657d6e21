// Fights on the stage: the controls, how the guide stops and continues them, what is left at the end, and the way out.
#include "app/features.h"
#include "battle/BattleConfig.h"
#include "battle/BattleModel.h"
#include "battle/TankActor.h"
#include "battle/playBattle.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/LoginSteps.h"
#include "core/TextUtil.h"
#include "engine/Layout.h"
#include "tests/TestStorage.h"
#include "tests/battle/Records.h"
#include "tests/engine/TestFolder.h"
#include "tests/engine/Uncaught.h"
#include "tests/ui/TestScene.h"
#include "ui/BattleScene.h"

using namespace battle;

namespace {
// Runs whole fights on a stage and works them through their buttons and events. start() calls
// playBattle() and waits for the scene, watch() also plays up to the first action and listens for
// hints, and leave() goes on until the result can be tapped away, then checks that each started
// fight has returned once. The fixture is itself the HintLine and turns reported faults into
// failures. Tests that keep or replace the scene do without leave(), whose checks wouldn't fit
// them.
struct BattleScreen : SceneTest, HintLine {
  TestStorage storage;
  std::string hinted;
  int starts = 0, returns = 0;
  const FaultListener former = setFaultListener([](const std::string& fault) { ADD_FAILURE() << fault; });

  BattleScreen() {
    assets().addFolder(DRAWN_FOLDER "/en");
    dru.storage = &storage;
    stage.mailroom.keepStep();
    installFeatures({"player", "battle"});
    logIn(0);
  }
  // The scene goes first, while login, storage and guide that it may use are still there. dru
  // holds pointers to the storage and, after watch(), to this fixture, so it must be emptied
  // before they are destroyed.
  ~BattleScreen() override {
    change(make<Scene>());
    setFaultListener(former);
    endLogin();
    guideGate() = {};
    dru = {};
  }

  // The kid 7 also appears in the key tank_speed_7 and marks the player's own tanks in the
  // reports. Level 40 counts where a record has no usable level. A test may call this again for
  // another VIP level.
  void logIn(int vipLevel) {
    startLogin("cid", "sign");
    passLogin(*Value::parse(
        fillIn(R"({"main": {"baseinfo": {"level": 40, "kid": 7}, "recharge": {"vip_level": %d} } })", vipLevel)));
  }
  void show(const std::string& words, float) override { hinted = words; }

  // Lets time pass without drawing, because these tests only look at nodes.
  void pass(double seconds, double frame = 0.1) {
    // Repeated subtraction leaves a tiny rest: 1 less ten times 0.1 is about 1e-16, not 0.
    // Compared with zero, that would add an eleventh frame.
    for (; seconds > 1e-6; seconds -= frame) stage.advance(frame);
  }
  bool start(const Value& combat, bool isReport = false) {
    // A refused fight isn't counted, because its then isn't expected to run.
    const bool began = playBattle(combat, {.isReport = isReport, .then = [this] { ++returns; }});
    starts += began;
    for (int frames = 0; began && !isFighting() && frames < 100; ++frames) pass(0.1);  // waits for the fight's pictures
    pass(0.2);
    return began;
  }
  void watch(const Value& combat) {  // starts a fight and plays it until its first action has begun
    // A failed ASSERT leaves only this function; the test itself goes on.
    ASSERT_TRUE(start(combat));
    pass(3.5);
    // Set after the start, so that only hints which the test itself provokes are recorded.
    dru.hint = this;
    hinted.clear();
  }
  bool isFighting() const { return dynamic_cast<BattleScene*>(stage.scene()); }
  bool hasResult() const { return runningScene().dialogStack.size() > 0; }
  Node* find(std::string_view name) const { return stage.scene()->find(name); }
  void tap(Point at) {
    stage.touch(Touch::Began, at);
    stage.touch(Touch::Ended, at);
    pass(0.1);
  }
  // A node's position is relative to its parent, so the parent converts it for the touch.
  void tap(std::string_view name) { tap(find(name)->parent()->toStage(find(name)->position())); }

  void leave() {
    // At most 2000 steps of half a second, so a fight without an end fails below instead of
    // hanging. The result ignores early taps, hence one in each step until the scene changes; it
    // may change during pass(), which is why isFighting() is asked again.
    for (int frames = 0; isFighting() && frames < 2000; ++frames) {
      pass(0.5, 0.5);
      if (isFighting() && hasResult()) tap(Point{640, 10});
    }
    pass(1);
    ASSERT_FALSE(isFighting());
    // Each fight that has started must have called its then exactly once, and the speed must be
    // back to normal for whatever comes next.
    EXPECT_EQ(returns, starts);
    EXPECT_EQ(stage.speed, 1);
  }
};

TEST_F(BattleScreen, DoubleSpeedNeedsALeftCommanderOfLevel5AndIsRemembered) {
  struct Case {
    const char* when;
    Value level;
    int stored;
    float atFirst, afterATap;
    int storedThen;
  };
  // Stored 1 stands for normal speed and 2 for the faster one, and the 3 in the second case counts
  // as faster too. The left commander's level decides, as a number or as text; from "?" no level
  // can be read, so the player's own 40 counts. At level 4 the faster speed isn't restored, and
  // the tap gives a hint and stores 1.
  for (const Case& c : {Case{"for the first time", 5, 0, 1, 1.5f, 2}, Case{"remembered", "5", 3, 1.5f, 1, 1},
                        Case{"too low", 4, 2, 1, 1, 1}, Case{"the player's own level", "?", 2, 1.5f, 1, 1}}) {
    SCOPED_TRACE(c.when);
    storage.write("tank_speed_7", c.stored);
    Value combat = sample("recovery");
    combat["start"]["left"]["user"]["level"] = c.level;
    watch(combat);
    EXPECT_EQ(stage.speed, c.atFirst);
    tap("speedBtn");
    EXPECT_EQ(stage.speed, c.afterATap);
    EXPECT_EQ(hinted, c.atFirst == c.afterATap ? text(5002_text) : "");
    EXPECT_EQ(storage.read("tank_speed_7").whole(), c.storedThen);
    leave();
  }
}

TEST_F(BattleScreen, AReportTellsWhoHasWonAndToEachSideItsOwnOutcome) {
  struct Case {
    int is_win;
    const char* himself;  // the side on which the player fights; empty if he only watches
    bool isWin;
    std::string outcome;
  };
  // With is_win 2 nobody has won: either side sees a defeat, but one who only watches sees a
  // victory. With 1 the left has won and with 0 the right, whichever side the player is on.
  for (const Case& c :
       {Case{1, "left", true, "Left"}, Case{1, "right", false, "Left"}, Case{0, "right", true, "Right"},
        Case{2, "left", false, "Nobody"}, Case{2, "right", false, "Nobody"}, Case{2, "", true, "Nobody"}}) {
    SCOPED_TRACE(fillIn("%d %s", c.is_win, c.himself));
    Value combat = sample("recovery");
    const bool isMarked = c.is_win == 1;  // else only the caller knows that it is a report
    combat["ext"]["is_history"] = int(isMarked);
    combat["end"]["is_win"] = c.is_win;
    for (const auto& [side, name] : {std::pair("left", "Left"), {"right", "Right"}}) {
      combat["start"][side]["user"]["nickname"] = name;
      // Loops over a copy, because the body writes into the same tanks. The kid 7 puts the player
      // on that side; with an empty himself no side gets it.
      for (const auto& [position, tank] : Value(combat["start"][side]["tank"]).fields())
        combat["start"][side]["tank"][position]["kid"] = side == std::string(c.himself) ? 7 : 8;
    }
    ASSERT_TRUE(start(combat, !isMarked));
    EXPECT_EQ(model<BattleModel>().record->isWin, c.isWin);
    EXPECT_EQ(model<BattleModel>().options.outcome, c.outcome + " has won.");
    leave();
  }
}

TEST_F(BattleScreen, OnlyACampaignFightMayRefuseToBeSkipped) {
  struct Case {
    int fightType, vipLevel, skip;
    bool skips;
  };
  // VIP level 3 is the first that may skip a campaign fight, unless the record itself allows it
  // with skip 1. Fight type 3 needs neither.
  for (const Case& c : {Case{1, 2, 0, false}, Case{1, 3, 0, true}, Case{1, 0, 1, true}, Case{3, 0, 0, true}}) {
    logIn(c.vipLevel);
    Value combat = sample("recovery");
    combat["fight_type"] = c.fightType;
    combat["ext"]["skip"] = c.skip;
    watch(combat);
    tap("skipBtn");
    // A skip shows the damage at once as tip nodes, so such a node tells that the skip has worked.
    EXPECT_EQ(find("tip") != nullptr, c.skips) << c.vipLevel;
    EXPECT_EQ(hinted, c.skips ? "" : text(5003_text));
    if (!c.skips) {
      // Time for the fight to end by itself and for its result to offer the replay.
      pass(6);
      tap("replayBtn");
      pass(3.5);
      tap("skipBtn");
      EXPECT_TRUE(find("tip")) << "who has seen it once may skip it";
    }
    leave();
  }
}

TEST_F(BattleScreen, BeginsInTimeWhereFramesAreLong) {
  constexpr double kFrame = 60 / 138. / 2;  // at half a beat each, frames that miss one beat miss them all
  ASSERT_TRUE(start(sample("recovery")));
  double waited = 0;
  // The header marks the beginning. A beat lasts about 0.435 s, so 2.2 s leave room for five of
  // them; the limit of 20 s merely keeps the loop finite.
  for (; !find("BattleHeader") && waited < 20; waited += kFrame) pass(kFrame, kFrame);
  EXPECT_LT(waited, 2.2);
  leave();
}

TEST_F(BattleScreen, NoTapGetsThroughTheFilmOfACompatSkill) {
  watch(sample("saturation"));
  ASSERT_TRUE(find("CompatSkillView"));
  EventUtil::add(COMPAT_SKILL_END, login().life, [](const Value&) { tell("film ends"); });
  EventUtil::add(SHAKE, login().life, [](const Value& side) { tell("shakes " + side.text()); });
  // The tap falls on the film that covers the controls, so the speed stays. The same tap works
  // once the film has ended.
  tap("speedBtn");
  EXPECT_EQ(stage.speed, 1);
  // While the film runs, the attack's effects must not have begun behind it.
  EXPECT_FALSE(find("att_fx_1") || find("att_fx_10") || find("att_fx_11"));
  pass(2.5);
  // The order matters: first the film ends, then the hit shakes the right side.
  EXPECT_EQ(story(), "film ends shakes 2");
  tap("speedBtn");
  EXPECT_EQ(stage.speed, 1.5f);
  leave();
}

TEST_F(BattleScreen, TheGuideSaysWhenItBeginsAndWhenTheResultComes) {
  int steps = 0;
  dru.isNoviceGuide = true;
  guideGate().done = [&](const std::string& what) { steps += what == "the fight stops"; };
  ASSERT_TRUE(playBattle(sample("recovery"), {.replacesScene = true}));
  // In the guide the fight waits for BATTLE_PLAY, so even after 10 s there is no header, while the
  // speed button is already a target.
  pass(10);
  EXPECT_FALSE(find("BattleHeader"));
  EXPECT_EQ(guideGate().targets[kSpeedButton].get(), find("speedBtn"));
  EventUtil::dispatch(BATTLE_PLAY);
  pass(15);
  EXPECT_FALSE(find("skipBtn")->visible());
  EXPECT_EQ(steps, 1);
  // In the guide the fight is over by now, yet it stays on the stage and shows no result of its
  // own, so leave() can't be used here.
  EXPECT_TRUE(isFighting() && !hasResult());
}

// The ground carries a wreck out of sight, where it is removed. A reinforcement that stands in its place by then must
// stay.
TEST_F(BattleScreen, AfterAllTheShakingTheSurvivorsStandInTheirPlacesAndNothingElseIsLeft) {
  dru.isNoviceGuide = true;  // so that the fight stays on the stage when it has ended
  for (const char* name : {"relief", "shots", "buffs", "waves"}) {
    SCOPED_TRACE(name);
    const Value combat = sample(name);
    watchBattle(combat, {.replacesScene = true});
    pass(1);
    EventUtil::dispatch(BATTLE_PLAY);
    // The guide can stop a fight more than once. A BATTLE_CONTINUE each second gets it going again
    // soon, and those that come while it runs must do no harm.
    for (int second = 0; second < 40; ++second) pass(1), EventUtil::dispatch(BATTLE_CONTINUE);
    // A record in waves has no start of its own, so its final end is taken from the third wave.
    const Value& end = (combat["start"].exists() ? combat : combat["fight"][2])["end"];
    for (Side side : {Left, Right}) {
      for (int pos = 1; pos <= kPositions; ++pos) {
        const Node* tank = find(side == Left ? "leftField" : "rightField")->find(fillIn("tank%d", pos));
        ASSERT_EQ(tank != nullptr, end[side == Left ? "left" : "right"]["tank"][pos].exists()) << side << pos;
        if (!tank) continue;
        const Point off = tank->position() - BattleConfig::gridPoint({side, pos}, stage.size().width);
        // Tanks drift about their places, so a distance of up to 25 is allowed, with a little room
        // for rounding.
        EXPECT_LE(std::hypot(off.x, off.y), 25.1f);
      }
    }
    for (const char* passing : {"tip", "wreck", "crater", "buff_fx_fangyu", "def_fx_10", "tank_fx_dust", "tracer"})
      EXPECT_FALSE(find(passing)) << passing;
    // Takes the fight off the stage, as it wouldn't leave by itself in the guide.
    change(make<BaseScene>());
  }
}

TEST_F(BattleScreen, TheLongestNumberStaysWithinTheWindow) {
  Value combat = sample("world_boss");
  // One boss at position 6 that falls from 9 blood to 1. So small a loss can't make a wide number;
  // the width has to come from total_hurt.
  combat["start"]["right"]["tank"] = *Value::parse(R"({"6": {"tank_id": 59, "blood": 9}})");
  combat["end"]["right"]["tank"] = *Value::parse(R"({"6": {"blood": 1}})");
  combat["ext"]["total_hurt"] = 2'000'000'000;
  watch(combat);
  tap("skipBtn");
  const Node* tip = find("rightField")->find("tip");
  ASSERT_TRUE(tip);
  // The position is the number's middle, so half its width leads to its right edge, which must
  // touch the window's edge and not pass it.
  EXPECT_FLOAT_EQ(tip->position().x + tip->size().width / 2, stage.size().width);
  leave();
}

TEST_F(BattleScreen, ATankThatRetreatsTakesItsLastNumberAlong) {
  watch(sample("relief"));
  const Node& field = *find("rightField");
  // Waits up to 10 s for the first number on the right, then one second more, in which the tank
  // drives off.
  for (int frames = 0; !field.find("tip") && frames < 100; ++frames) pass(0.1);
  pass(1);
  ASSERT_TRUE(field.find("tip"));
  const float tankX = field.find("tank1")->position().x;
  // The tank must be well away from its place; otherwise a number that stayed behind would also be
  // near it.
  EXPECT_GT(tankX, BattleConfig::gridPoint({Right, 1}, stage.size().width).x + 100);
  EXPECT_NEAR(field.find("tip")->position().x, tankX, 80);  // the tank drifts about its place by chance
  leave();
}

TEST_F(BattleScreen, StandsStillInAPauseWithTracksAndShells) {
  std::map<std::string, int64_t> ends;
  for (const char* end : {ACTION_END, ROUND_END, BATTLE_END})
    EventUtil::add(end, login().life, [&ends, end](const Value&) { ++ends[end]; });
  const Value combat = sample("shots");
  watch(combat);
  Node& field = *find("leftField");
  auto& tank = dynamic_cast<TankActor&>(*field.find("tank1"));
  tank.showTrack();
  pass(0.7);
  // Track and shell are started by hand, so that both are surely there when the pause begins.
  tank.playShell();
  ASSERT_TRUE(field.find("track") && find("shell"));

  const float speed = stage.speed;
  EventUtil::dispatch(BATTLE_PAUSE);
  const Point before = field.find("track")->position();
  // A tap on the speed button during the pause must not set the fight going, but the choice has to
  // take effect with BATTLE_RESUME.
  tap("speedBtn");
  pass(20);
  EXPECT_TRUE(find("shell"));
  EXPECT_EQ(field.find("track")->position(), before);
  EventUtil::dispatch(BATTLE_RESUME);
  EXPECT_NE(stage.speed, speed) << "he has chosen another one meanwhile";
  tank.hideTrack();
  // What the pause held must afterwards finish and vanish, not stay frozen.
  pass(8);
  EXPECT_FALSE(field.find("track") || find("shell"));
  leave();
  int64_t actions = 0;
  for (const Value& round : combat["fight"].items()) actions += int64_t(round["battle"].size());
  // Each action ends once, pause or not. The last round has no ROUND_END, since BATTLE_END comes
  // in its place, so there is one fewer than rounds.
  EXPECT_EQ(ends, (std::map<std::string, int64_t>{
                      {ACTION_END, actions}, {ROUND_END, int64_t(combat["fight"].size()) - 1}, {BATTLE_END, 1}}));
}

TEST_F(BattleScreen, AModuleDirectsATankWithAllThatBelongsToIt) {
  dru.isNoviceGuide = true;  // so that the fight waits for BATTLE_PLAY
  watchBattle(sample("shots"), {.replacesScene = true});
  pass(3);
  Node& field = *find("leftField");
  auto& tank = dynamic_cast<TankActor&>(*field.find("tank1"));
  // The hit point's distance from the tank's position at rest is kept in hit, so the difference
  // gives just how far the body is thrown back, wherever the tank has driven.
  const auto thrownBack = [&tank, hit = tank.hitPoint() - tank.position()] {
    return (tank.hitPoint() - tank.position() - hit).x;
  };
  tank.shoot(230, 1);
  pass(0.4);
  // Stopped in the middle, the recoil must not swing back: after 2 s the body is still displaced
  // by more than 5.
  tank.stopRecoil();
  pass(2);
  const float kept = thrownBack();
  EXPECT_GT(kept, 5);
  tank.skill_334_from();
  EXPECT_TRUE(field.find("buff_fx_allbaoji"));

  const float before = tank.hitPoint().x;
  const auto signsAhead = [&] { return field.find("signs1")->position().x - tank.position().x; };
  const float ahead = signsAhead();
  tank.move(BattleConfig::Back, 1, 200, [] { tell("arrived"); });
  // The drive has to take between 0.8 s and 1.2 s, and its callback must come at the end, not at
  // the start.
  pass(0.8);
  EXPECT_EQ(story(), "");
  pass(0.4);
  EXPECT_EQ(story(), "arrived");
  // The hit point, the kept recoil and the signs must all have moved with the tank; the tolerances
  // leave room for its drift.
  EXPECT_NEAR(thrownBack(), kept, 10);
  EXPECT_NEAR(tank.hitPoint().x, before - 187, 50) << "beside its drift";
  EXPECT_NEAR(signsAhead(), ahead, 10);
}

TEST_F(BattleScreen, ItsGainsLeaveWithAFight) {
  auto& battle = model<BattleModel>();
  battle.takeGains(
      *Value::parse(R"({"combat": {"fight_type": 3}, "user_exp": {"add_exp": 9}, "award": [{"type": 3, "num": 50}]})"));
  watch(sample("shots"));
  tap("skipBtn");
  // The award is still there after the skip, since the result has to show it. Leaving the fight
  // clears it, so that the next one starts without it.
  EXPECT_EQ(battle.awardList.size(), 1u);
  leave();
  EXPECT_EQ(battle.awardList.size(), 0u);
  EXPECT_EQ(battle.add_exp, 0);
}

TEST_F(BattleScreen, AFightMayLoseItsSceneAtAnyMoment) {
  watch(sample("shots"));
  // While a fight is on the stage, another one must be refused.
  EXPECT_FALSE(playBattle(sample("shots")));
  stage.replaceScene(make<BaseScene>());
  pass(20, 2);
  // A fight whose scene was taken away must not call then, which would lead the player away from
  // the new scene. Therefore leave() isn't used.
  EXPECT_EQ(returns, 0);
}

// Each file in turn is damaged, so that reading it throws, and every reported fault throws as if memory had run out.
TEST_F(BattleScreen, AFightFindsItsEndWhateverOfItCannotBeShown) {
  const Uncaught errors;
  // Layouts must be read from their files again each time, or one kept from an earlier fight would
  // hide the damaged file.
  layoutSettings().readsAnew = true;
  for (const char* file : {"csd/view/battle/BattleView.xml", "csd/view/battle/BattleHeader.xml",
                           "csd/view/battle/BattleResultView.xml", "fx/tank/tank_fx_lvdaiyan.effect",
                           "fx/tank/tank_fx_dust.effect", "fx/skill/dz_fx_1.effect", "fx/skill/def_fx_11.effect"}) {
    SCOPED_TRACE(file);
    TestFolder damaged;
    damaged.write(file, "<");
    // Replaces the fixture's listener, for which each fault is a failure. Here faults are wanted,
    // and their report fails as well.
    setFaultListener([](const std::string&) { throw std::bad_alloc(); });
    // Effects are kept by name, which is the path without its ending, as in fx/tank/tank_fx_dust.
    // Forgotten, the effect has to be read anew.
    Effect::forget(std::string(file).substr(0, std::string(file).find('.')));
    const size_t before = errors.heard.size();
    ASSERT_TRUE(start(sample("saturation")));
    leave();
    // Proves that the damaged file was really needed in this fight.
    EXPECT_GT(errors.heard.size(), before);
  }
  layoutSettings().readsAnew = false;
}

TEST_F(BattleScreen, EveryRecordHasAWayOutHoweverDamaged) {
  Simulator simulator;
  std::mt19937 random;
  const Value kept[] = {sample("relief"), sample("buffs"), sample("waves"), sample("world_boss"), sample("clan_boss")};
  for (int number = 0; number < 14 && !HasFailure(); ++number) {
    SCOPED_TRACE(number);
    // Numbers 0 to 2 give undamaged fights with the seeds 0, 4 and 8. From 3 on the samples take
    // turns, with a rarity from 9 up to 39, so the damage gets thinner.
    const Value combat = number < 3 ? simulator.fight(number * 4) : damaged(kept[number % 5], random, number * 3);
    if (!start(combat)) {
      // A refused record must leave the present scene in place.
      EXPECT_FALSE(isFighting());
      continue;
    }
    pass(3.5, 0.5);
    // Odd numbers run up to 7 s longer, so the taps meet fights at various moments, perhaps after
    // their end.
    if (number % 2) pass(random() % 8, 0.5);
    for (const char* button : {"speedBtn", "skipBtn"})
      if (isFighting() && !hasResult() && random() % 2) tap(button);
    leave();
  }
}
}  // namespace
