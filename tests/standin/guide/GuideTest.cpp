/*
 * Checks the guide that a new commander goes through: naming himself, receiving gifts for it,
 * finishing, and the battle in which aces help him. Each test starts its own Game and speaks to it
 * through game.call() as a client would. Several requests are sent twice, since a repetition must
 * neither pay again nor bring the aces back.
 */
#include <gtest/gtest.h>

#include "standin/Game.h"

namespace {

Value name(Game& game, Commander& commander, const char* nickname, const char* headicon = "head_2") {
  return game.call(commander, "guide.setNickName", Value::record({{"nickname", nickname}, {"headicon", headicon}}));
}

TEST(Guide, ChecksANameWhateverTheClientLetThrough) {
  struct Case {
    const char *nickname, *headicon;
    bool isTaken;
  };
  // A name may be 14 wide, and a Chinese character counts as two: seven make 14 and pass, while
  // one more digit makes 15. The name "boris" fails because Boris is there already, whatever the
  // case of the letters.
  for (const Case& c : {Case{"FourteenLetter", "head_4", true}, Case{"FifteenLetters!", "head_1", false},
                        Case{"一二三四五六七", "head_1", true}, Case{"一二三四五六七8", "head_1", false},
                        Case{"", "head_1", false}, Case{"A B", "head_1", false}, Case{"A\n", "head_1", false},
                        Case{"boris", "head_1", false}, Case{"A\u200B", "head_1", false}, Case{"Ada", "head_5", false},
                        Case{"ŁukaszYıld", "head_1", true}, Case{"Їжак", "head_1", true}}) {
    Game game;
    game.enlist("Boris");
    EXPECT_EQ(!isRefusal(name(game, game.enlist(), c.nickname, c.headicon)), c.isTaken) << c.nickname;
  }
}

TEST(Guide, GivesItsGiftsOnceAndTellsThemAgainToWhoeverMissedTheReply) {
  Game game;
  Commander& commander = game.enlist();
  const size_t tanks = Value(commander["tank"]).size();
  // The first call is finished before the second starts. Both tell the same award, but only three
  // tanks are added.
  const Value first = name(game, commander, "Ada"), second = name(game, commander, "Ada");
  EXPECT_EQ(second["award"], first["award"]);
  EXPECT_EQ(Value(commander["tank"]).size(), tanks + 3);

  game.call(commander, "guide.complete");
  EXPECT_TRUE(isRefusal(name(game, commander, "Bella")));
  EXPECT_EQ(commander.nickname(), "Ada");
}

TEST(Guide, WhoeverHasFinishedItGoesOnPlaying) {
  Game game;
  Commander& commander = game.enlist();
  game.call(commander, "guide.complete");
  // The step that the finished guide reports is sent back with an ordinary request, which must not
  // be refused for it.
  const Value step = game.record("main", commander)["guide"]["step"];
  EXPECT_FALSE(isRefusal(game.call(commander, "supply.supply", Value::record({{"ftue", step}}))));
}

TEST(Guide, AcesRescueHimAtTheNinthCheckpointOnlyOnce) {
  Game game;
  ASSERT_TRUE(game.pull("newcomer level 5"));
  Commander& commander = game.enlist();
  // With eight checkpoints won, the ninth is the next to attack.
  commander["campaign"]["won"] = 8;
  const auto attack = [&] { return game.call(commander, "checkpoint.attack", Value::record({{"checkpoint_id", 9}})); };
  const Value first = attack(), second = attack();
  EXPECT_EQ(first["fight_result"]["ext"]["special"].whole(), 4);
  EXPECT_EQ(first["checkpoint"]["complete"].whole(), 9);
  EXPECT_TRUE(second["fight_result"].exists());
  EXPECT_NE(second["fight_result"]["ext"]["special"].whole(), 4);
}

}  // namespace
