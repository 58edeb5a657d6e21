// A clan's escort, boss and skills, played against the local server.
#include "app/features.h"
#include "award/Price.h"
#include "core/Config.h"
#include "legion/LegionModel.h"
#include "legion/LegionService.h"
#include "legionmodes/Carray.h"
#include "legionmodes/LegionBoss.h"
#include "mail/MailService.h"
#include "rules/AwardType.h"
#include "tests/core/Visitor.h"
#include "tests/ui/TestScene.h"

using namespace legionmodes;

namespace {
// The player is a member of the computer's clan with this id (1 is the strongest), and it is seven in the evening.
struct ClanModes : SceneTest {
  TestGame game;
  Life screen;
  Value heard;
  // One callback serves all requests. It stores only replies that succeed, and it hangs on
  // `screen`, which therefore has to be declared before it.
  const Answer answer{screen, [this](const Value& reply) { heard = reply; }};

  explicit ClanModes(int clan = 1) {
    for (const char* words : {"/en", "/cn"}) assets().addFolder(DRAWN_FOLDER + std::string(words));
    stage.mailroom.keepStep();  // each delivery waits until all pictures have been read, so fights begin at once
    installFeatures({"player", "award", "tank", "battle", "storage"});
    game.server.pull("pass 75000");  // to seven in the next evening
    logInVisitor(game, 120);
    game.server.pull("clan " + std::to_string(clan) + " 10");
    game.server.pull("grant diamonds 1000");
  }
  ~ClanModes() override { endLogin(); }

  // Lets the answer arrive, and returns its reply; empty after a refusal.
  Value reply() {
    // Emptied first, because a refusal doesn't call the callback and an older reply would
    // otherwise pass for a new one.
    heard = {};
    game.mailroom.deliver();
    return heard;
  }
  static int64_t silver() { return award::balanceOf(AwardType::SILVER); }
};

struct YoungClan : ClanModes {
  YoungClan() : ClanModes(20) {}
};
}  // namespace

// Follows one escort from the choice of its load to its payment. Each request is followed by
// reply(), since the model changes only when the answer has been delivered.
TEST_F(ClanModes, AConvoyIsLoadedFindsItsTeamAndIsPaidOnce) {
  auto& escort = model<CarrayModel>();
  CarrayService::init(answer);
  ASSERT_TRUE(reply().exists());
  CarrayService::forceEscort(answer);
  EXPECT_FALSE(reply().exists()) << "nothing is loaded";
  CarrayService::appoint(answer), reply();
  EXPECT_EQ(escort.oldQuality, 1);
  CarrayService::confirmAppoint(answer), reply();
  EXPECT_TRUE(escort.testStatus());

  // Joining a team takes the escort out of the state that testStatus() reports, and leaving frees
  // the seat again: seat 1 of team 2 is 0 in the list below.
  CarrayService::joinTeam(2, 1, 0, answer), reply();
  EXPECT_FALSE(escort.testStatus());
  CarrayService::leaveTeam(answer), reply();
  CarrayService::getTeamList(answer), reply();
  EXPECT_EQ(escort.teamCount, 5);
  EXPECT_EQ(escort.teamList[2]["1"].whole(), 0);
  // The last argument names who is expected on the other seat. Here 0 claims that it is free, so
  // the server refuses; the next call passes the id from the list and succeeds.
  CarrayService::joinTeam(1, 2, 0, answer);
  EXPECT_FALSE(reply().exists()) << "somebody sits beside him";
  CarrayService::joinTeam(1, 2, escort.teamList[1]["1"].whole(), answer), reply();
  EXPECT_EQ(escort.left_escort_times, 2);

  const int64_t before = silver(), worth = CarrayModel::atRescours(escort.appointQuality)["award"][0]["num"].whole();
  // Asking before the time is up must not pay anything.
  CarrayService::init(answer), reply();
  EXPECT_EQ(silver(), before);
  game.server.pull("pass 1800");
  // Asked twice after half an hour, but the silver below is that of a single payment. Its factor
  // of 120 is the number that the login was given.
  for (int times = 0; times < 2; ++times) CarrayService::init(answer), reply();
  EXPECT_EQ(silver() - before, 120 * worth);

  CarrayService::confirmAppoint(answer), reply();
  CarrayService::forceEscort(answer), reply();
  EXPECT_EQ(escort.left_escort_times, 1);
}

TEST_F(ClanModes, ConvoysOfOtherClansAreListedByPagesAndRobbedTwiceAtMost) {
  auto& escort = model<CarrayModel>();
  CarrayService::init(answer), reply();
  EXPECT_EQ(escort.getPrePage(), 1);
  // More turns than there are pages: the page stops at the last one, 6, just as it stops at 1 when
  // going back.
  for (int turn = 0; turn < 9; ++turn) escort.getNextPage();
  ASSERT_EQ(escort.page, 6);
  CarrayService::getlist(escort.page, answer), reply();

  // The last entry of the last page is the weakest convoy, so that the two allowed robberies are
  // won and bring silver.
  const int64_t before = silver(), weakest = escort.list[escort.list.size() - 1]["id"].whole();
  for (const bool isAllowed : {true, true, false}) {
    CarrayService::plunder(weakest, answer);
    EXPECT_EQ(reply()["fight_result"].exists(), isAllowed);
  }
  EXPECT_GT(silver(), before);
  CarrayService::getLog(answer), reply();
  EXPECT_EQ(escort.log.size(), 2);

  // Even with no convoys at all the page falls back to 1, not to 0.
  escort.update(*Value::parse(R"({"escort_list":{"count":0}})"));
  EXPECT_EQ(escort.page, 1);
  EXPECT_EQ(escort.left_rob_times, 2);
}

TEST_F(ClanModes, TheBossIsFoughtOnTheStageAndItsRanksArePaidByMail) {
  auto& boss = model<LegionBossModel>();
  // Set before the first reply to show that fetching the boss leaves this field alone.
  boss.rank = 3;
  LegionBossService::get(answer);
  ASSERT_TRUE(reply().exists());
  ASSERT_EQ(boss.awardList.size(), 50);
  // Ranks start at 1 and the list at 0, so index 9 holds rank 10.
  EXPECT_EQ(boss.awardList[9]["rank"].whole(), 10);
  EXPECT_EQ(boss.rank, 3) << "the screen's own";
  LegionBossService::inspire(2, answer), reply();
  EXPECT_EQ(boss.attack_plus, 10);

  LegionBossService::attack(answer);
  EXPECT_EQ(reply()["fight_result"]["ext"]["total_hurt"].whole(), boss.my_hurt);
  EXPECT_GT(boss.my_hurt, 0);
  // Lets the fight play out in frames of half a second, delivering answers in between. The limit
  // of 300 steps ends the loop if no result ever appears; the check below then fails.
  for (int step = 0; step < 300 && !stage.scene()->find("BattleResultView"); ++step)
    game.mailroom.deliver(), stage.frame(0.5);
  EXPECT_TRUE(stage.scene()->find("BattleResultView"));

  LegionBossService::attack(answer);
  EXPECT_FALSE(reply().exists()) << "his tanks are reloading";
  // Ends the waiting time, so the refusal further down can't come from reloading tanks.
  LegionBossService::reset(answer), reply();
  EXPECT_EQ(boss.cd, 0);

  // Four hours on from seven in the evening, the boss is gone and the rewards for its ranks have
  // been sent.
  game.server.pull("pass 14400");
  LegionBossService::attack(answer);
  EXPECT_FALSE(reply().exists()) << "it has left";
  mail::MailService::receiveAllMails(answer);
  EXPECT_NE(reply().json().find(R"("id":27)"), std::string::npos) << heard;
}

// Clan 20 is far weaker than clan 1, with which the other tests play: looking succeeds and
// attacking is refused.
TEST_F(YoungClan, MayLookAtTheBossButNotFightIt) {
  LegionBossService::get(answer);
  EXPECT_TRUE(reply().exists());
  LegionBossService::attack(answer);
  EXPECT_FALSE(reply().exists());
}

TEST_F(ClanModes, SkillsAreFetchedAndTheirCostsAddUp) {
  legion::LegionService::getSkillMain(answer);
  ASSERT_TRUE(reply().exists());
  // There has to be a level for each skill in the table, also for those that the clan hasn't
  // raised.
  EXPECT_EQ(legion::clan().skillLevels.size(), config("legion_skill").size());
  EXPECT_EQ(config("legion_skill_level")[130]["contribution_num_1"].whole(), 197328);
  EXPECT_EQ(config("legion_skill_level")[137]["silver_num_4"].whole(), 453192000);
}
