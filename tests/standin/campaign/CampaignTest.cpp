// The campaign as the server keeps it: what it pays, and what it refuses whatever a client shows.
#include "standin/campaign/Campaign.h"

#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "standin/Game.h"
#include "standin/Tables.h"

namespace {
// The tests lean on what the tables hold at these rows: the attempts at 5 are limited by the day,
// 34 ends both scene 4 and chapter 1, and nothing follows 754.
constexpr int kFirstElite = 5, kLastOfChapterOne = 34, kLast = 754;

struct Campaign : testing::Test {
  Game game;

  // Makes `checkpoint` the next one to be fought: standingBefore(34) notes 33 wins. This replaces
  // the progress that enlist() gave him for his level, so `level` decides only how strong he is.
  // It has to be set before enlist().
  Commander& standingBefore(int checkpoint, int level = 60) {
    game.newcomers.level = level;
    Commander& commander = game.enlist();
    commander["campaign"] = Value::record({{"won", checkpoint - 1}});
    return commander;
  }
  // `p` must be valid JSON, for the parsed result is dereferenced unchecked.
  Value call(Commander& commander, const std::string& method, const std::string& p = "{}") {
    return game.call(commander, "checkpoint." + method, *Value::parse(p));
  }
  Value attack(Commander& commander, int checkpoint) {
    return game.call(commander, "checkpoint.attack", Value::record({{"checkpoint_id", checkpoint}}));
  }
};

TEST_F(Campaign, ANewcomerHasWonWhatLiesBelowHisLevel) {
  const Value fresh = call(game.enlist(), "get");
  EXPECT_EQ(fresh["checkpoint"], *Value::parse(R"({"complete":0,"current":1,"list":{"1":{"status":0}}})"));
  EXPECT_EQ(fresh["chapter"]["list"].size(), 1u);

  // Checks the border between won and open: the last checkpoint won is one of level 29, and the
  // current one is the first that asks for 30.
  game.newcomers.level = 30;
  const Value seasoned = call(game.enlist(), "get");
  EXPECT_EQ(table("checkpoint")[seasoned["checkpoint"]["complete"].whole()]["level"].whole(), 29);
  EXPECT_EQ(table("checkpoint")[seasoned["checkpoint"]["current"].whole()]["level"].whole(), 30);
  EXPECT_EQ(seasoned["chapter"]["list"][0]["is_draw_award"].whole(), 1);
}

TEST_F(Campaign, TheFirstWinPaysMoreAndMovesOn) {
  Commander& commander = standingBefore(1);
  std::vector<bool> firsts;
  // Collects the flag from the deed as well, since listeners learn of a win through it and not
  // through the reply.
  game.onDeed(campaign::kWonCheckpoint,
              [&](Commander&, const Deed& deed) { firsts.push_back(deed.details["is_first"].flag()); });
  // The second round repeats checkpoint 1. It pays 500 silver instead of 5000 and 10 XP instead of
  // 650, costs the same 5 energy, and leaves the current checkpoint at 2.
  for (const auto [silver, experience] : {std::pair{5000, 650}, std::pair{500, 10}}) {
    const int64_t energy = commander.energy();
    const Value reply = attack(commander, 1);
    EXPECT_EQ(reply["award"][0]["num"].whole(), silver);
    EXPECT_EQ(reply["award"][1]["type"].whole(), AwardType::EQUIP);
    EXPECT_EQ(reply["user_exp"]["add_exp"].whole(), experience);
    EXPECT_EQ(reply["checkpoint"]["current"].whole(), 2);
    EXPECT_EQ(commander.energy(), energy - 5);
  }
  EXPECT_EQ(firsts, (std::vector{true, false}));
}

TEST_F(Campaign, ADefeatCostsEnergyAndBringsNothing) {
  // Tanks usual at level 1 against the last checkpoint make the defeat certain enough to test.
  Commander& commander = standingBefore(kLast, 1);
  const int64_t energy = commander.energy();
  const Value reply = attack(commander, kLast);
  // The default of -1 keeps a reply without this field from passing for a defeat, which is 0.
  EXPECT_EQ(reply["fight_result"]["end"]["is_win"].whole(-1), 0);
  EXPECT_EQ(reply["award"], Value::list());
  EXPECT_EQ(reply["checkpoint"]["current"].whole(), kLast);
  // The full 15 energy is gone although the fight was lost.
  EXPECT_EQ(commander.energy(), energy - 15);
}

TEST_F(Campaign, AChaptersLastWinOpensTheNextAndTwoChests) {
  Commander& commander = standingBefore(kLastOfChapterOne);
  const Value reply = attack(commander, kLastOfChapterOne);
  EXPECT_EQ(reply["scene"]["current"].whole(), 5);
  EXPECT_EQ(reply["chapter"]["list"].size(), 2u);
  // Each chest opens once: the first call brings three awards, and the same call again is refused.
  for (const auto& [method, p] :
       {std::pair{"drawSceneAward", R"({"scene_id":4})"}, std::pair{"drawChapterAward", R"({"chapter_id":1})"}}) {
    EXPECT_EQ(call(commander, method, p)["award"].size(), 3u) << method;
    EXPECT_TRUE(isRefusal(call(commander, method, p))) << method << " a second time";
  }
}

TEST_F(Campaign, RefusesWhatHasNotBeenEarned) {
  // He has won checkpoints 1 and 2. So 4 skips one, 3 cannot be raided yet and scene 1 is
  // unfinished, while 0 and 755 lie outside the campaign. The count "-5" comes as text, to try
  // that form too.
  Commander& commander = standingBefore(3);
  const std::pair<const char*, const char*> cases[] = {
      {"attack", R"({"checkpoint_id":4})"},
      {"attack", R"({"checkpoint_id":0})"},
      {"raids", R"({"checkpoint_id":3,"times":1})"},
      {"raids", R"({"checkpoint_id":1,"times":7})"},
      {"raids", R"({"checkpoint_id":1,"times":"-5"})"},
      {"drawSceneAward", R"({"scene_id":1})"},
      {"drawSceneAward", R"({"scene_id":0})"},
      {"drawChapterAward", R"({"chapter_id":1})"},
      {"getFightPower", R"({"checkpoint_id":755})"},
      {"video", R"({"checkpoint_id":1,"att_kid":99999})"},
  };
  for (const auto& [method, p] : cases) EXPECT_TRUE(isRefusal(call(commander, method, p))) << method << p;

  // Leaves him 4 energy. Checkpoint 3 is the one he may fight next, so only the energy can be the
  // cause of the refusal.
  commander.pay(AwardType::ENERGY, commander.energy() - 4);
  EXPECT_TRUE(isRefusal(attack(commander, 3))) << "one energy short";
}

TEST_F(Campaign, AnEliteCheckpointsAttemptsComeBackTheNextDay) {
  // Checkpoint 5 must already be won, since raids are refused before that.
  Commander& commander = standingBefore(kFirstElite + 1);
  // With so much energy, the refusal after the ten raids must come from the day's attempts.
  commander.receive(AwardType::ENERGY, 0, 1000);
  const Value runs = call(commander, "raids", R"({"checkpoint_id":5,"times":10})")["list"];
  EXPECT_EQ(runs.size(), 10u);
  // The runs are keyed from 1, so 10 is the last of them.
  EXPECT_EQ(runs[10]["user_exp"]["add_exp"].whole(), 10);
  EXPECT_TRUE(isRefusal(attack(commander, kFirstElite)));
  // The checkpoint just before it is still open, so the limit belongs to the elite one alone.
  EXPECT_FALSE(isRefusal(attack(commander, kFirstElite - 1)));

  game.pull("pass 86400");
  // The count reads 1 and not 11, so the new day has cleared the ten raids.
  EXPECT_EQ(attack(commander, kFirstElite)["checkpoint"]["list"][kFirstElite]["times"].whole(), 1);
}

TEST_F(Campaign, EveryPassReportIsAWinAndPlayersComeFirstTheWeakestAhead) {
  Commander &winner = standingBefore(1), &stronger = standingBefore(1, 90), &reader = standingBefore(1);
  const Value fought = attack(winner, 1)["fight_result"];
  // At this point he alone of the three has won here, and his own report is not the one that leads
  // his list.
  EXPECT_NE(call(winner, "videoList", R"({"checkpoint_id":1})")["list"][0]["kid"].whole(), winner.id());
  attack(stronger, 1);

  // Two of the players have won checkpoint 1 and none of them 34, yet both lists must hold more
  // than one report.
  for (const int checkpoint : {1, kLastOfChapterOne}) {
    Value p = Value::record({{"checkpoint_id", checkpoint}});
    const Value reports = game.call(reader, "checkpoint.videoList", p)["list"];
    ASSERT_GT(reports.size(), 1u);
    for (const Value& report : reports.items()) {
      p["att_kid"] = report["kid"];
      const Value record = game.call(reader, "checkpoint.video", p)["fight_result"];
      EXPECT_EQ(record["end"]["is_win"].whole(), 1);
      // The replay must be the very fight that the winner was shown, not a new one.
      if (report["kid"].whole() == winner.id()) EXPECT_EQ(record["fight"], fought["fight"]);
    }
    // Compares two truths: the weaker winner must lead the list at checkpoint 1 and must not lead
    // it at 34.
    EXPECT_EQ(reports[0]["kid"].whole() == winner.id(), checkpoint == 1);
  }
}
}  // namespace
