// What all features of the server build on, played within this process.
#include "standin/Game.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "base/Files.h"
#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/reminder/Messages.h"
#include "standin/supply/Supply.h"

namespace {
// Noon in UTC. The tests count their hours from here, so 22 o'clock is 10 hours later.
constexpr int64_t kNoon = 1'699'963'200;

void beginAtNoon(Game& game) { ASSERT_TRUE(game.pull("clock " + std::to_string(kNoon))); }
void pass(Game& game, int64_t seconds) { ASSERT_TRUE(game.pull("pass " + std::to_string(seconds))); }

// The process id in the name keeps tests that run side by side from sharing a world. Tests declare
// it before their games, so it is removed after these have ended; copy is the second file that the
// server keeps beside the world.
struct WorldPlace {
  ~WorldPlace() { removeAll(folder); }
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("game" + std::to_string(getpid()));
  const std::string path = folder / "world.json", copy = path + ".copy";
};

// Stands for a player's connection: what is pushed gathers in heard until take() hands it over and
// empties it, so each check sees only what came since the last.
struct TestLine : PushLine {
  void send(std::string text) override { heard.add(*Value::parse(text)); }
  void drop() override { closed(); }
  Value take() { return std::exchange(heard, Value::list()); }
  Value heard = Value::list();
};

TEST(GameTest, ANameClaimedTwiceStopsTheStart) {
  Game game;
  // Each claims a name that a new Game holds already. For a lever the word before its parameters
  // counts: "pass BY" meets pass.
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"the method supply.show", [&] { game.onMethod("supply.show", [](const Value&) { return Value(); }); }},
      {"the lever pass", [&] { game.onLever("pass BY", "", [](const Game::Words&) { return true; }); }},
      {"the award type 14", [&] { game.onGoods(AwardType::STORAGE, countedGoods("boots")); }},
  };
  for (const auto& [name, claim] : cases) {
    try {
      claim();
      ADD_FAILURE() << name;
    } catch (const std::logic_error& fault) {
      EXPECT_EQ(fault.what(), name + std::string(" is registered twice"));
    }
  }
}

TEST(GameTest, BeginsInNoDamagedWorld) {
  const WorldPlace file;
  {
    // The inner block ends the game before its file is read.
    Game game("en", file.path);
    game.enlist("Anna");
    beginAtNoon(game);
  }
  Value whole = Value::parse(readFile(file.path).value()).value();
  using std::filesystem::perms;
  for (const std::string& kept : {file.path, file.copy})
    EXPECT_EQ(std::filesystem::status(kept).permissions(), perms::owner_read | perms::owner_write)
        << "passwords and logins are nobody else's to read";
  // Without a digest the changed worlds are judged by their content and not by a sum that no
  // longer fits; without the copy there is nothing to fall back on.
  whole.remove("digest");
  removeAll(file.copy);
  const std::string anna((*whole["commanders"].fields().begin()).first);
  const std::function<void(Value&)> faults[] = {
      [](Value& world) { world["shared"] = 7; }, [](Value& world) { world.remove("shared"); },
      [&](Value& world) { world["commanders"][anna] = "nobody"; },
      [&](Value& world) { world["commanders"][anna] = Value::record(); }, [](Value& world) { world["format"] = 1000; }};
  for (const auto& damage : faults) {
    Value world = whole;
    damage(world);
    writeFile(file.path, world.json());
    EXPECT_THROW(Game("en", file.path), std::runtime_error) << world["format"];
    // The refused start must leave the file as it was, so that nothing is lost by trying.
    EXPECT_EQ(readFile(file.path), world.json());
  }
  // A world without a format number still opens, whereas one with 1000 was refused above.
  Value old = whole;
  old.remove("format");
  writeFile(file.path, old.json());
  EXPECT_NE(Game("en", file.path).world.named("Anna"), nullptr);
}

TEST(GameTest, DamageToOneOfTheWorldsFilesCostsNothing) {
  const WorldPlace file;
  const auto keep = [&file](const std::string& name) {  // a new world with a commander of that name
    removeAll(file.path);
    Game game("en", file.path);
    game.enlist(name);
    beginAtNoon(game);
  };
  // Each question starts a server on the files, which may put them right or rename them, so the
  // order of the checks matters.
  const auto knows = [&file](const std::string& name) { return Game("en", file.path).world.named(name) != nullptr; };
  keep("Boris");
  const std::string another = readFile(file.path).value();
  keep("Anna");
  const std::string whole = readFile(file.path).value();
  std::string flipped = whole;
  // A is 0x41 and C is 0x43, so one bit turns the one into the other. The JSON stays readable, and
  // only the digest tells the damage.
  flipped[whole.find("Anna")] ^= 2;  // still a world, but with a "Cnna"

  // A wrong letter, half a file and an empty one: each time the world comes back from the copy,
  // and the damaged text is set aside.
  for (const std::string& damaged : {flipped, whole.substr(0, whole.size() / 2), std::string()}) {
    writeFile(file.path, damaged);
    EXPECT_TRUE(knows("Anna"));
    EXPECT_TRUE(knows("Anna")) << "nor is it lost when the server is killed before anything is written";
    EXPECT_EQ(readFile(file.path + ".damaged"), damaged);
  }
  removeAll(file.path);
  makeFolder(file.path);
  EXPECT_TRUE(knows("Anna"));
  EXPECT_EQ(readFile(file.path), whole) << "a folder in the file's place makes way";

  writeFile(file.copy, "");
  writeFile(file.path, flipped);
  EXPECT_TRUE(knows("Cnna")) << "a wrong letter is better than no world";

  // Both files are whole but differ; the world's own file goes before the copy.
  writeFile(file.copy, whole);
  writeFile(file.path, another);
  EXPECT_TRUE(knows("Boris")) << "it was put there in the other one's place";
  removeAll(file.path);
  EXPECT_FALSE(knows("Anna")) << "whoever removes the world begins a new one";

  removeAll(file.folder);
  // A copy found at the start of a new world is renamed instead of overwritten: Anna's becomes
  // .former when Boris's world begins, and Boris's becomes .former+ when Clara's does.
  for (const char* name : {"Anna", "Boris", "Clara"}) keep(name);
  for (const auto& [ending, name] : {std::pair(".former", "Anna"), {".former+", "Boris"}}) {
    std::filesystem::rename(file.path + ending, file.path);
    EXPECT_TRUE(knows(name)) << "a world that was lost lies still in its copy";
  }
}

TEST(GameTest, SharedPartAndPushesHappenAsAWholeOrNotAtAll) {
  const WorldPlace file;
  Game game("en", file.path);
  Commander &anna = game.enlist("Anna"), &boris = game.enlist("Boris");
  game.pushes.onFrame("login", [&game](int64_t& speaker, const Value& p) {
    // The speaker is set even for the refused login with 0; the checks below show that this line
    // gets no pushes all the same.
    speaker = p.whole();
    return p == Value(0) ? game.refuse("Who?", "") : Value();
  });
  // Channels follow from the commander's record, so founding a clan opens its channel within the
  // same call, and Anna hears "welcome".
  game.onRecord("channels", [](Commander& commander, Value& channels) { channels["clan"] = commander["clan"]; });
  game.onMethod("clan.found", [&](Commander& commander, const Value& p) {
    // From here on the method changes the world and hands over pushes bit by bit; should the call
    // fail, no change may remain and no push may be heard.
    commander.pay(AwardType::SILVER, p["fee"].whole());
    commander["clan"] = true;
    game.world.shared["clans"].add(commander.nickname());
    game.pushes.toChannel("world", "founded");
    game.pushes.toChannel("clan", "welcome");
    game.pushes.toCommander(boris.id(), "join us");
    return Value::record();
  });
  const auto lineOf = [&game](int64_t id) {
    const auto line = std::make_shared<TestLine>();
    game.pushes.open(line);
    line->received(Value::record({{"m", "login"}, {"p", id}}).json());
    return line;
  };
  const auto annas = lineOf(anna.id()), borises = lineOf(boris.id()), nobodys = lineOf(0);
  EXPECT_EQ(nobodys->take()[0]["msg"], "Who?");

  const World before = game.world;
  // One more than the 10000 silver that a newcomer has, so paying is refused before anything else
  // happens.
  EXPECT_TRUE(isRefusal(game.call(anna, "clan.found", Value::record({{"fee", 10001}}))));
  // A folder in the place of the unfinished file makes saving fail after the whole method has run.
  // The world has to go back to what it was, and the pushes must not go out.
  const std::string inTheWay = file.path + ".unfinished";
  std::filesystem::create_directories(inTheWay);
  EXPECT_EQ(game.call(anna, "clan.found")["error_msg"], "The disk is full. Please free some space.");
  EXPECT_TRUE(game.world == before);
  EXPECT_EQ(annas->take().size() + borises->take().size(), 0);

  removeAll(inTheWay);
  EXPECT_FALSE(isRefusal(game.call(anna, "clan.found", Value::record({{"fee", 10000}}))));
  EXPECT_EQ(annas->take(), Value::list({"founded", "welcome"}));
  EXPECT_EQ(borises->take(), Value::list({"founded", "join us"}));
  EXPECT_EQ(nobodys->take().size(), 0);
  // A second server reads the file, which shows that the call itself has saved the world.
  EXPECT_EQ(Game("en", file.path).world.shared["clans"], Value::list({"Anna"}));
  borises->drop();
  EXPECT_TRUE(game.pushes.isOnline(anna.id()) && !game.pushes.isOnline(boris.id()));
}

TEST(GameTest, CalendarMakesUpInOrderForWhatWasMissed) {
  const WorldPlace file;
  Value done;  // what was done, and how many hours after the first noon
  // Handlers are registered again at each start, while appointments come back from the file.
  // note() writes down the hours since the first noon.
  const auto start = [&](int64_t hour) {
    auto game = std::make_unique<Game>("en", file.path);
    const auto note = [&done](const Value& what) { done.add(Value::list({what, (worldTime() - kNoon) / kHour})); };
    game->calendar.eachDayAt(22 * kHour, [note] { note("rewards"); });
    game->calendar.onAppointment("answer", note);
    EXPECT_TRUE(game->pull("clock " + std::to_string(kNoon + hour * kHour)));
    return game;
  };
  auto game = start(0);
  // Appointed in reverse, yet heard in the order of their time.
  game->calendar.appoint(kNoon + 20 * kHour, "answer", "later");
  game->calendar.appoint(kNoon + 11 * kHour, "answer", "sooner");
  pass(*game, 10 * kHour - 1);
  EXPECT_EQ(done.size(), 0);
  // 10 hours - 1 second and 1 hour + 1 second make 11 hours: 22 o'clock is passed, and the
  // appointment at hour 11 is just reached.
  pass(*game, kHour + 1);
  game.reset();

  // What was done before the restart isn't repeated: the list still has two entries after it.
  game = start(11);
  EXPECT_EQ(done.json(), R"([["rewards",10],["sooner",11]])");
  done = {};
  // Moves the time from hour 11 to 59 without pulling a lever. Missed are the appointment at 20
  // and the rewards at 34 and 58; the refused call in between must neither lose them nor bring
  // them twice.
  moveWorldTime(2 * kDay);
  EXPECT_TRUE(isRefusal(game->call(game->enlist(), "props.useprops")));
  pass(*game, 1);
  EXPECT_EQ(done.json(), R"([["later",20],["rewards",34],["rewards",58]])");

  done = {};
  pass(*game, 1000 * kDay);
  EXPECT_EQ(done.size(), 1000);  // whoever was away for long has lost no day

  pass(*game, 100'000 * kDay);
  const int64_t latest = worldTime();
  game.reset();
  const Game again("en", file.path);
  EXPECT_GE(worldTime(), latest) << "the machine's clock was ahead, and has been set right between two starts";
}

struct Zone {
  // tzset() makes the C library take up TZ. The destructor goes back to UTC, on which kNoon
  // relies.
  explicit Zone(const char* rules) { setenv("TZ", rules, true), tzset(); }
  ~Zone() { setenv("TZ", "UTC0", true), tzset(); }
};
// POSIX rules: month.week.day/hour, with week 5 for the last one of the month. M3.2.0/0 is the
// second Sunday of March at 0 o'clock.
constexpr char kCentralEurope[] = "CET-1CEST,M3.5.0,M10.5.0/3", kSydney[] = "AEST-10AEDT,M10.1.0,M4.1.0/3",
               kHavana[] = "CST5CDT,M3.2.0/0,M11.1.0/1";  // where summer time begins at midnight

TEST(GameTest, WhatFailsOfACalendarIsUndoneAndKeepsNothingElseFromItsTime) {
  Game game;
  beginAtNoon(game);
  Commander& commander = game.enlist();
  // Writes before it throws, so that a change left behind would be seen. It takes any arguments,
  // since it serves both as a daily handler and for an appointment.
  const auto fail = [&game](auto&&...) {
    game.world.shared["half done"] = true;
    throw std::logic_error("a fault in a feature");
  };
  game.calendar.eachDayAt(20 * kHour, fail);
  game.calendar.onAppointment("broken", fail);
  game.calendar.appoint(kNoon + kHour, "broken");
  game.calendar.eachDayAt(22 * kHour, [&game] { game.world.shared["rewards"] = true; });
  // From noon to midnight: the faults come at 13 and 20 o'clock, and the rewards of 22 must still
  // be given.
  pass(game, 12 * kHour);
  EXPECT_FALSE(isRefusal(game.call(commander, "supply.show")));
  EXPECT_TRUE(game.world.shared["rewards"].flag());
  EXPECT_FALSE(game.world.shared["half done"].exists());
}

TEST(GameTest, ADayBeginsAtMidnightAlsoWhenItHas23HoursOr25) {
  struct Case {
    const char* zone;
    int64_t noon;  // of a day on which the clocks are changed
    int hours;
  };
  for (const Case& c : {Case{kCentralEurope, 1711879200, 23},
                        {kCentralEurope, 1730026800, 25},
                        {kSydney, 1728176400, 23},
                        {kSydney, 1712455200, 25},
                        {kHavana, 1710086400, 23},
                        {kHavana, 1730653200, 25}}) {
    const Zone zone(c.zone);
    const TimeStandsAt noon(c.noon);
    EXPECT_EQ(dayOf(midnight()), today());
    EXPECT_EQ(dayOf(midnight() - 1), today() - 1);
    EXPECT_EQ(secondOfDay(timeOn(today(), 8 * kHour)), 8 * kHour);
    EXPECT_EQ(midnightOf(today() + 1) - midnight(), c.hours * kHour);
    // On a day of 23 hours midnight lies 11 hours before noon, on one of 25 hours 13. Where the
    // clocks go back to midnight, the earlier one counts.
    EXPECT_EQ(midnight(), c.noon - (c.hours - 12) * kHour);
  }
}

TEST(GameTest, MissedMidnightsAreMidnightsAlsoWhenSummerTimeHasBegunSince) {
  const Zone zone(kCentralEurope);
  Game game;
  Value weekdays;
  game.calendar.eachDayAt(0, [&] { weekdays.add(daysSinceMonday()); });
  ASSERT_TRUE(game.pull("clock 1711710000"));  // noon of the Friday before the clocks go forward
  pass(game, 4 * kDay);
  // Saturday to Tuesday, with Monday as 0. Going back from Tuesday's midnight in steps of 24 hours
  // would hit 23 o'clock of the day before for Sunday and Saturday, and give 4, 5, 0, 1.
  EXPECT_EQ(weekdays, Value::list({5, 6, 0, 1}));
}

TEST(GameTest, NobodyRisesBeyondTheLastLevel) {
  Game game;
  Commander& commander = game.enlist();
  commander.learn(1'000'000'000);
  EXPECT_EQ(commander.level(), table("level").size());
  EXPECT_EQ(commander["baseinfo"]["exp"], table("level")[commander.level()]["exp"]);
}

TEST(GameTest, OnlyTheLatestMessagesWait) {
  Game game;
  Commander& commander = game.enlist();
  for (int number = 1; number <= 100; ++number) reminder::remind(commander, "remind_arena", std::to_string(number));
  const Value list = game.call(commander, "RedPoint.getRemind", Value::record({{"type", "remind_arena"}}))["list"];
  EXPECT_EQ(list.size(), reminder::kMostWaiting);
  EXPECT_EQ(list[reminder::kMostWaiting - 1]["content"], "100");
}

TEST(GameTest, CountersBeginAnewAtMidnight) {
  Game game;
  beginAtNoon(game);
  Commander& commander = game.enlist();
  commander.receive(AwardType::DIAMOND, 0, 1000);
  const auto buy = [&] {
    return game.call(commander, "shop.propsShop", Value::record({{"id", 9}, {"num", 1}}))["consume"]["num"].whole();
  };
  // The price rises with a further purchase on the same day. Noon plus 12 hours - 1 second still
  // belongs to that day; one second later the count is at its start again.
  const int64_t first = buy();
  pass(game, 12 * kHour - 1);
  EXPECT_GT(buy(), first);
  pass(game, 1);
  EXPECT_EQ(buy(), first);
}

TEST(GameTest, PricesInItemsAndCurrencies) {
  struct Case {
    const char* when;
    int items, silver;
    bool isPaid;
  };
  for (const Case& c :
       {Case{"all he has", 2, 10000, true}, Case{"an item short", 3, 1, false},
        Case{"silver short, which the prize would cover", 1, 10001, false}, Case{"a price below zero", -1, 1, false}}) {
    Game game;
    Commander& commander = game.enlist();
    commander.receive(AwardType::STORAGE, 10, 2);
    // Pays first and receives afterwards in the same call. With a price of 10001 silver the prize
    // of 5 can't help, because pay() refuses before it is given.
    game.onMethod("draw", [&c](Commander& commander, const Value&) {
      commander.pay(Value::list({awardOf(AwardType::STORAGE, 10, c.items), awardOf(AwardType::SILVER, 0, c.silver)}));
      return Value::record({{"award", commander.receive(AwardType::SILVER, 0, 5)}});
    });
    EXPECT_EQ(isRefusal(game.call(commander, "draw")), !c.isPaid) << c.when;
    // A refused price takes nothing, not even the part that he could have paid.
    EXPECT_EQ(commander["items"][10], c.isPaid ? 0 : 2) << c.when;
    EXPECT_EQ(commander.balance(AwardType::SILVER), c.isPaid ? 5 : 10000) << c.when;
    EXPECT_FALSE(isRefusal(game.call(commander, "supply.show"))) << c.when;
  }
}

TEST(GameTest, DeedsAreHeardWithinTheirCall) {
  Game game;
  Commander& commander = game.enlist();
  game.onDeed(supply::kTookSupply, [](Commander& commander, const Deed& deed) {
    commander.countToday("supplies", deed.count);
    // 600 points are enough for levels 2 and 3, so kRose is heard twice within this call.
    commander.learn(600);
  });
  game.onDeed(Deed::kRose,
              [](Commander& commander, const Deed& deed) { commander.news["rose"].add(deed.details["level"]); });
  // Worked out after the handlers, so the reply counts the supply just taken.
  game.onRecord("reply", [](Commander& commander, Value& reply) { reply["task"] = commander.today("supplies"); });
  const Value reply = game.call(commander, "supply.supply");
  EXPECT_EQ(reply["task"], 1);
  EXPECT_EQ(reply["rose"], Value::list({2, 3}));
}

TEST(GameTest, RowsAreDrawnByTheirWeight) {
  Game game;
  Commander& commander = game.enlist();
  // Rows may come as a list or as a record; one with a weight of 0, or with none, is not drawn.
  for (const char* rows : {R"([{"id":0,"weight":0},{"id":1,"weight":1},{"id":2,"weight":3}])",
                           R"({"1":{"id":1,"weight":10},"0":{"id":0},"2":{"id":2,"weight":30}})"}) {
    int drawn[3] = {};
    for (int count = 0; count < 2000; ++count) ++drawn[commander.drawRow(*Value::parse(rows))["id"].whole()];
    EXPECT_EQ(drawn[0], 0);
    // A weight of 1 in 4 makes 500 of 2000 draws, with a standard deviation of about 19, so a
    // margin of 80 hardly fails by chance.
    EXPECT_NEAR(drawn[1], 500, 80);
  }
}

TEST(GameTest, NewcomersBeginAsTheLeversSay) {
  Game game;
  // Taken before the levers are pulled, as what they set holds for those enlisted afterwards.
  const Value usual = game.record("main", game.enlist());
  EXPECT_EQ(usual["guide"]["on"], true);
  EXPECT_EQ(usual["formation"]["p_3"], -1);
  for (const char* wrong : {"newcomer level 0", "newcomer guide maybe", "newcomer level"})
    EXPECT_FALSE(game.pull(wrong)) << wrong;
  ASSERT_TRUE(game.pull("newcomer guide off") && game.pull("newcomer level 30"));
  Commander& veteran = game.enlist();
  const Value main = game.record("main", veteran);
  EXPECT_EQ(veteran.level(), 30);
  EXPECT_EQ(main["guide"]["on"], false);
  EXPECT_EQ(main["formation"]["p_3"], main["tank"][2]["unique_id"]);
  EXPECT_EQ(main["formation"]["p_6"], main["tank"][5]["unique_id"]);
}

TEST(GameTest, OtherPlayersAndTheComputersCommanders) {
  Game game;
  game.world.commanders.emplace(200, Commander(game));
  // Makes up the computer's commander 7 when asked; for other ids there is none.
  game.computerHeld = [&game](int64_t id) -> std::optional<Commander> {
    if (id != 7) return std::nullopt;
    return Commander(game, *Value::parse(R"({"baseinfo":{"kid":7,"nickname":"Iron Fox"}})"));
  };
  Commander& player = game.enlist("Anna");
  // With a login she is the one that latest() returns, although Boris is enlisted after her.
  player["login"] = 1;
  EXPECT_EQ(player.id(), 10001);

  // Id 8 is nobody, neither in the world nor held by the computer, so the call is refused, and
  // Boris, who was to make it, must not stay either.
  EXPECT_FALSE(game.pull(R"(as Boris user.blacklist {"type":100,"uid":8})"));
  EXPECT_FALSE(game.world.named("Boris")) << "a refused lever leaves nobody behind";
  ASSERT_TRUE(game.pull(R"(as Boris user.blacklist {"type":100,"uid":10001})"));
  // Anna is still on the list from the lever before, and 7 gets his name from computerHeld without
  // being put into the world.
  const Value list = (*Value::parse(game.pull(R"(as Boris user.blacklist {"type": 100, "uid": 7})").words))["list"];
  EXPECT_EQ(list[0]["nickname"], "Anna");
  EXPECT_EQ(list[1]["nickname"], "Iron Fox");
  EXPECT_EQ(game.world.latest(), &player);
  EXPECT_FALSE(game.world.find(7));
  for (const char* wrong : {"as Anna supply.show", "as Boris supply.show {", "as Boris no.such"})
    EXPECT_FALSE(game.pull(wrong)) << wrong;
}
}  // namespace
