// The challenge modes without screens, played against the local server, and what the models of the other two make of
// replies and tables.
#include "app/features.h"
#include "award/Price.h"
#include "battle/BattleModel.h"
#include "challenge/ClassicBattle.h"
#include "challenge/Invade.h"
#include "challenge/Ladders.h"
#include "challenge/WorldBoss.h"
#include "core/Config.h"
#include "player/UserInfoModel.h"
#include "rules/FeatureAwards.h"
#include "tank/GarageModel.h"
#include "tests/core/Visitor.h"
#include "tests/ui/TestScene.h"

using namespace challenge;

namespace {
// The result of the parser is dereferenced unchecked, so the text must be valid JSON.
Value json(const char* text) { return *Value::parse(text); }

// A visitor of level 60, at an hour when the world boss can be fought.
struct Challenges : SceneTest {
  TestGame game;
  // Members are built in the order of their declaration, and `answer` takes `screen`, so it has to
  // stay below it.
  Life screen;
  Value heard;
  const Answer answer{screen, [this](const Value& reply) { heard = reply; }};

  Challenges() {
    for (const char* words : {"/en", "/cn"}) assets().addFolder(DRAWN_FOLDER + std::string(words));
    stage.mailroom.keepStep();  // each delivery waits until all pictures have been read, so fights begin at once
    installFeatures({"player", "award", "tank", "battle", "storage", "soul", "passenger"});
    game.server.pull("pass 50000");  // to the next noon
    logInVisitor(game, 60);
    // Granted after the login, to the visitor who has just been logged in. The raid of the soul
    // road, for one, takes 130 of them.
    game.server.pull("grant diamonds 1000");
  }
  ~Challenges() override { endLogin(); }

  // Lets the answer arrive, and returns its reply; empty after a refusal.
  Value reply() {
    // Without this, the reply to an earlier request would still be here after a refusal and pass
    // for an answer.
    heard = {};
    game.mailroom.deliver();
    return heard;
  }
  // Tests compare this balance before and after a step, so what the visitor owned at first doesn't
  // matter.
  static int64_t fragments() { return award::balanceOf(AwardType::TYPE_SOUL_FRAGMENT); }

  // Runs the stage for up to 300 steps of half a second, 150 seconds of play, and gives up with
  // false if no result has appeared by then.
  bool playsToItsResult() {
    for (int step = 0; step < 300; ++step) {
      game.mailroom.deliver();
      stage.frame(0.5);
      if (stage.scene()->find("BattleResultView")) return true;
    }
    return false;
  }
};
}  // namespace

TEST_F(Challenges, TheBossIsInspiredAgainstAndFoughtOnTheStage) {
  const auto& boss = model<WorldBossModel>();
  WorldBossService::getList(answer);
  ASSERT_TRUE(reply().exists());
  // `boss` is a reference to the model, which changes with the replies, so the blood has to be
  // copied before the attack.
  const int64_t blood = boss.left_blood;
  WorldBossService::inspire(2, answer);
  reply();
  EXPECT_EQ(boss.attack_plus, 10);
  EXPECT_EQ(boss.left_blood, blood);
  EXPECT_EQ(boss.list.size(), 10);

  WorldBossService::attack(answer);
  EXPECT_EQ(reply()["fight_result"]["ext"]["total_hurt"].whole(), boss.my_hurt);
  EXPECT_GT(boss.my_hurt, 0);
  EXPECT_EQ(boss.left_blood, blood - boss.my_hurt);
  EXPECT_TRUE(playsToItsResult());

  // The attack has left a waiting time, which the reset brings back to 0.
  EXPECT_GT(boss.cd, 0);
  WorldBossService::reset(answer);
  reply();
  EXPECT_EQ(boss.cd, 0);
  WorldBossService::refresh(answer);
  EXPECT_TRUE(reply()["server_time"].exists());

  ASSERT_EQ(boss.awardList.size(), 18);
  // Row 10 begins with rank 11, so the rows before it stand for single ranks. From there on a row
  // can span several.
  for (const auto& [row, first] : {std::pair{0, "1"}, {10, "11~15"}})
    EXPECT_TRUE(boss.awardList[row].range.ends_with(first));
  EXPECT_NE(boss.awardList[17].range.find("501"), std::string::npos);
}

TEST_F(Challenges, AHeroClimbsAndHisFightIsWatched) {
  auto& hero = model<SingleHeroModel>();
  SingleHeroService::get(answer);
  ASSERT_TRUE(reply().exists());
  SingleHeroService::attack(1, 1, answer);
  EXPECT_FALSE(reply().exists()) << "no tank is chosen";
  SingleHeroService::lineup(model<tank::GarageModel>().tankAt(1)->unique_id, answer);
  reply();
  const int64_t before = fragments();
  // The reply is fetched after each attack, so that one fight is settled before the next is asked
  // for.
  for (int id = 1; id <= 3; ++id) SingleHeroService::attack(id, 1, answer), reply();
  EXPECT_EQ(fragments() - before, 22 + 24 + 26);
  // Checkpoints 1 to 3 filled the first page, so the list now begins with 4, on page 2.
  EXPECT_EQ(hero.getPageList().front()["checkpoint_id"].whole(), 4);

  // A page beyond the end becomes the last one, which holds a single entry. The reply to the
  // purchase then leads back to page 2, where the hero stands.
  hero.setPage(99);
  EXPECT_EQ(hero.getPageList().size(), 1);
  SingleHeroService::buy(answer);
  reply();
  EXPECT_EQ(hero.page, 2);
  EXPECT_EQ(hero.left_free_times, 3);

  SingleHeroService::getRankList(answer);
  SingleHeroService::getList(2, answer);
  // One delivery answers both requests: the rank comes from the first, the list of fights from the
  // second.
  reply();
  EXPECT_EQ(hero.myrank["rank"].whole(), 1);
  SingleHeroService::video(2, hero.playList[0]["kid"].whole(), answer);
  ASSERT_TRUE(battle::playBattle(reply()["fight_result"]));
  EXPECT_EQ(hero.playList.size(), 1);
  EXPECT_TRUE(playsToItsResult());
}

TEST_F(Challenges, ASoldiersRunReachesItsFirstChest) {
  const auto& war = model<SoldiersWarModel>();
  game.server.pull("vip 12");
  SoldiersWarService::get(answer);
  reply();
  EXPECT_EQ(war.current_id, 1);
  EXPECT_GT(war.vip_buy_times, 0);
  SoldiersWarService::start(answer);
  reply();
  Value last;
  for (int id = 1; id <= 10; ++id) {
    // The index counts within groups of five: checkpoint 5 gives 5, and checkpoint 6 gives 1
    // again.
    EXPECT_EQ(war.getCurrentIdx(), (id - 1) % 5 + 1);
    SoldiersWarService::chanllenge(answer);
    last = reply();
  }
  EXPECT_EQ(war.current_id, 11);
  // The tenth win opens chest 1. Its award is found in the battle model's list, and neither in the
  // reply nor in `war`.
  EXPECT_EQ(model<battle::BattleModel>().awardList.size(), war.getChestById(1)["first_award"].size());
  EXPECT_FALSE(last["award"].exists() || war.award.exists());
  // current_id has already moved on to 11, so the options are asked for the checkpoint that was
  // fought, 10.
  ASSERT_TRUE(battle::playBattle(last["fight_result"], war.fightOptions(10)));
  EXPECT_TRUE(playsToItsResult());

  SoldiersWarService::reset(answer);
  reply();
  SoldiersWarService::start(answer);
  EXPECT_FALSE(reply().exists()) << "one run is free";
  SoldiersWarService::buy(answer);
  reply();
  EXPECT_EQ(war.left_buy_times, 1);
  SoldiersWarService::getFightPower(answer, 10);
  EXPECT_GT(reply()["fight_power"].whole(), 0);
}

TEST_F(Challenges, ASoulRaidCostsWhatTheModelSaid) {
  const auto& road = model<SoulRoadModel>();
  SoulRoadService::get(answer);
  ASSERT_TRUE(reply().exists());
  SoulRoadService::attack(1, answer);
  ASSERT_TRUE(battle::playBattle(reply()["fight_result"]));
  EXPECT_TRUE(playsToItsResult());
  // The win moves scene 1 on to its second checkpoint and leaves scene 2 at its first.
  EXPECT_EQ(road.getCurrentIdx(1), 2);
  EXPECT_EQ(road.getCurrentIdx(2), 1);
  const Checkpoints first = road.getCheckPointByScene(1);
  EXPECT_TRUE(first[0]["complete"].flag() && first[1]["current"].flag() && !first[1]["complete"].flag());
  // With one fight already made, nine more are free. The tenth costs 2, the next two 10 together,
  // and twenty come to 130.
  for (const auto [fights, price] : {std::pair{9, 0}, {10, 2}, {12, 12}, {20, 130}})
    EXPECT_EQ(road.getAutoFightCost(fights), price);

  // Both balances are read before the raid. The daily award is drawn later, so it can't mix with
  // the fragments that the twenty fights bring.
  const int64_t diamonds = player::commander().diamond, before = fragments();
  SoulRoadService::raids(json(R"({"checkpoint_id": 1, "times": 20})"), answer);
  EXPECT_EQ(reply()["list"].size(), 20);
  EXPECT_EQ(diamonds - player::commander().diamond, 130);
  EXPECT_EQ(fragments() - before, 20 * road.atCheckpoint(1)["num"].whole());
  SoulRoadService::buy(answer);
  reply();
  EXPECT_EQ(road.left_buy_times, 1);

  SoulRoadService::drawAward(1, answer);
  EXPECT_EQ(reply()[0]["num"], road.atCheckpoint(1)["daily_award"][0]["num"]);
  // The daily award can be drawn once; the second request is refused and leaves the reply empty.
  SoulRoadService::drawAward(1, answer);
  EXPECT_FALSE(reply().exists());
}

TEST_F(Challenges, ClassicCardsSkipEmptySlotsAndKeepUntoldCounters) {
  auto& battles = model<ClassicBattleModel>();
  battles.init(json(R"({"is_free": 1, "red_heart_num": 4, "list": []})"));
  // This reply names neither is_free nor red_heart_num, so both keep the values from init(). Of
  // its two cards, 7 gets no entry in cardList.
  battles.update(json(R"({"update_list": {"list": [{"id": 7}, {"id": 10060, "color": 9}]}})"));
  EXPECT_EQ(battles.is_free, 1);
  EXPECT_EQ(battles.red_heart_num, 4);
  ASSERT_EQ(battles.cardList.size(), 1);
  const Value& row = config("classicbattle")[10060];
  // The test rests on award1 being empty in this row: the card then shows the first item of
  // award2, award3 and award4, with no gap in front.
  ASSERT_EQ(row["award1"].size(), 0);
  EXPECT_EQ(battles.cardList[0].awards_show, Value::list({row["award2"][0], row["award3"][0], row["award4"][0]}));
}

TEST_F(Challenges, TheInvasionsChestFollowsTheWins) {
  struct Case {
    const char* state;
    RewardStatus chest;
    int value;
  };
  // Three wins make the chest claimable. The "2" sent as text counts like a number, and 999 counts
  // as a win but adds nothing to the value, which stays 27. Once claimed, the chest is worth 0.
  for (const Case& c : {Case{R"({"is_receive": 1})", RewardStatus::Unreached, 0},
                        Case{R"({"win_list": [1, 2]})", RewardStatus::Unreached, 27},
                        Case{R"({"win_list": [1, "2", 999]})", RewardStatus::Claimable, 27},
                        Case{R"({"win_list": [1, 2, 3], "is_receive": 1})", RewardStatus::Claimed, 0}}) {
    // The whole state is replaced, so nothing of one case reaches the next.
    model<InvadeModel>().fightData = json(c.state);
    EXPECT_EQ(model<InvadeModel>().chest(), c.chest) << c.state;
    EXPECT_EQ(model<InvadeModel>().chestValue(), c.value) << c.state;
  }
}
