/*
 * Checks the clan war's model by handing it replies and reading what its screens would show. Most
 * tests work on the one shared war(), where a later update() may hold only some fields and the
 * others keep their earlier values. The bracket is built from a WarFinal of its own, and the last
 * test moves the server's clock by hand to see when a late result is asked for.
 */
#include "app/features.h"
#include "base/Text.h"
#include "core/Dru.h"
#include "core/MainCommand.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "legionwar/Panels.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Clan.h"
#include "tests/engine/TestFolder.h"
#include "tests/ui/TestScene.h"

using namespace legionwar;

namespace {
Value json(const char* text) { return *Value::parse(text); }

struct War : SceneTest {
  War() {
    startLogin("cid", "sign");
    // Makes the player number 7, so entries with kid 7 in the replies are his own.
    model<player::UserInfoModel>().userInfoEntity =
        std::make_shared<player::UserInfoEntity>(json(R"({"baseinfo":{"kid":7}})"));
  }
  ~War() override { endLogin(); }
};
}  // namespace

TEST_F(War, TheFightersAreThoseWhoSignedUpAndStillStand) {
  war().update(json(R"({"stage":"1","action":1,"dead_list":["5"],
      "member_list":[{"kid":7},{"kid":5,"status":1},{"kid":6,"status":1}]})"));
  EXPECT_EQ(war().getShownMemberNum(), 3);
  EXPECT_EQ(war().getWatchCombatId(), 0);
  // Signing up twice must not list him twice. Once the fights begin, those left are 6 and 7:
  // number 5 had signed up but is on the dead list, where ids are texts.
  for (int times = 0; times < 2; ++times) war().join({});

  war().update(json(R"({"action":2,"results_list":[{"att_kid":6,"combat_id":1},{"def_kid":7,"combat_id":2},
      {"att_kid":7,"combat_id":3},{"att_kid":8,"combat_id":4}]})"));
  ASSERT_EQ(war().getShownMemberNum(), 2);
  EXPECT_EQ(war().getMemberByIdx(1).kid, 7);
  // He appears in the fights 2 and 3, and the later one is chosen. Without a fight of his own, as
  // below, it is the first in the list.
  EXPECT_EQ(war().getWatchCombatId(), 3);
  war().update(json(R"({"results_list":[{"att_kid":6,"combat_id":1},{"att_kid":8,"combat_id":4}]})"));
  EXPECT_EQ(war().getWatchCombatId(), 1);
}

TEST_F(War, TheStageBeforeTheQualifiersWasAFinal) {
  // The stages form a circle: what came before the early one is the final of the war before.
  for (const auto& [stage, name, isFinal] : {std::tuple{STAGE_EARLY, text(53021_text), true},
                                             {STAGE_SEMI, text(53019_text), false},
                                             {STAGE_FINAL, text(53020_text), false}}) {
    LeWarInfoEntity info{.stage = stage};
    EXPECT_EQ(info.getLastWarName(), name);
    EXPECT_EQ(info.isFinalLastGrand(), isFinal);
  }
}

TEST_F(War, AClosedOneSaysSoAtItsDoor) {
  struct : HintLine {
    std::string hinted;
    void show(const std::string& words, float) override { hinted = words; }
  } line;
  dru.hint = &line;
  TestFolder tables;
  tables.write("data/gongneng_open.json", R"({"1": {"e_name": "legion_war", "is_open": 0}})");
  installFeatures({"legionwar"});
  MainCommand::viewRedirectByModuleType(ModuleType::LE_WAR);
  EXPECT_EQ(line.hinted, text(70033_text));
  // The hint line is a local object, so dru must not keep its address beyond this test.
  dru.hint = nullptr;
}

TEST_F(War, FormerRoundsRunBackwardsAndAnEmptyOneKeepsItsHeading) {
  war().update(json(R"({"legion_id":4})"));
  war().initCombatList(json(R"({"type":"one","win_legion":4,"results_list":[[],[{"round":3}],[{"round":1}]]})"));
  std::vector<std::string> rows;
  // A heading has its words as content. For a fight the fallback "fight" is used, so the joined
  // line shows both kinds in their order.
  for (const Value& row : war().combatList) rows.push_back(row["content"].text("fight"));
  // The round numbers decide the order, not the places in results_list: round 3 first, then 2, for
  // which there is no fight, then 1.
  EXPECT_EQ(join(rows, ", "), "Your clan came first, fight, No fights this round, Winners advance, fight");
}

TEST_F(War, TheBracketFillsRoundByRoundAndAbsentClansCannotBeWatched) {
  WarFinal final{{}, json(R"([{"legion_id":1,"name":"A"},{"name":"B"}])")};
  EXPECT_EQ(final.bracket().legion_list[1], "B (absent)");
  EXPECT_EQ(final.bracket().legion_list[7], "No clan");

  // In `bye` the opponent's id is 0, so there is nobody to fight. In `lost` is_win is left out, so
  // the defender C goes on.
  const Value bye = json(R"({"att_legion_id":1,"att_legion_name":"A","def_legion_id":0,"is_win":1})"),
              lost = json(R"({"att_legion_id":2,"att_legion_name":"B","def_legion_id":3,"def_legion_name":"C"})");
  final.final_results = Value::list({Value::list({bye, lost})});
  WarBracket bracket = final.bracket();
  EXPECT_EQ(bracket.legion_list[6], "C");
  EXPECT_EQ(bracket.angle_list[6], true);
  // Only a fight between two clans gets an id, made of both numbers: 2 and 3 give "2-3". The bye
  // stays empty and so can't be watched.
  EXPECT_EQ(bracket.combat_list[0] + "|" + bracket.combat_list[1], "|2-3");
  EXPECT_EQ(bracket.legion_list[8], "");

  final.final_results.add(Value::list({bye})), final.final_results.add(Value::list({lost, bye}));
  bracket = final.bracket();
  EXPECT_EQ(bracket.legion_list[10] + bracket.legion_list[11], "CA");
  EXPECT_EQ(bracket.crown_list, (std::array{true, false, true, true}));
  EXPECT_EQ(final.matchOf(1, 3)["sIndex"].whole(), 2);
  EXPECT_FALSE(final.matchOf(0, 1).exists());
}

TEST_F(War, ARankEarnsItsScore) {
  for (const auto& [rank, stage, words] : {std::tuple{7, STAGE_EARLY, "35 pts"},
                                           {12, STAGE_SEMI, "20 pts"},
                                           {3, STAGE_FINAL, "5000 pts"},
                                           {9, STAGE_FINAL, "None"},
                                           {0, STAGE_EARLY, "None"}})
    EXPECT_EQ(formattScore(rank, stage), words);
}

TEST_F(War, WhatIsOverdueIsAskedForAfterGrowingPausesAndOneAtATime) {
  Overdue round;
  // Steps the clock second by second through the minute from `due` and collects how many seconds
  // after it a question was allowed.
  const auto askedAt = [&](int64_t due) {
    std::vector<int64_t> moments;
    for (int64_t now = due; now < due + 60; ++now) {
      setServerTime(now);
      if (round.isTimeToAsk(due)) moments.push_back(now - due);
    }
    return moments;
  };
  // The pauses double: 2, 4, 8 and 16 seconds. The next question would come at 63, outside the
  // minute.
  EXPECT_EQ(askedAt(1000), (std::vector<int64_t>{1, 3, 7, 15, 31}));
  // A new due time starts again with the short pause.
  EXPECT_EQ(askedAt(1060).front(), 1);
  // From here on a question counts as under way, and no second one may be sent beside it.
  round.asking.until({});
  EXPECT_TRUE(askedAt(1120).empty());
}
