/*
 * Plays the weekly clan war through the calls a client makes, moving the world clock from phase to
 * phase. Two contests of single duels, the qualifiers and the semi-finals, lead to a final in
 * which clans meet in three rounds; the tests follow sign-up, results, rankings, replays and the
 * prizes sent by mail. The main call tells where the war stands and when the next phase opens, and
 * next() jumps to that moment. The clock is shared by the whole process, so the fixture sets it on
 * enlisting and resets it at the end.
 */
#include "standin/legionwar/War.h"

#include <gtest/gtest.h>

#include <set>

#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"

namespace legionwar {
namespace {
constexpr int64_t kMonday = 1'798'459'200;  // at noon in Greenwich

struct WarTest : testing::Test {
  Game game;
  // Has to stay below game, because members are built in the order of their declaration and
  // enlist() uses game.
  Commander& ada = enlist("Ada", 12);
  ~WarTest() override { resetWorldTime(); }

  Commander& enlist(const char* name, int64_t clanId) {
    // Enlisting puts the clock back to Monday noon. A test that enlists somebody in the middle of
    // a war has to pull the war to its phase again afterwards.
    setWorldTime(kMonday);
    game.newcomers.level = 60;
    Commander& commander = game.enlist(name);
    commander["login"] = commander.id();  // game.pull() acts on whoever logged in last
    legion::Clan clan(game, clanId);
    clan.admit(commander.id()), clan.save();
    return commander;
  }
  Value call(const std::string& method, const Value& p = Value::record()) {
    return game.call(ada, "LegionFight." + method, p);
  }
  void pull(const std::string& line) { ASSERT_TRUE(game.pull(line)) << line; }
  // The opening time is read in the current phase and the reply comes from the one that follows.
  // The loops over a whole war rely on this to visit the phases in order.
  Value next() { return setWorldTime(call("main")["open_time"].whole()), call("main"); }
  Value replay(const Value& id) { return game.call(ada, "user.show_combat", Value::record({{"combat_id", id}})); }
  Value groupWar(const Value& match) {
    // The key names the attacker first: clan 1 attacking clan 12 gives "1-12".
    const std::string key = match["att_legion_id"].text() + "-" + match["def_legion_id"].text();
    return call("final_round", Value::record({{"legion_id_str", key}}));
  }
  // Gives one entry per mail, namely its whole list of items, in the order of the mails. Tests
  // compare that order with the order of the contests.
  static std::vector<Value> mailedAwards(const Commander& commander) {
    std::vector<Value> awards;
    for (const auto& [box, mails] : commander["mail"].fields())
      for (const auto& [id, mail] : mails.fields())
        if (mail["title"] == "Clan War Reward") awards.push_back(mail["item"]);
    return awards;
  }
};

TEST_F(WarTest, AWeekGoesByAndOnlyFinalistsFightTheFinal) {
  // Clan 12 may reach the final, so Ada leaves it for a clan of her own that has no part in it.
  legion::Clan(game, 12).release(ada.id());
  legion::Clan::found(game, ada, "Bystanders");
  std::string phases;
  for (Value now = call("main"); now["stage"] != 0; now = next())
    phases += now["stage"].text() + now["action"].text() + now["round"].text() + " ";
  // Each group is stage, action and round: 110 is the first sign-up, 120 to 128 are the rounds
  // that follow and 138 is the ranking. For a clan outside the final, stage 3 starts with 340 and
  // offers no sign-up. A group that stands twice, such as 343, is two phases with equal numbers.
  EXPECT_EQ(phases,
            "110 120 121 122 123 124 125 126 127 128 138 210 220 221 222 223 224 225 226 227 228 238 "
            "340 340 341 342 343 343 333 ");
  EXPECT_EQ(call("combat_list")["final_results"].size(), 3);

  // The rankings of last week's war stand until there are new ones; its bracket is gone at once.
  const Value ranks = call("rank");
  EXPECT_EQ(next()["stage"], 1);
  EXPECT_EQ(call("rank"), ranks);
  EXPECT_FALSE(call("combat_list")["final_results"].exists());
  while (next()["action"] != 3) continue;
  // Action 3 of the first contest has brought new rankings for "one", while the final of this week
  // is still to come and has an empty list.
  EXPECT_NE(call("rank")["one"], ranks["one"]);
  EXPECT_EQ(call("rank")["three"]["legion_rank_list"].size(), 0);
  // She took part in no sign-up, so no prize is due to her.
  EXPECT_TRUE(mailedAwards(ada).empty());
}

TEST_F(WarTest, SignUpHasItsRules) {
  EXPECT_FALSE(isRefusal(call("one_sign_up")));
  EXPECT_TRUE(isRefusal(call("one_sign_up")));
  // In the first contest a sign-up is binding. The final differs: there it can be withdrawn, as
  // the end of this test shows.
  EXPECT_TRUE(isRefusal(call("cancel_sign_up")));
  pull("war semis signup");
  // Signing up for the qualifiers doesn't carry over to the semi-finals; status 0 means not signed
  // up.
  EXPECT_EQ(call("main")["status"], 0);
  EXPECT_EQ(next()["action"], 2);
  EXPECT_TRUE(isRefusal(call("one_sign_up")));

  Commander& outsider = game.enlist("Boris");
  EXPECT_TRUE(isRefusal(game.call(outsider, "LegionFight.main")));
  legion::Clan::found(game, outsider, "Latecomers");
  pull("war final signup");
  // A clan is enough to see the war but not to enter the final, for which it must have qualified.
  EXPECT_TRUE(isRefusal(game.call(outsider, "LegionFight.one_sign_up")));
  EXPECT_TRUE(isRefusal(call("cancel_sign_up")));
  call("one_sign_up");
  EXPECT_EQ(call("main")["status"], 1);
  EXPECT_FALSE(isRefusal(call("cancel_sign_up")));
  EXPECT_EQ(call("main")["status"], 0);
}

TEST_F(WarTest, RoundsAreToldInTheirTimeAndReplayAsTold) {
  pull("war qualifiers round 1");
  // Takes the id of a duel while round 1 is visible, then turns the clock back to round 0. The id
  // is now known too early, and the replay must not give the result away.
  const Value early = call("main")["results_list"][0]["combat_id"];
  pull("war qualifiers round 0");
  EXPECT_TRUE(isRefusal(replay(early)));

  std::set<int64_t> fallen;
  std::vector<Value> told;
  for (Value now = next(); now["action"] == 2; now = next()) {
    for (const Value& row : now["results_list"].items()) {
      EXPECT_NE(row["att_legion_name"], row["def_legion_name"]);
      // One defeat ends the contest for a commander, so nobody who has lost may turn up in a later
      // row.
      EXPECT_FALSE(fallen.contains(row["att_kid"].whole()) || fallen.contains(row["def_kid"].whole()));
      EXPECT_EQ(replay(row["combat_id"])["combat"]["end"]["is_win"], row["is_win"]);
      fallen.insert(row[row["is_win"] == 1 ? "def_kid" : "att_kid"].whole());
    }
    // Status 1 says that Ada is still in the contest, 2 that she has been beaten.
    EXPECT_EQ(now["status"], fallen.contains(ada.id()) ? 2 : 1);
    // combat_list has the latest round first and leaves out rounds without duels, so the expected
    // list is built the same way.
    if (now["results_list"].size()) told.insert(told.begin(), now["results_list"]);
    ada["formation"] = Value::record();  // what Ada does meanwhile changes nothing
  }
  ASSERT_GT(told.size(), 1);
  const Value former = call("combat_list")["results_list"];
  EXPECT_TRUE(std::ranges::equal(former.items(), told));
}

// Clanmates never meet, so in a round against a small clan most of a large one find no opponent.
TEST_F(WarTest, WhoeverHasFoughtStandsBeforeThoseWhomHeHasBeatenAndThoseWithoutOpponents) {
  pull("war semis ranking");
  std::vector<Team> teams = War(game).contest(kSemiFinals).teams;
  teams.resize(2);
  // Three fighters against more than five leave some of the larger team without an opponent, which
  // is the case the ranking has to handle.
  teams[1].fighters.resize(3);
  ASSERT_GT(teams[0].fighters.size(), 5u);
  for (int seed = 0; seed < 10; ++seed)
    for (const Contest& fought : {fightQualifiers(teams, seed), fightSemiFinals(teams, seed)}) {
      for (const Duel& duel : fought.duels)
        EXPECT_LT(rankIn(fought.commanders, duel.winner().kid), rankIn(fought.commanders, duel.loser().kid));
      // The order of winner and loser alone would still let somebody who met no opponent stand
      // first, so the leader must have won a duel.
      const auto hasWon = [&](const Duel& duel) { return duel.winner().kid == fought.commanders.front().id; };
      EXPECT_TRUE(std::ranges::any_of(fought.duels, hasWon));
    }
}

TEST_F(WarTest, AGroupWarCarriesWoundsOverAndLimitsWins) {
  pull("war final round 1");
  const Value quarter = call("main")["final_results"][0][0];
  pull("war final round 0");
  EXPECT_TRUE(isRefusal(groupWar(quarter)));
  pull("war final watch");
  int moves = 0;
  for (const Value& round : call("main")["final_results"].items())
    for (const Value& match : round.items()) {
      const Value war = groupWar(match);
      ASSERT_EQ(war["is_win"], match["is_win"]);
      // blood holds what a fighter had left after his latest duel, wins counts his victories, and
      // out holds those who may not fight again in this war.
      std::map<int64_t, int64_t> blood, wins;
      std::set<int64_t> out;
      for (const Value& field : war["results_list"].items())
        for (const auto& [track, duels] : field.fields())
          for (const Value& duel : duels.items()) {
            const Value& rows = duel["fight_data"]["fight"];
            for (const std::string side : {"att", "def"}) {
              const int64_t kid = duel[side + "_kid"].whole();
              EXPECT_FALSE(out.contains(kid));
              // A fighter's first duel reports -1 for his blood; later ones start from what the
              // last row of his previous fight left him.
              EXPECT_EQ(duel[side + "_blood"], blood.contains(kid) ? blood[kid] : -1);
              blood[kid] = rows[int64_t(rows.size()) - 1][side + "_blood"].whole();
              // The first half is true for the loser, who is out at once and has no win counted.
              // With is_win 1, "att" gives true != true, so the attacker goes on to the second
              // half, where his win is counted and reaching win_max takes him out as well.
              if ((duel["is_win"] == 1) != (side == "att") || ++wins[kid] == war["win_max"].whole()) out.insert(kid);
            }
            moves += int(duel["move"].whole());
          }
      // A clan loses when it has nobody left to send, so its whole list must be out, including
      // those stopped by the limit of wins.
      for (const Value& loser : war[war["is_win"] == 1 ? "def_member_list" : "att_member_list"].items())
        EXPECT_TRUE(out.contains(loser["kid"].whole()));
      const Value& first = war["results_list"][0]["1"][0];
      EXPECT_EQ(replay(first["combat_id"])["combat"]["end"]["is_win"], first["is_win"]);
    }
  EXPECT_GT(moves, 0);
}

TEST_F(WarTest, WhoStaysAwayAfterSigningUpIsPaidOnce) {
  call("one_sign_up");
  pull("pass " + std::to_string(3 * kWeek));
  // The second call checks that settling the old war again doesn't send the prize again.
  call("main"), call("main");
  EXPECT_EQ(mailedAwards(ada).size(), 1);
}

TEST_F(WarTest, TwoPlayersFollowOneWarByTheCalendarAndEachIsPaidByHisRank) {
  legion::Clan(game, 12).release(ada.id());
  legion::Clan::found(game, ada, "Lone Wolves");
  Commander& boris = enlist("Boris", 1);
  for (Value now = call("main"); now["stage"] != 0; now = next()) {
    const Value his = game.call(boris, "LegionFight.main");
    EXPECT_EQ(his["round"], now["round"]);
    EXPECT_EQ(his["final_results"], now["final_results"]);
    // Ada is her clan's sole member, so the list of those signed up has one entry.
    if (now["action"] == 1) EXPECT_EQ(call("one_sign_up")["member_list"].size(), 1);
    // His action is looked at apart from hers, because in the final the sign-up is open to
    // finalists and the two clans may differ in that.
    if (his["action"] == 1) EXPECT_FALSE(isRefusal(game.call(boris, "LegionFight.one_sign_up")));
  }

  const auto prize = [](const char* name, const Value& rank) {
    // Takes the first row whose post_rank isn't below the rank, and -1 has no limit. With limits
    // 1, 3 and -1, rank 2 would get the second row and rank 50 the third. The rows must therefore
    // run from the best rank down.
    for (const auto& [id, row] : table(name).fields())
      if (rank.whole() <= row["post_rank"].whole() || row["post_rank"] == -1) return row["award"];
    return Value();
  };
  for (Commander* player : {&ada, &boris}) {
    const Value ranks = game.call(*player, "LegionFight.rank");
    std::vector due{prize("legion_war_early_award", ranks["one"]["my_rank"]),
                    prize("legion_war_semi_award", ranks["two"]["my_rank"])};
    const Value finalRank = ranks["three"]["my_legion_rank"];
    // Rank 0 means that the clan wasn't in the final, and then no third prize is expected.
    if (finalRank.whole()) due.push_back(prize("legion_war_final_award", finalRank));
    if (player == &boris) EXPECT_GT(finalRank.whole(), 0) << "his is the strongest clan";
    EXPECT_GT(ranks["one"]["my_rank"].whole(), 0);
    EXPECT_EQ(due.back().size(), 2);
    EXPECT_EQ(mailedAwards(*player), due);
  }
}

TEST_F(WarTest, AClanThatHasBegunSeesTheFinalNowAndThen) {
  legion::Clan(game, 12).release(ada.id());
  legion::Clan own = legion::Clan::found(game, ada, "Ironsides");
  // Twenty members of levels 30 to 49 make the clan neither hopeless nor sure of a place.
  for (int64_t level = 30; level < 50; ++level) own.admit(battle::computerHeldOfLevel(level, 50));
  own.save();
  int finals = 0;
  for (int week = 0; week < 12; ++week) {
    setWorldTime(kMonday + week * kWeek);
    call("one_sign_up");
    setWorldTime(kMonday + week * kWeek + 4 * kDay);
    const Value listed = call("main")["legion_list"];
    finals += std::ranges::any_of(listed.items(), [&](const Value& clan) { return clan["legion_id"] == own.id(); });
  }
  EXPECT_GT(finals, 0);
  // Both bounds matter: the clan gets into the final in at least one of twelve weeks and misses it
  // in at least one.
  EXPECT_LT(finals, 12);
}

TEST_F(WarTest, WhoHasLostAQuarterFinalFightsNoLonger) {
  pull("war final round 1");
  for (const int64_t id : {1, 12, 2, 3}) {
    Commander& member = id == 12 ? ada : enlist("Boris", id);
    // Needed again for a newly enlisted member, since enlist() has moved the clock to Monday.
    pull("war final round 1");
    const Value main = game.call(member, "LegionFight.main");
    for (const Value& match : main["final_results"][0].items()) {
      const bool isAttacker = match["att_legion_id"] == id;
      if (!isAttacker && match["def_legion_id"] != id) continue;
      // The right side is true when the member's clan lost: an attacker with is_win 0, or a
      // defender with is_win 1.
      EXPECT_EQ(main["dead_list"].size() > 0, isAttacker != (match["is_win"] == 1)) << id;
    }
  }
}

TEST_F(WarTest, AFinalistOfWhichNobodyComesGivesAWalkover) {
  legion::Clan(game, 12).release(ada.id());
  legion::Clan::found(game, ada, "Lone Wolves");
  ada["equip"] = Value::record();  // so weak that her clan gets only the last place, which meets the first
  for (const bool comes : {false, true}) {
    pull("war final signup");
    if (comes) call("one_sign_up");
    next();
    const Value match = next()["final_results"][0][0];
    EXPECT_EQ(match["def_legion_name"], "Lone Wolves");
    // A finalist without fighters keeps its name in the bracket but has id 0, and groupWar()
    // builds its key from that 0.
    EXPECT_EQ(match["def_legion_id"] != 0, comes);
    EXPECT_EQ(groupWar(match)["def_member_list"].size(), comes ? 1 : 0);
    EXPECT_EQ(match["is_win"], 1);
  }
}

TEST_F(WarTest, ResultsOutlastTheServer) {
  pull("war final ranking");
  const Value ranks = call("rank"), bracket = call("combat_list");
  EXPECT_EQ(mailedAwards(ada).size(), 3);

  Game restarted;
  setWorldTime(kMonday);
  // The second game gets nothing but the saved JSON, so equal replies show that rankings and
  // bracket are part of it.
  ASSERT_TRUE(restarted.world.read(game.world.json(), restarted));
  Commander& again = *restarted.world.find(ada.id());
  EXPECT_EQ(restarted.call(again, "LegionFight.rank")["sum"], ranks["sum"]);
  EXPECT_EQ(restarted.call(again, "LegionFight.combat_list")["final_results"], bracket["final_results"]);
  // Keeps the comparison above from passing on two empty brackets.
  EXPECT_EQ(bracket["final_results"].size(), 3);
}
}  // namespace
}  // namespace legionwar
