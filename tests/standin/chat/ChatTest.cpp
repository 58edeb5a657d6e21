// Who hears what in the chat.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "standin/Clock.h"
#include "standin/Game.h"

namespace chat {
namespace {
using namespace std::literals;
using Words = std::vector<std::string>;

// A pretended connection: the server calls send and drop, while call and say feed it messages as
// though they had come over the wire. Answers and pushed lines land in the same frames in order of
// arrival, so frames[0] is the answer to the login.
struct Client : PushLine {
  void send(std::string text) override { frames.push_back(*Value::parse(text)); }
  // Reports the connection as closed at once, since there is no network here that would do so
  // later.
  void drop() override { closed(); }

  void call(const char* kind, const Value& p) { received(Value::record({{"m", kind}, {"p", p}}).json()); }
  void say(const char* channel, const std::string& words, const char* name = "") {
    call("Index.message", Value::record({{"channel", channel}, {"content", words}, {"name", name}}));
  }
  // Looks at the newest frame only, so ask directly after the request, before another client's
  // line arrives. At least one frame must be there.
  bool wasRefused() const { return frames.back()["code"].text() != "OK"; }
  // Frames without data are passed over, so the login answer with its history does not count as
  // heard.
  Words heard() const {
    Words words;
    for (const Value& frame : frames)
      if (frame["data"].exists()) words.push_back(frame["data"]["content"].text());
    return words;
  }
  std::vector<Value> frames;
};

struct Chat : testing::Test {
  // The clock is moved by free functions and outlives the fixture, so it is put back for the tests
  // that follow.
  ~Chat() override { resetWorldTime(); }
  Commander& player(const char* name, int legion) {
    Commander& commander = game.enlist(name);
    commander["legion"]["legion_id"] = legion;
    commander.logIn();
    return commander;
  }
  // With as left at 0 the client gives the commander's own id. Any other value claims that id with
  // this commander's cid and sign, which is how an impostor is made.
  std::shared_ptr<Client> connect(const Commander& commander, int64_t as = 0) {
    auto client = std::make_shared<Client>();
    game.pushes.open(client);
    client->call("Index.login",
                 Value::record({{"id", as ? as : commander.id()}, {"cid", commander.cid}, {"sign", commander.sign}}));
    return client;
  }
  Game game;
  // Must stay below game, because members are built in order of declaration and player enlists
  // into it. Legion 0 stands for none.
  Commander &anna = player("Anna", 7), &boris = player("Boris", 7), &carl = player("Carl", 0);
};

TEST_F(Chat, ALineReachesThoseWhomItIsForAndNoOthersEvenLater) {
  const auto a = connect(anna), b = connect(boris), c = connect(carl);
  // The # comes back as the full-width ＃, in pushed lines and in the history alike.
  a->say("world", "all#5");
  a->say("legion", "clan");
  a->say("private", "secret", "Boris");
  EXPECT_EQ(a->heard(), (Words{"all＃5", "clan"})) << "her client shows her own whisper by itself";
  EXPECT_EQ(b->heard(), (Words{"all＃5", "clan", "secret"}));
  EXPECT_EQ(c->heard(), (Words{"all＃5"}));

  // Connects anew to read the history, whose first entry is the newest line this commander may
  // see. Anna finds her whisper there though it was not pushed to her, while Carl's newest is the
  // world line, two lines older.
  const auto newestFor = [&](const Commander& who) { return connect(who)->frames[0]["history"][0]["content"].text(); };
  EXPECT_EQ(newestFor(anna), "secret");
  EXPECT_EQ(newestFor(boris), "secret");
  EXPECT_EQ(newestFor(carl), "all＃5");
}

TEST_F(Chat, ANameIsFoundWithoutRegardToCapitalsUnlessTwoDifferInNothingElse) {
  const auto a = connect(anna), b = connect(boris), c = connect(carl);
  a->say("private", "one", "bORIS");
  // From here on two names differ only in capitals, so the exact spelling decides: "boris" is Carl
  // and "Boris" is Boris.
  carl["baseinfo"]["nickname"] = "boris";
  a->say("private", "two", "boris");
  a->say("private", "three", "Boris");
  EXPECT_EQ(b->heard(), (Words{"one", "three"}));
  EXPECT_EQ(c->heard(), Words{"two"});

  carl["baseinfo"]["nickname"] = "ЁлкаÉté";
  // Folding covers Cyrillic and accented letters too, and blanks around the typed name are
  // ignored. The content keeps its blanks.
  for (const char* typed : {"ёлкаété", " ЁЛКАÉTÉ "}) a->say("private", typed, typed);
  EXPECT_EQ(c->heard(), (Words{"two", "ёлкаété", " ЁЛКАÉTÉ "}));
}

TEST_F(Chat, ALineCannotHideWhatTheServerSaysAfterIt) {
  const auto a = connect(anna), b = connect(boris);
  // The three private-use characters are dropped and the blanks next to them stay, which leaves
  // "half a pair".
  a->say("world", "half\uE000 a\uE001 pair\uE002");
  EXPECT_EQ(b->heard(), Words{"half a pair"});
}

TEST_F(Chat, AFightIsPostedOnceHoweverOftenItIsShared) {
  const auto b = connect(boris);
  game.call(anna, "user.compare", Value::record({{"defKid", carl.id()}}));
  // Sharing again is answered without refusal but posts nothing. Only a new user.compare gives
  // something new to post.
  for (int i = 0; i < 30; ++i) EXPECT_FALSE(isRefusal(game.call(anna, "user.share")));
  EXPECT_EQ(b->heard().size(), 1u);
  game.call(anna, "user.compare", Value::record({{"defKid", carl.id()}}));
  game.call(anna, "user.share");
  EXPECT_EQ(b->heard().size(), 2u);
}

TEST_F(Chat, WhoeverSharesFightAfterFightLeavesTheOthersTheirs) {
  const auto share = [this](Commander& commander) {
    game.call(commander, "user.compare", Value::record({{"defKid", carl.id()}}));
    game.call(commander, "user.share");
  };
  share(boris);
  // Each round is a new fight, so repetition is not what limits Anna: of her 40 reports the
  // history keeps five, and Boris's older one survives.
  for (int i = 0; i < 40; ++i) share(anna);
  std::map<int64_t, int> shared;
  const Value history = connect(carl)->frames[0]["history"];
  for (const Value& line : history.items())
    if (line["channel"].text() == "report") ++shared[line["from"]["id"].whole()];
  EXPECT_EQ(shared, (std::map<int64_t, int>{{boris.id(), 1}, {anna.id(), 5}}));
}

TEST_F(Chat, NobodySpeaksAsAnotherOrWhereHeMayNot) {
  const auto listener = connect(anna), impostor = connect(carl, boris.id());
  EXPECT_TRUE(impostor->wasRefused());
  impostor->say("world", "I am Boris");
  // Carl has no legion and nobody bears the name given for the whisper; the other three channels
  // take no lines from clients. A new connection each time keeps one refusal from being mistaken
  // for the next.
  for (const char* channel : {"legion", "system", "system_broadcast", "report", "private"}) {
    const auto c = connect(carl);
    c->say(channel, "hello", "Nobody at all");
    EXPECT_TRUE(c->wasRefused()) << channel;
  }
  EXPECT_EQ(listener->heard(), Words{});
}

TEST_F(Chat, ADeviceWhoseLoginWasTakenOverNeitherHearsNorSpeaks) {
  const auto former = connect(anna), b = connect(boris);
  // Logging in again outdates the login that former was opened with, though its connection is
  // still there.
  anna.logIn();
  const auto present = connect(anna);
  b->say("private", "secret", "Anna");
  former->say("world", "still here");
  EXPECT_TRUE(former->wasRefused());
  EXPECT_EQ(former->heard(), Words{});
  EXPECT_EQ(present->heard(), Words{"secret"});
}

TEST_F(Chat, TheComputersCommandersSayNothingTwiceADay) {
  const auto listener = connect(anna);
  ASSERT_TRUE(game.pull("chatter 1000"));
  const Words heard = listener->heard();
  EXPECT_GT(heard.size(), 100u);
  // A set drops duplicates, so equal sizes mean that no line came twice.
  EXPECT_EQ(std::set(heard.begin(), heard.end()).size(), heard.size());
  moveWorldTime(kDay);
  ASSERT_TRUE(game.pull("chatter 1000"));
  EXPECT_EQ(std::ranges::count(listener->heard(), heard.front()), 2) << "it comes again another day";
}

TEST_F(Chat, AFloodNeitherGrowsTheHistoryNorWashesOutWhatOthersSaid) {
  const auto a = connect(anna), c = connect(carl);
  c->say("private", "secret", "Boris");
  c->say("world", "public");
  for (int i = 0; i < 100; ++i) {
    a->say("private", std::to_string(i), "Boris");
    a->say("world", std::to_string(i));
  }
  const Value history = connect(boris)->frames[0]["history"];
  EXPECT_EQ(history.size(), 60u);
  EXPECT_EQ(history[0]["content"].text(), "99");
  for (const char* words : {"secret", "public"})
    EXPECT_EQ(std::ranges::count(history.items(), Value(words), [](const Value& line) { return line["content"]; }), 1)
        << words;
}

TEST_F(Chat, TheHistoryHoldsARepeatedNoticeOnce) {
  // The first and last notices are the same, and the history shows that text once. The two that
  // begin with 14 differ in their name, so both stay.
  for (const char* notice : {"1", "14 Wolves", "14 Bears", "1"}) ASSERT_TRUE(game.pull("broadcast "s + notice));
  const Value history = connect(anna)->frames[0]["history"];
  const auto told = [&](const char* words) {
    return std::ranges::count_if(
        history.items(), [&](const Value& line) { return line["content"].text().find(words) != std::string::npos; });
  };
  EXPECT_EQ(told("password"), 1);
  EXPECT_EQ(told("Wolves") + told("Bears"), 2);
}
}  // namespace
}  // namespace chat
