/*
 * Plays the arena and the war between servers through game calls: fights for places, daily limits,
 * goods, prizes by mail, bets and gifts. The fixture holds one Game per test and wraps the calls,
 * so that places and mails are read from replies, as a client would see them. Newcomers enter at
 * the end of a filled ladder and move up by attacking. Time is moved on by hand, which is what
 * renews the daily counters, brings the prize and ends the war.
 */
#include "standin/arena/Arena.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "standin/Clock.h"

namespace {
struct ArenaTest : testing::Test {
  Commander& enlist(const char* name, int64_t level) {
    // Stays in force for later newcomers too, so every enlistment here names its level.
    game.newcomers.level = level;
    return game.enlist(name);
  }
  Value attack(Commander& who, int64_t place) {
    return game.call(who, "arena.attack", Value::record({{"rank", place}}));
  }
  int64_t placeOf(Commander& who) { return game.call(who, "arena.getList")["my_arena"]["rank"].whole(); }
  Value war(Commander& who, const std::string& method, const Value& p = Value::record()) {
    return game.call(who, "interservice." + method, p);
  }
  int64_t prizesOf(Commander& who) {
    // Asks for the first page alone, so the count is right as long as the prizes are on it.
    const Value p = Value::record({{"sub_act", "getlist"}, {"cate_id", 1}, {"page", 1}});
    const Value mails = game.call(who, "mail.action", p)["list"];
    return std::ranges::count(mails.items(), "Arena Ranking Reward",
                              [](const Value& mail) { return mail["title"].text(); });
  }

  Game game;
};

TEST_F(ArenaTest, HeClimbsIsOvertakenAndIsPaidTheNextEvening) {
  Commander &anna = enlist("Anna", 30), &boris = enlist("Boris", 60);
  ASSERT_EQ(placeOf(anna), 1501);
  attack(anna, 1000);
  ASSERT_EQ(placeOf(anna), 1000);

  // Boris comes in behind Anna at 1502 and, by winning, changes places with her. So she falls to
  // 1502, not back to the 1501 from which she started, while max_rank keeps her best place.
  attack(boris, 1000);
  const Value standing = game.call(anna, "arena.getList")["my_arena"];
  EXPECT_EQ(standing["rank"], 1502);
  EXPECT_EQ(standing["max_rank"], 1000);
  EXPECT_TRUE(game.call(anna, "RedPoint.get")["redpoint"]["remind_arena"].flag());
  EXPECT_EQ(game.call(anna, "User.show", Value::record({{"uid", boris.id()}}))["user_info"]["pvp_rank"], 1000);

  // The prize arrives between the 23rd and the 24th hour; the two moves add up to one day.
  moveWorldTime(23 * kHour);
  EXPECT_EQ(prizesOf(anna), 0);
  moveWorldTime(kHour);
  EXPECT_EQ(prizesOf(anna), 1);
}

TEST_F(ArenaTest, TheLadderStopsANewcomerNearHisOwnLevel) {
  for (const int64_t level : {12, 25, 45}) {
    Commander& he = enlist("", level);
    for (int fight = 0; fight < 30; ++fight) {
      // Wiping the day's counters lets him fight 30 times in a row; otherwise the limit of ten
      // challenges would stop him.
      he["today"] = Value::record();
      // Aims a tenth of the way up: from 1501 the target is 1350. After a defeat his place is
      // unchanged and he tries the same target again. The lower bound keeps the target on the
      // ladder near the top.
      attack(he, std::max<int64_t>(placeOf(he) * 9 / 10, 1));
    }
    // The one directly above him is whom he could not get past, so the level of that holder tells
    // where the climb ended.
    const int64_t reached = game.lookUp(arena::ladderOf(game).holderAt(placeOf(he) - 1))->level();
    EXPECT_NEAR(reached, level, 8);
  }
}

TEST_F(ArenaTest, ChallengesAndTheBoxHaveTheirLimits) {
  Commander& anna = enlist("Anna", 60);
  EXPECT_TRUE(isRefusal(game.call(enlist("Boris", 11), "arena.getList")));
  // There is no place 0, the first is out of reach from the end of the ladder, 1501 is her own and
  // 1502 lies behind her.
  for (const int64_t place : {0, 1, 1501, 1502}) EXPECT_TRUE(isRefusal(attack(anna, place))) << place;
  EXPECT_TRUE(isRefusal(game.call(anna, "arena.drawAward")));
  // Uses up all ten challenges of the day, from 1500 down to 1491, which also earns the box that
  // was refused before.
  for (int64_t place = 1500; place > 1490; --place) ASSERT_FALSE(isRefusal(attack(anna, place)));
  EXPECT_TRUE(isRefusal(attack(anna, 1400)));
  anna.receive(AwardType::DIAMOND, 0, 40);
  EXPECT_EQ(game.call(anna, "arena.buy")["buy_times"], 1);
  EXPECT_EQ(game.call(anna, "arena.buy")["buy_times"], 2);
  // buy_times is the stock of bought challenges, not the number of purchases: two were bought and
  // this attack takes one, so one is left and outlasts the night.
  EXPECT_EQ(attack(anna, 1400)["list"]["my_arena"]["buy_times"], 1);
  EXPECT_EQ(game.call(anna, "arena.drawAward")["show_award"].size(), 4u);
  EXPECT_TRUE(isRefusal(game.call(anna, "arena.drawAward")));

  moveWorldTime(kDay);
  const Value tomorrow = game.call(anna, "arena.getList")["my_arena"];
  EXPECT_EQ(tomorrow["challenge_times"], 10);
  EXPECT_EQ(tomorrow["buy_times"], 1) << "he has paid for it";
  anna.receive(AwardType::DIAMOND, 0, 1000);
  // Yesterday's two purchases do not count towards today's ten; the eleventh is refused.
  for (int bought = 1; bought <= 11; ++bought) EXPECT_EQ(isRefusal(game.call(anna, "arena.buy")), bought > 10);
}

TEST_F(ArenaTest, LimitedGoodsAreSoldOnceADay) {
  Commander& anna = enlist("Anna", 30);
  const auto buys = [&](int id) { return !isRefusal(game.call(anna, "arena.exchange", Value::record({{"id", id}}))); };
  anna.receive(AwardType::PRESTIGE, 0, 1600);
  EXPECT_TRUE(buys(1));
  EXPECT_FALSE(buys(1));
  EXPECT_FALSE(buys(22));
  // Two hours are enough to reach the next day, so this check depends on the hour at which the
  // world's clock starts.
  moveWorldTime(2 * kHour);
  EXPECT_TRUE(buys(1));
  EXPECT_FALSE(buys(17));
}

TEST_F(ArenaTest, AWarFromTheBetToItsGifts) {
  Commander &anna = enlist("Anna", 90), &boris = enlist("Boris", 50), &carl = enlist("Carl", 39),
            &elsewhere = enlist("Dora", 90);
  elsewhere["server"] = 2;
  ASSERT_EQ(war(anna, "index")["userinfo"]["current_ranking"], 51);
  const Value onAnna = Value::record({{"targetkid", anna.id()}});
  EXPECT_EQ(war(boris, "bet", onAnna)["betinfo"]["pastranking"], 51);
  EXPECT_TRUE(isRefusal(war(boris, "bet", onAnna)));
  EXPECT_TRUE(isRefusal(war(boris, "getbetreward")));

  // With ten to a page, index 9 of page 5 is the 50th in the list, the one just ahead of Anna at
  // 51.
  const Value rival = war(anna, "joinlist", Value::record({{"page", 5}}))["attend_list"][9];
  // A challenge states both rankings as the challenger saw them. Once Anna has won she stands at
  // 50, so the same challenge is out of date and is refused the second time.
  const Value challenge =
      Value::record({{"targetkid", rival["kid"]}, {"currentranking", 51}, {"targetcurrentranking", 50}});
  EXPECT_EQ(war(anna, "battle", challenge)["index"]["userinfo"]["current_ranking"], 50);
  EXPECT_TRUE(isRefusal(war(anna, "battle", challenge)));
  const Value report = war(anna, "battlelist")["list"][0];
  // Gives the next reply something to tell, so that the check for "resource" has a reason to
  // succeed.
  anna.receive(AwardType::SILVER, 0, 1);
  const Value replay = war(anna, "findbattle", report);
  EXPECT_TRUE(replay["resource"].exists()) << "it tells his news like any reply";
  EXPECT_TRUE(replay["fight_result"].exists());
  EXPECT_EQ(replay["list"].size(), 1u);

  EXPECT_EQ(war(anna, "index")["userinfo"]["support"], 1);
  // Six days carry the game past the end of this war: Anna's support starts again from 0, and the
  // bet that could not be collected before now pays.
  moveWorldTime(6 * kDay);
  EXPECT_EQ(war(anna, "index")["userinfo"]["support"], 0);
  EXPECT_EQ(war(boris, "getbetreward")["index"]["findscore"], 6000);
  EXPECT_EQ(war(boris, "shoppay", Value::record({{"goodid", 47}}))["award"][0]["num"], 15);
  EXPECT_EQ(war(anna, "getwelfale")["award"][0]["num"], 5);
  EXPECT_TRUE(isRefusal(war(anna, "getwelfale")));
  // Carl has only level 39 and Dora belongs to server 2; Anna, who has level 90 and the usual
  // server, got the gift.
  for (Commander* other : {&carl, &elsewhere}) EXPECT_TRUE(isRefusal(war(*other, "getwelfale")));
}
}  // namespace
