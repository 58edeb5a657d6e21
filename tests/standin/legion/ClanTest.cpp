/*
 * Plays the life of clans through the "Legion." requests of a client and checks the replies, the
 * posts, the letters and the clan's chat. Tests either go the whole way of applying and being
 * accepted, or write a post straight into the clan with place(). They move time on by a lever that
 * takes seconds, and wait in this way before they expect the computer's members to accept
 * applicants or to fill a table. Posts are numbers, and a smaller one stands higher: 1 leads the
 * clan, and 51 is where an accepted applicant starts.
 */
#include "standin/legion/Clan.h"

#include <gtest/gtest.h>

#include <set>

#include "rules/AwardType.h"
#include "standin/Tables.h"

namespace {
struct ClanTest : testing::Test {
  Game game;
  // Both are enlisted while the fixture is built, so game has to be declared above them.
  Commander &ada = enlist("Ada"), &boris = enlist("Boris");

  Commander& enlist(const char* name) {
    // The level stays set for whoever is enlisted later. Tests that need another one change it and
    // call game.enlist() themselves, as this method would put it back to 30.
    game.newcomers.level = 30;
    Commander& commander = game.enlist(name);
    commander.receive(AwardType::DIAMOND, 0, 1000), commander.receive(AwardType::SILVER, 0, 100000);
    return commander;
  }
  Value call(Commander& who, const std::string& method,
             std::initializer_list<std::pair<std::string_view, Value>> p = {}) {
    return game.call(who, "Legion." + method, Value::record(p));
  }
  // Gives a post without asking for any right. A post of 0 means that he isn't a member, so he is
  // admitted first; save() comes last to take in both steps.
  void place(Commander& who, int64_t clanId, int64_t post) {
    legion::Clan clan(game, clanId);
    if (!clan.postOf(who.id())) clan.admit(who.id());
    clan.appoint(who.id(), post);
    clan.save();
  }
  static std::vector<std::string> lettersTo(const Commander& who) {
    std::vector<std::string> titles;
    for (const auto& [id, letter] : who["mail"]["inbox"].fields()) titles.push_back(letter["title"].text());
    return titles;
  }
  // The clan is looked up anew at each call, so the answer includes what the last request has
  // changed.
  int64_t postOf(const Commander& who) { return legion::clanOf(game, who).postOf(who.id()); }
  // Entry 0 has to be the newest message, for the tests read it right after each event.
  std::string lastNewsOf(int64_t clanId) {
    return game.world.shared["chat"]["rooms"]["legion " + std::to_string(clanId)][0]["content"].text();
  }
};

TEST_F(ClanTest, AFounderNeedsTheLevelThePriceAndANameThatFits) {
  struct Case {
    int level, diamonds;
    const char* name;
    bool isFounded;
  };
  // Each refused case misses one condition only. Together they set the limits: level 28, 100
  // diamonds and 12 characters.
  for (const Case& c : {Case{27, 100, "Ironsides", false},
                        {28, 99, "Ironsides", false},
                        {28, 100, "ThirteenSigns", false},
                        {28, 100, "Twelve_Signs", true}}) {
    game.newcomers.level = c.level;
    Commander& founder = game.enlist();
    // His purse is emptied first, so that he holds exactly the diamonds of the case, whatever a
    // newcomer starts with.
    founder.pay(AwardType::DIAMOND, founder.balance(AwardType::DIAMOND));
    founder.receive(AwardType::DIAMOND, 0, c.diamonds);
    EXPECT_EQ(!isRefusal(call(founder, "create", {{"name", c.name}})), c.isFounded) << c.level << c.name;
  }
}

TEST_F(ClanTest, AnApplicantRisesToTheLead) {
  const Value id = call(ada, "create", {{"name", "Ironsides"}})["legion_id"];
  // A name is taken whatever the case of its letters, and the search below also ignores case and
  // outer spaces and is content with a part of the name.
  EXPECT_TRUE(isRefusal(call(boris, "create", {{"name", "IRONSIDES"}})));
  EXPECT_EQ(call(boris, "legion_list", {{"legion_name", " IRONSI "}})["list"].size(), 1);
  // Nobody can be accepted before he has applied.
  EXPECT_TRUE(isRefusal(call(ada, "apply_agree", {{"id", boris.id()}})));
  call(boris, "apply", {{"id", 20}});
  EXPECT_EQ(call(boris, "apply", {{"id", id}})["apply_list"].size(), 2);
  EXPECT_EQ(call(ada, "main")["red_apply"], 1);
  call(ada, "apply_agree", {{"id", boris.id()}});
  ASSERT_TRUE(game.pull("pass 60"));  // a computer's clan would have taken Boris by now
  // The post above his is free in this clan of two, so he rises from 51 to 50.
  EXPECT_EQ(call(boris, "pk_shengzhi")["user_score"], 50);
  EXPECT_EQ(boris["legion"]["legion_name"], "Ironsides");

  // The leader can't simply leave. She hands the lead to Boris and gets his post 50 in exchange,
  // and after that he may disband the clan.
  EXPECT_TRUE(isRefusal(call(ada, "leave")));
  call(ada, "change_job", {{"id", boris.id()}, {"job", "boss"}});
  EXPECT_EQ(std::pair(postOf(ada), postOf(boris)), std::pair(int64_t(50), int64_t(1)));
  call(boris, "dismiss");
  EXPECT_FALSE(ada["legion"].exists());
  EXPECT_EQ(call(ada, "legion_list", {{"legion_name", "Ironsides"}})["list"].size(), 0);
}

TEST_F(ClanTest, TheComputerTakesApplicantsAndTheStrongerWinsAPost) {
  game.newcomers.level = 90;
  Commander& veteran = game.enlist("Vera");
  EXPECT_TRUE(isRefusal(call(veteran, "apply", {{"id", 1}})));  // that clan is full
  call(veteran, "apply", {{"id", 20}});
  ASSERT_TRUE(game.pull("pass 60"));
  EXPECT_EQ(call(veteran, "main")["user_score"], 51);

  // Ada now stands one post above Vera. Vera wins and they change places; Ada then loses her
  // attack and stays at 51.
  place(ada, 20, 50);
  EXPECT_EQ(call(veteran, "pk_shengzhi")["fight_result"]["end"]["is_win"], 1);
  EXPECT_EQ(call(ada, "pk_shengzhi")["fight_result"]["end"]["is_win"], 0);
  EXPECT_EQ(postOf(veteran), 50);
  EXPECT_EQ(postOf(ada), 51);
  // Many can share post 51, so Vera's coming down to it pushes nobody out.
  place(veteran, 20, 51);
  EXPECT_EQ(postOf(ada), 51) << "there is no lower post";
}

TEST_F(ClanTest, RightsGoByPost) {
  struct Case {
    const char* method;
    int post, other;
    bool isAllowed;
  };
  // The post is Ada's and the other is Boris's. Post 2 can kick from 4 downwards but neither 3 nor
  // 1, post 3 can kick nobody here but still sees the applicants, and only post 1 gives out jobs.
  for (const Case& c : {Case{"apply_list", 3, 9, true},
                        {"apply_list", 4, 9, false},
                        {"apply_refuse", 4, 9, false},
                        {"apply_refuse_auto", 4, 9, false},
                        {"set_notice", 2, 9, true},
                        {"set_notice", 3, 9, false},
                        {"kick", 2, 3, false},
                        {"kick", 2, 1, false},
                        {"kick", 2, 4, true},
                        {"kick", 3, 9, false},
                        {"change_job", 2, 9, false},
                        {"change_job", 1, 9, true},
                        {"pk_shengzhi", 4, 9, false},
                        {"pk_shengzhi", 5, 9, true},
                        {"dismiss", 2, 9, false}}) {
    // Both are placed again for each case, because an allowed kick puts Boris out of the clan and
    // other requests may change the posts.
    place(ada, 20, c.post), place(boris, 20, c.other);
    EXPECT_EQ(!isRefusal(call(ada, c.method, {{"id", boris.id()}, {"job", "staff"}, {"notice", "Hello"}})), c.isAllowed)
        << c.method << " at post " << c.post;
  }
  place(ada, 20, 1);
  for (const int letters : {80, 81})
    EXPECT_EQ(isRefusal(call(ada, "set_notice", {{"notice", std::string(letters, 'a')}})), letters > 80);
}

TEST_F(ClanTest, NoRightReachesIntoAnotherClan) {
  place(ada, 20, 1), place(boris, 21, 9);
  Commander& vera = enlist("Vera");
  call(vera, "apply", {{"id", 21}});
  // Ada is among the targets too: even a leader can't kick, appoint or accept herself.
  for (const char* method : {"kick", "change_job", "apply_agree"})
    for (const Commander* other : {&ada, &boris, &vera})
      EXPECT_TRUE(isRefusal(call(ada, method, {{"id", other->id()}, {"job", "staff"}}))) << method;
  // The id of the other clan is ignored: Vera waits there, yet the list comes back empty.
  EXPECT_EQ(call(ada, "apply_list", {{"id", 21}})["list"].size(), 0);
  EXPECT_TRUE(isRefusal(call(vera, "bank_award")));
}

TEST_F(ClanTest, WhoeverLosesHisPostIsToldAndADemotionPromotesNobody) {
  Commander &vera = enlist("Vera"), &carl = enlist("Carl");
  place(ada, 20, 1), place(boris, 20, 2), place(vera, 20, 3), place(carl, 20, 9);
  const auto appoint = [&](const Commander& who, const char* job) {
    call(ada, "change_job", {{"id", who.id()}, {"job", job}});
    return std::vector{postOf(boris), postOf(vera), postOf(carl)};
  };
  const std::vector<std::string> letter{"Your Post in the Clan"};
  legion::Clan clan(game, 20);
  // This opens the posts 4 and 6 to show below when a free post is used and when it isn't.
  call(ada, "kick", {{"id", clan.holderOf(4)}}), call(ada, "kick", {{"id", clan.holderOf(6)}});
  // Boris steps down from 2 to 3, where Vera stands. His old post would be a promotion for her, so
  // she goes to the free post 4 instead.
  EXPECT_EQ(appoint(boris, "staff"), (std::vector<int64_t>{3, 4, 9}));
  EXPECT_EQ(lastNewsOf(20), "Boris is now Chief of Staff in place of Vera.");
  EXPECT_EQ(lettersTo(boris), letter);
  EXPECT_EQ(lettersTo(vera), letter);
  // Carl rises from 9 to 3. His old post is lower than 3, so Boris takes it in exchange, although
  // the higher post 6 was opened. Carl, who gained by it, gets no letter.
  EXPECT_EQ(appoint(carl, "staff"), (std::vector<int64_t>{9, 4, 3}));
  EXPECT_EQ(lettersTo(carl).size() + lettersTo(ada).size(), 0u);

  call(ada, "change_job", {{"id", vera.id()}, {"job", "boss"}});
  EXPECT_EQ(lastNewsOf(20), "Vera is now Commander in place of Ada.");
  EXPECT_EQ(lettersTo(ada).size(), 0u) << "he has given it away himself";
  call(carl, "leave");
  EXPECT_EQ(lastNewsOf(20), "Carl has left the clan.");
  call(vera, "kick", {{"id", boris.id()}});
  EXPECT_EQ(lastNewsOf(20), "Boris was removed from the clan.");
}

TEST_F(ClanTest, ClansWithoutPlayersGoThroughGoodAndBadTimesOfWhichNothingIsKept) {
  struct Figures {
    int64_t learned, members, rank;
  };
  const auto look = [&] {
    std::vector<Figures> all;
    for (int64_t id = 1; id <= legion::kSeeded; ++id) {
      const Value clan = legion::Clan(game, id).info();
      // The sum up to the clan's level plus the rest within it gives all it ever learned. The rest
      // alone would fall whenever the clan rises a level.
      const int64_t learned = table("legion_level")[clan["level"].whole()]["exp_sum"].whole() + clan["exp"].whole();
      all.push_back({learned, clan["user_count"].whole(), clan["rank"].whole()});
    }
    return all;
  };
  std::vector<Figures> before = look();
  for (int month = 1; month <= 12; ++month) {
    ASSERT_TRUE(game.pull("pass " + std::to_string(30 * kDay)));
    const std::vector<Figures> now = look();
    int grown = 0, shrunk = 0, moved = 0;
    // Experience must grow in each clan and month, and members stay between 3 and 50. Gains,
    // losses and changes of rank need only happen to some clan each month.
    for (size_t i = 0; i < now.size(); ++i) {
      EXPECT_GT(now[i].learned, before[i].learned) << "clan " << i + 1 << " in month " << month;
      EXPECT_GT(now[i].members, 2);
      EXPECT_LE(now[i].members, 50);
      grown += now[i].members > before[i].members;
      shrunk += now[i].members < before[i].members;
      moved += now[i].rank != before[i].rank;
    }
    EXPECT_TRUE(grown && shrunk && moved) << grown << " " << shrunk << " " << moved << " in month " << month;
    before = now;
  }
  // A year has passed and the figures have moved, yet nothing was stored for them.
  EXPECT_FALSE(game.world.shared["legions"].exists());

  // A clan to which somebody applies each day must grow like the others.
  for (int day = 0; day < 60; ++day) {
    call(ada, "apply", {{"id", 20}}), call(ada, "apply_cancel", {{"id", 20}});
    ASSERT_TRUE(game.pull("pass " + std::to_string(kDay)));
  }
  // The clan with the id 20 is at index 19, since the ids start at 1. It is read once with what
  // the applications have stored and once without, on the same day.
  const Figures asked = look()[19];
  game.world.shared.remove("legions");
  const Figures untouched = look()[19];
  EXPECT_EQ(asked.members, untouched.members);
  // Sixty days of applying may shift the experience by up to 60, a point a day.
  EXPECT_NEAR(double(asked.learned), double(untouched.learned), 60);
}

TEST_F(ClanTest, TheComputersMembersDonateEachByHisOwnWhim) {
  place(ada, 9, 24);
  // The clan is captured when the lambda is made, before the thirty days, while each call loads it
  // as it is now. The difference is what the member gave in between.
  const auto gifts = [&, first = legion::Clan(game, 9)](int64_t kid) {
    return legion::Clan(game, 9)["members"][kid]["contribution"].whole() -
           first["members"][kid]["contribution"].whole();
  };
  for (int day = 0; day < 30; ++day) ASSERT_TRUE(game.pull("pass 86400"));
  // A set keeps equal sums once, so its size tells how many different sums the members gave, and
  // its last element is the largest.
  std::set<int64_t> sums;
  for (const int64_t kid : legion::Clan(game, 9).members()) sums.insert(gifts(kid));
  EXPECT_EQ(gifts(ada.id()), 0);
  EXPECT_GT(sums.size(), 15u);
  EXPECT_GT(*sums.rbegin(), 500);
}

// While Ada leads the clan, Boris's application waits for her and a minute changes nothing. As
// soon as a computer's member has the lead, the next minute brings Boris in.
TEST_F(ClanTest, ALeaderOfTheComputersAnswersThoseWhoWait) {
  place(ada, 20, 1);
  call(boris, "apply", {{"id", 20}});
  ASSERT_TRUE(game.pull("pass 60"));
  EXPECT_EQ(postOf(boris), 0);
  call(ada, "change_job", {{"id", legion::Clan(game, 20).holderOf(2)}, {"job", "boss"}});
  ASSERT_TRUE(game.pull("pass 60"));
  EXPECT_EQ(postOf(boris), 51);
}

TEST_F(ClanTest, EachRoomPaysOnceADay) {
  place(ada, 9, 24);
  // The second round shows that midnight opens the rooms again.
  for (int day = 0; day < 2; ++day) {
    const Value salary = call(ada, "bank_main")["award"];
    EXPECT_EQ(call(ada, "bank_award")["award"], salary);
    const int64_t silver = ada.balance(AwardType::SILVER), exp = call(ada, "farm_main")["legion_info"]["exp"].whole();
    EXPECT_EQ(call(ada, "farm_get", {{"id", 1}})["legion_info"]["exp"], exp + 40);
    EXPECT_EQ(ada.balance(AwardType::SILVER), silver - 700 * 30);
    EXPECT_TRUE(isRefusal(call(ada, "dice_award", {{"score", 30}})));
    // This award is for the ranks of the day before, so there is none on the first day.
    EXPECT_EQ(isRefusal(call(ada, "dice_rank_award")), day == 0);
    // Five throws are all that a day allows. Before them the award for a score of 30 was refused;
    // after them it pays 10.
    for (int i = 0; i < 5; ++i) call(ada, "dice_begin");
    EXPECT_EQ(call(ada, "dice_award", {{"score", 30}})["award"][0]["num"], 10);
    for (const char* again : {"bank_award", "farm_get", "dice_begin", "dice_award", "dice_rank_award"})
      EXPECT_TRUE(isRefusal(call(ada, again, {{"id", 1}, {"score", 30}}))) << again;
    // Twenty gifts a day are taken, and the 21st is refused.
    for (int gift = 1; gift <= 21; ++gift) EXPECT_EQ(isRefusal(call(ada, "bank_giving", {{"type", 1}})), gift > 20);
    ASSERT_TRUE(game.pull("pass 86400"));
  }
}

TEST_F(ClanTest, ABanquetPaysAllAtItsTableOrGivesItsPriceBack) {
  place(ada, 9, 24), place(boris, 9, 25);
  const int64_t diamonds = ada.balance(AwardType::DIAMOND);
  call(ada, "party_create", {{"id", 2}});
  EXPECT_TRUE(isRefusal(call(ada, "party_begin", {{"type", 2}})));
  // Calling it off gives back the price and the turn: two are left again, which the two banquets
  // below use up.
  EXPECT_EQ(call(ada, "party_cancel")["times"], 2);
  EXPECT_EQ(ada.balance(AwardType::DIAMOND), diamonds);

  call(ada, "party_create", {{"id", 1}});
  // The banquet with the id 1 has two seats, so Boris fills it and is paid at once, 1350 * 30 =
  // 40500. Ada finds her share at her next look, and only once.
  EXPECT_EQ(call(boris, "party_join", {{"id", ada.id()}})["award"][0]["num"], 1350 * 30);
  EXPECT_EQ(call(ada, "party_main")["award"][0]["num"], 1350 * 30);
  EXPECT_FALSE(call(ada, "party_main")["award"].exists());

  call(ada, "party_create", {{"id", 2}});
  EXPECT_EQ(call(ada, "party_begin", {{"type", 1}})["award"][0]["num"], 2 * 2700 * 30) << "he has paid for it";
  EXPECT_TRUE(isRefusal(call(ada, "party_create", {{"id", 1}}))) << "a third one, besides that which he has called off";
}

TEST_F(ClanTest, AFullTableDoesNotWaitForItsHostForEver) {
  place(ada, 9, 24), place(boris, 9, 25);
  call(ada, "party_create", {{"id", 2}});
  call(boris, "party_join", {{"id", ada.id()}});
  // Computer's members take the free seats within two minutes, which makes five. Ada never begins,
  // but 300 seconds later the banquet has been held: Boris gets 81000 and the host twice as much.
  ASSERT_TRUE(game.pull("pass 120"));
  EXPECT_EQ(call(boris, "party_main")["user_list"].size(), 5);
  ASSERT_TRUE(game.pull("pass 300"));
  EXPECT_EQ(call(boris, "party_main")["award"][0]["num"], 2700 * 30);
  EXPECT_EQ(call(ada, "party_main")["award"][0]["num"], 2 * 2700 * 30);
}

TEST_F(ClanTest, WhoeverComesFirstLeavesBanquetsToTheOthers) {
  place(ada, 9, 24), place(boris, 9, 25);
  const auto feast = [&](Commander& who) {
    int feasts = 0;
    // He joins the first table on the list and waits until none is offered to him. Both reach two
    // banquets, so Ada's feasts take nothing from Boris.
    for (Value tables = call(who, "party_main")["list"]; tables.size(); tables = call(who, "party_main")["list"]) {
      call(who, "party_join", {{"id", tables[0]["master_id"]}});
      // An ASSERT can't be used here, since the lambda returns a value.
      EXPECT_TRUE(game.pull("pass 120"));
      ++feasts;
    }
    return feasts;
  };
  call(boris, "party_main");  // what he sees is gone when he comes back
  EXPECT_EQ(feast(ada), 2);
  EXPECT_EQ(feast(boris), 2);
}

TEST_F(ClanTest, ATableThatCannotBeFilledKeepsNoGuestsFromOthers) {
  const Value id = call(ada, "create", {{"name", "Ironsides"}})["legion_id"];
  ASSERT_TRUE(game.pull("pass 60"));
  const Value applicants = call(ada, "apply_list")["list"];
  for (const Value& applicant : applicants.items()) call(ada, "apply_agree", {{"id", applicant["kid"]}});
  place(boris, id.whole(), 51);
  legion::Clan clan(game, id.whole());
  clan["level"] = 5, clan.save();
  // Ada's table has been waiting for two minutes when Boris opens one for two. He must still find
  // a guest within 30 seconds, so hers may not hold the members back.
  call(ada, "party_create", {{"id", 3}});
  ASSERT_TRUE(game.pull("pass 120"));
  call(boris, "party_create", {{"id", 1}});
  ASSERT_TRUE(game.pull("pass 30"));
  EXPECT_EQ(call(boris, "party_main")["user_list"].size(), 2);
}

TEST_F(ClanTest, TheComputersMembersLeaveTheirOwnTablesForAPlayersBanquet) {
  legion::Clan clan(game, call(ada, "create", {{"name", "Ironsides"}})["legion_id"].whole());
  for (const int64_t kid : {2001, 2002, 2003, 2004, 2005}) clan.admit(kid);
  clan["level"] = 5, clan.save();
  place(boris, clan.id(), 51);
  call(boris, "party_join", {{"id", call(boris, "party_main")["list"][1]["master_id"]}});
  ASSERT_TRUE(game.pull("pass 30"));
  // Ada needs four guests, and there are only five computer's members, some of them at tables of
  // their own. Once Boris has got up from one of these, they must come over to her.
  call(ada, "party_create", {{"id", 2}});
  call(boris, "party_out");
  ASSERT_TRUE(game.pull("pass 60"));
  EXPECT_EQ(call(ada, "party_main")["user_list"].size(), 5);
}

TEST_F(ClanTest, NobodySitsDownAtATableWhoseGuestsAPlayersBanquetNeeds) {
  legion::Clan clan(game, call(ada, "create", {{"name", "Ironsides"}})["legion_id"].whole());
  // With four computer's members, Ada's table for five needs every one of them. If Boris could sit
  // down with one, her table would stay short.
  for (const int64_t kid : {2001, 2002, 2003, 2004}) clan.admit(kid);
  clan["level"] = 5, clan.save();
  place(boris, clan.id(), 51);
  // The host is noted before Ada's banquet exists, as a client with an old list would do.
  const Value host = call(boris, "party_main")["list"][1]["master_id"];
  call(ada, "party_create", {{"id", 2}});
  ASSERT_TRUE(game.pull("pass 30"));
  EXPECT_TRUE(isRefusal(call(boris, "party_join", {{"id", host}})));
  ASSERT_TRUE(game.pull("pass 60"));
  EXPECT_EQ(call(ada, "party_main")["user_list"].size(), 5);
}

TEST_F(ClanTest, WhatTheFarmListsCounts) {
  place(ada, 9, 24);
  const auto donated = [&] {
    int64_t sum = 0;
    for (const auto& [kid, member] : legion::Clan(game, 9)["members"].fields()) sum += member["contribution"].whole();
    return sum;
  };
  const auto learned = [](const Value& reply) {
    const Value& clan = reply["legion_info"];
    return table("legion_level")[clan["level"].whole()]["exp_sum"].whole() + clan["exp"].whole();
  };
  constexpr int64_t kExpOfAGift = 2;  // what the clan learns from each point that a member contributes
  // The donations so far are subtracted here and the later total is added below, so only new ones
  // count: a rise from 100 to 130 would add 2 * 30 = 60.
  int64_t harvested = -kExpOfAGift * donated();
  const int64_t before = learned(call(ada, "main"));
  EXPECT_EQ(learned(call(ada, "farm_main")), before) << "also on his first day there";
  ASSERT_TRUE(game.pull("pass 86400"));
  const int64_t after = learned(call(ada, "main"));
  const Value farm = call(ada, "farm_main");
  for (const Value& harvest : farm["msg_list"].items())
    harvested += table("legion_farm")[harvest["tag"].whole()]["legion_exp"].whole();
  // With an empty list the sum below could be right without any harvest having been checked.
  EXPECT_GT(farm["msg_list"].size(), 0);
  harvested += kExpOfAGift * donated();
  EXPECT_EQ(after, before + harvested);
  EXPECT_EQ(learned(farm), after);
}

TEST_F(ClanTest, WhoLosesHisClanGetsALetterWithWhatHeHadEarned) {
  place(ada, 9, 1), place(boris, 9, 25);
  call(boris, "party_create", {{"id", 1}});
  // Ada's joining completes the banquet, but Boris doesn't look at his table again, so his 40500
  // silver is still owed to him when he is kicked.
  call(ada, "party_join", {{"id", boris.id()}});
  boris["dice"][std::to_string(today())] = 54;
  call(ada, "kick", {{"id", boris.id()}});
  EXPECT_EQ(lettersTo(boris), std::vector<std::string>{"Removed from the Clan"});
  // The letter brings the diamonds for today's dice and the silver of the banquet, neither of
  // which he had collected.
  EXPECT_EQ(boris["mail"]["inbox"]["1"]["item"],
            Value::list({awardOf(AwardType::DIAMOND, 0, 10), awardOf(AwardType::SILVER, 0, 1350 * 30)}));
  for (const char* late : {"kick", "change_job"})
    EXPECT_EQ(call(ada, late, {{"id", boris.id()}, {"job", "staff"}})["error_msg"],
              "This commander has left your clan.");
  place(boris, 9, 25);
  call(ada, "dismiss");
  EXPECT_EQ(lettersTo(boris).back(), "Clan Disbanded");
  EXPECT_EQ(boris["mail"]["inbox"]["2"]["item"].size(), 0) << "it was his once";
}

TEST_F(ClanTest, YesterdaysRanksByDiceStayWhoeverLeaves) {
  place(ada, 9, 24), place(boris, 9, 25);
  call(ada, "main");
  // The scores are written under the key of the current day, which makes them yesterday's after
  // the lever.
  ada["dice"][std::to_string(today())] = 90, boris["dice"][std::to_string(today())] = 80;
  ASSERT_TRUE(game.pull("pass 86400"));
  EXPECT_EQ(call(ada, "dice_main")["ago_rank"], 1);
  call(ada, "dice_rank_award"), call(ada, "leave");
  // Ada has left, but Boris doesn't move up to rank 1 and is paid for the second.
  EXPECT_EQ(call(boris, "dice_main")["ago_rank"], 2);
  EXPECT_EQ(call(boris, "dice_rank_award")["award"][0]["num"], 190);
}
}  // namespace
