#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <atomic>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <filesystem>
#include <map>
#include <thread>

#include "base/Clock.h"
#include "base/Digest.h"
#include "base/Files.h"
#include "base/Value.h"
#include "engine/net/Fetcher.h"
#include "rules/Signing.h"
#include "tests/ServerProcess.h"

using boost::asio::ip::tcp;

namespace {
Value fields(std::initializer_list<std::pair<std::string_view, Value>> fields) { return Value::record(fields); }

// A client without a screen.
class Client {
 public:
  explicit Client(const ServerProcess& server) : address_("http://127.0.0.1:" + server.port) {}

  Value ask(const std::string& method, const Value& p = Value::record()) {
    return post("/game?", fields({{"m", method}, {"p", p}, {"cid", cid}, {"sign", sign}}));
  }
  Value askPlatform(const std::string& action, Value p) {
    p["app_id"] = Signing::APP_ID;
    return post("/user/?r=torvo/" + action, fields({{"p", p}}));
  }
  Value holdings() { return post("/holdings", fields({{"cid", cid}, {"sign", sign}})); }
  bool pull(const std::string& lever) { return fetcher_.fetch({address_ + "/lever", lever}, {}).status == 200; }

  // Logs in to an account of the platform, and with it to a server.
  Value enter(const std::string& action, const Value& p, int server = 1) {
    const Value account = askPlatform(action, p)["data"];
    return enter(identity(account["platform_user_id"].text(), account["session_token"].text()), server);
  }
  Value enter(Value identity, int server = 1) {
    identity["s"] = server;
    const Value reply = ask("System.login", identity);
    cid = reply["cid"].text();
    sign = reply["sign"].text();
    return reply;
  }
  static Value identity(const std::string& uid, const std::string& token) {
    return fields({{"uid", uid},
                   {"sessionid", token},
                   {"channel", "torvi"},
                   {"is_visitor", 2},
                   {"sign", Signing::accountSignature(uid, Signing::keyFor("release"), token)}});
  }

  std::string cid, sign;

 private:
  Value post(const std::string& path, const Value& request) {
    return Value::parse(fetcher_.fetch({address_ + path, request.json()}, {}).body).value_or(Value());
  }

  const std::string address_;
  Mailroom mailroom_;
  Fetcher fetcher_{mailroom_};
};

Value account(const std::string& name) { return fields({{"username", name}, {"password", "secret"}}); }
Value visitor(const std::string& device) {
  return fields({{"mac", device}, {"password", Signing::visitorPassword(device)}});
}

TEST(WorldTest, KillAtAnyMomentLosesNobody) {
  const auto home = std::filesystem::temp_directory_path() / ("world" + std::to_string(getpid()));
  const auto file = home / "world.json";
  std::map<std::string, Value> known;  // what the server has told of the commanders, by their names
  for (int round = 0; round < 8; ++round) {
    ServerProcess server({"--world", file});
    Client client(server);
    for (const auto& [name, told] : known) {
      const Value main = client.enter("login", account(name))["main"];
      EXPECT_EQ(main["baseinfo"]["kid"], told["baseinfo"]["kid"]) << name;
      EXPECT_GE(main["resource"]["silver"].whole(), told["resource"]["silver"].whole()) << name;
    }
    std::atomic<int> replies = 0;
    std::thread player([&] {
      for (int number = 0;; ++number) {
        const std::string name = "player" + std::to_string(round) + "x" + std::to_string(number);
        const Value main = client.enter("register", account(name))["main"];
        if (!main.exists()) return void(++replies);
        known[name] = main;
        const Value reply = client.ask("supply.supply");
        if (reply["resource"].exists()) known[name]["resource"] = reply["resource"];
        ++replies;
      }
    });
    while (replies == 0) usleep(100);
    usleep(2'500 * round);
    server.end();
    player.join();
    ASSERT_FALSE(known.empty());
  }
  ServerProcess server({"--world", file, "--fresh-world"});
  EXPECT_EQ(ServerProcess({"--world", file}, ServerProcess::InRealTime).port, server.port)
      << "two would write over each other's accounts";
  EXPECT_EQ(Client(server).askPlatform("login", account(known.begin()->first))["code"], 1);
  removeAll(home);
}

TEST(WorldTest, AScriptedOneGoesOnAtTheTimeAtWhichItWasLeft) {
  const auto home = std::filesystem::temp_directory_path() / ("scripted" + std::to_string(getpid()));
  const std::string asAtFirst = "clock " + std::to_string(HandClock::kBeginning);
  for (const auto& [passed, lever] : {std::pair(0, "pass 80000"), {80'000, asAtFirst.c_str()}, {86'400, "pass 1"}}) {
    const ServerProcess server({"--world", home / "world.json"});
    Client client(server);
    const Value reply = client.enter(passed ? "login" : "register", account("anna"));
    EXPECT_EQ(reply["server_time"].whole(), HandClock::kBeginning + passed);
    EXPECT_TRUE(client.pull(lever));
  }
  removeAll(home);
}

// Loads a world of an early version, with everything that its commander owned when its player left it. If the
// server has renamed a part of the world since, it overlooks the old one and answers as for a newcomer, and this test
// fails. New tasks may have joined the old ones.
TEST(WorldTest, AnOldOneHasKeptEverything) {
  const std::filesystem::path grown = PROJECT_FOLDER "/tests/drives/evenings/grown";
  const auto home = std::filesystem::temp_directory_path() / ("grown" + std::to_string(getpid()));
  const auto read = [&grown](const char* file) { return Value::parse(readFile(grown / file).value()).value(); };
  writeFile(home / "world.json", readFile(grown / "world.json").value());
  setDate(home / "world.json", read("time").whole());
  const ServerProcess server({"--world", home / "world.json"});
  Client client(server);
  const std::string device = read("device/storage.json")["uuid"].text();
  ASSERT_TRUE(client.enter("visitorlogin", visitor(device))["main"].exists());
  const Value held = client.holdings();
  const Value left = read("holdings.json");
  for (const auto& [name, part] : left.fields())
    if (name != "tasks") EXPECT_EQ(held[name], part) << name;
  for (const auto& [task, state] : left["tasks"].fields()) EXPECT_EQ(held["tasks"][task], state) << task;
  removeAll(home);
}

// Until format 2 a password was kept as a plain digest.
TEST(WorldTest, AnOldOneLetsInWhoKnowsHisPassword) {
  const auto file = std::filesystem::temp_directory_path() / ("old" + std::to_string(getpid()));
  const Value anna = fields({{"name", "anna"}, {"salt", "salt"}, {"password", sha256("saltsecret")}});
  const Value none = Value::record();
  writeFile(
      file,
      fields({{"format", 2}, {"accounts", fields({{"100001", anna}})}, {"commanders", none}, {"shared", none}}).json());
  const ServerProcess server({"--world", file});
  EXPECT_EQ(Client(server).askPlatform("login", account("anna"))["code"], 200);
  EXPECT_NE(Client(server).askPlatform("login", fields({{"username", "anna"}, {"password", "secrets"}}))["code"], 200);
  removeAll(file);
}

TEST(WorldTest, EveryCallTouchesOnlyItsOwnCommander) {
  const ServerProcess server;
  Client anna(server), boris(server);
  const Value annaAtFirst = anna.enter("register", account("anna"))["main"];
  const Value borisAtFirst = boris.enter("register", account("boris"))["main"];
  const Value annaId = annaAtFirst["baseinfo"]["kid"], borisId = borisAtFirst["baseinfo"]["kid"];

  EXPECT_GT(anna.ask("supply.supply")["resource"]["silver"].whole(), annaAtFirst["resource"]["silver"].whole());
  const Value blocked = anna.ask("user.blacklist", fields({{"type", 100}, {"uid", borisId}}))["list"];
  EXPECT_EQ(blocked[0]["nickname"], borisAtFirst["baseinfo"]["nickname"]);
  EXPECT_EQ(boris.enter("login", account("boris"))["main"], borisAtFirst);

  const Value elsewhere = anna.enter("login", account("anna"), 5)["main"];
  EXPECT_EQ(elsewhere["blacklist"], Value::list());
  EXPECT_NE(elsewhere["baseinfo"]["kid"], annaId);
  const Value again = anna.enter("login", account("anna"), 1)["main"];
  EXPECT_EQ(again["baseinfo"]["kid"], annaId);
  EXPECT_EQ(again["blacklist"], blocked);

  const Value proof = anna.askPlatform("login", account("anna"))["data"];
  const Value identity = Client::identity(proof["platform_user_id"].text(), proof["session_token"].text());
  EXPECT_EQ(anna.ask("system.getServer", identity)["last"], Value::list({1, 5}));
}

TEST(WorldTest, VisitorKeepsHisCommanderWhenHeTakesAName) {
  const ServerProcess server;
  Client client(server);
  const Value visiting = client.enter("visitorlogin", visitor("phone"))["main"]["baseinfo"];
  EXPECT_EQ(client.enter("visitorlogin", visitor("phone"))["main"]["baseinfo"], visiting);
  EXPECT_EQ(client.ask("User.bind_award")["error_msg"], "Bind your account first.");

  Value wish = account("carla");
  wish["mac"] = "phone";
  wish["password2"] = Signing::visitorPassword("phone");
  EXPECT_EQ(client.askPlatform("bind", wish)["code"], 200);
  EXPECT_EQ(client.askPlatform("bind", wish)["code"], 200) << "the first answer may have been lost";
  const Value main = client.enter("login", account("carla"))["main"];
  EXPECT_EQ(main["baseinfo"], visiting);
  EXPECT_EQ(client.ask("User.bind_award")["recharge"]["diamond"].whole(), main["recharge"]["diamond"].whole() + 50);
  EXPECT_EQ(client.ask("User.bind_award")["error_msg"], "You already claimed this reward.");
  EXPECT_NE(client.enter("visitorlogin", visitor("phone"))["main"]["baseinfo"]["kid"], visiting["kid"]);
}

// Some editions' clients never ask the account platform. They hand a visitor's commander over to a partner's account
// through the game server.
TEST(WorldTest, PartnerTakesOverTheVisitorOfADevice) {
  const ServerProcess server;
  Client client(server);
  Value asVisitor = Client::identity("phone", "phone"), asPartner = Client::identity("partner-1", "token");
  for (Value* identity : {&asVisitor, &asPartner}) (*identity)["channel"] = "google";
  asVisitor["is_visitor"] = 1;
  asVisitor["mac"] = "phone";
  const Value visiting = client.enter(asVisitor)["main"]["baseinfo"];
  ASSERT_TRUE(visiting.exists());

  Value wish = asPartner;
  wish["mac"] = "phone";
  wish["sign"] = Signing::deviceSignature("phone", Signing::keyFor("release"));
  EXPECT_EQ(client.ask("system.bindAccount", wish)["error_msg"], "Only a visitor's account can be bound.");
  wish["is_visitor"] = 1;
  EXPECT_FALSE(client.ask("system.bindAccount", wish)["error_code"].exists());
  EXPECT_EQ(client.enter(asVisitor)["main"]["baseinfo"], visiting) << "the answer may have been lost";
  EXPECT_FALSE(client.ask("system.bindAccount", wish)["error_code"].exists());
  EXPECT_EQ(client.enter(asPartner)["main"]["baseinfo"], visiting);
  EXPECT_NE(client.enter(asVisitor)["main"]["baseinfo"]["kid"], visiting["kid"]);
}

TEST(WorldTest, RefusesWhatIsForgedOrCannotBePaid) {
  const ServerProcess server;
  Client client(server), stranger(server);
  const Value atFirst = client.enter("register", account("dora"))["main"];
  stranger.enter("register", account("egon"));

  Value wrongPassword = account("dora"), noName = account("d'or"), taken = account("dora");
  wrongPassword["password"] = "Secret";
  EXPECT_EQ(client.askPlatform("login", wrongPassword)["data"], "Wrong name or password.");
  EXPECT_EQ(client.askPlatform("register", noName)["data"], "Choose a name of 4 to 15 letters and digits.");
  EXPECT_EQ(client.askPlatform("register", taken)["data"], "This name is taken. Choose another one.");

  const std::string uid = atFirst["baseinfo"]["uid"].text();
  Value unsignedLogin = Client::identity(uid, "token");
  unsignedLogin["sign"] = "";
  for (const Value& forged : {Client::identity(uid, "token"), Client::identity(uid, ""), unsignedLogin})
    EXPECT_EQ(Client(server).enter(forged)["error_msg"], "Please log in again.") << forged;

  Client thief(server);
  EXPECT_EQ(thief.ask("supply.supply")["error_code"], 907);
  thief.cid = client.cid;
  thief.sign = stranger.sign;
  EXPECT_EQ(thief.ask("supply.supply")["error_code"], 907);

  EXPECT_EQ(client.ask("supply.supply", fields({{"count", -1}}))["error_msg"],
            "Something went wrong. Please restart the game.");
  ASSERT_EQ(client.enter("login", account("dora"))["main"], atFirst);
  ASSERT_TRUE(client.pull("supply 0"));
  ASSERT_TRUE(client.pull("grant diamonds -100"));
  EXPECT_EQ(client.ask("supply.supply")["error_code"], 1802);
  EXPECT_EQ(client.ask("supply.show")["strong_supply"], 0);
  ASSERT_TRUE(client.pull("grant diamonds 2"));
  EXPECT_EQ(client.ask("supply.supply")["recharge"]["diamond"], 1);
  EXPECT_EQ(client.ask("supply.supply")["error_code"], 1802);
}

TEST(WorldTest, AReceiptCountsFromADeviceOnWhichAnotherHasTakenOver) {
  const ServerProcess server;
  Client former(server), present(server);
  former.enter("register", account("dora"));
  const Value token = former.ask("Payment.begin", fields({{"product_id", "diamond60"}}))["token"];
  const Value before = present.enter("login", account("dora"))["main"]["recharge"]["diamond"];
  const auto show = [&](const Value& receipt) {
    return former.ask("Payment.beginGooglePayCheck", fields({{"token", token}, {"data", receipt}}))["error_code"];
  };
  EXPECT_EQ(show({}), 907);
  for (int time = 0; time < 2; ++time)
    EXPECT_FALSE(show(fields({{"receipt", "a"}, {"product", "diamond60"}})).exists());
  EXPECT_EQ(present.ask("supply.show")["recharge"]["diamond"], before.whole() + 120);
}

TEST(WorldTest, RefusesWebPagesAndOverlongCalls) {
  const ServerProcess server;
  const auto statusOf = [&server](const std::string& path, const std::string& header, const std::string& body,
                                  const char* verb = "POST") {
    tcp::iostream stream("127.0.0.1", server.port);
    stream << verb << " " << path << " HTTP/1.1\r\n"
           << header << "Content-Length: " << body.size() << "\r\n\r\n"
           << body << std::flush;
    std::string version;
    int status = 0;
    stream >> version >> status;
    return status;
  };
  EXPECT_EQ(statusOf("/lever", "", "pass 1"), 200);
  EXPECT_EQ(statusOf("/lever", "Origin: https://elsewhere.example\r\n", "pass 1"), 403);
  EXPECT_EQ(
      statusOf("/", "Origin: https://elsewhere.example\r\nConnection: upgrade\r\nUpgrade: websocket\r\n", "", "GET"),
      403);
  const std::string call = R"({"m":"stat.click"})";
  EXPECT_EQ(statusOf("/game", "", call + std::string(100'000, ' ')), 400);
  EXPECT_FALSE(Client(server).pull("asked stat.click")) << "it is not kept either";
  EXPECT_EQ(statusOf("/game", "", call), 200);
}

TEST(WorldTest, AnotherUserOfTheMachineCanPlayButPullNoLevers) {
  if (getuid() != 0) GTEST_SKIP() << "only root can act as another user";
  constexpr uid_t kNobody = 65534;
  const ServerProcess server({}, ServerProcess::InRealTime);
  Client client(server);
  EXPECT_TRUE(client.pull("clock"));
  ASSERT_EQ(seteuid(kNobody), 0);
  const bool plays = client.enter("register", account("gerda"))["main"].exists(), pulls = client.pull("clock");
  ASSERT_EQ(seteuid(0), 0);
  EXPECT_TRUE(plays);
  EXPECT_FALSE(pulls);
}

TEST(WorldTest, WhatALostReplyToldComesWithTheNextOne) {
  const ServerProcess server;
  Client client(server);
  const Value atFirst = client.enter("register", account("emil"))["main"]["resource"];
  ASSERT_TRUE(client.pull("drop supply.supply"));
  EXPECT_FALSE(client.ask("supply.supply").exists());
  EXPECT_GT(client.ask("RedPoint.get")["resource"]["silver"].whole(), atFirst["silver"].whole());
  EXPECT_FALSE(client.ask("RedPoint.get")["resource"].exists());
}

#ifndef __SANITIZE_ADDRESS__  // the address sanitizer needs file handles of its own
TEST(WorldTest, OutlivesMoreConnectionsThanTheMachineAllows) {
  rlimit usual;
  getrlimit(RLIMIT_NOFILE, &usual);
  const rlimit few = {30, usual.rlim_max};
  setrlimit(RLIMIT_NOFILE, &few);
  const ServerProcess server;  // the server's process inherits the low limit
  setrlimit(RLIMIT_NOFILE, &usual);

  boost::asio::io_context context;
  std::vector<tcp::socket> crowd;
  for (int count = 0; count < 60; ++count)
    crowd.emplace_back(context).connect({boost::asio::ip::address_v4::loopback(), uint16_t(std::stoi(server.port))});
  usleep(100'000);
  crowd.clear();
  EXPECT_TRUE(Client(server).enter("register", account("frieda"))["main"].exists());
}
#endif

// Every later login must tell new goods just as the award told them.
TEST(WorldTest, GoodsStayAsTheyWereReceived) {
  const ServerProcess server;
  Client client(server);
  const Value atFirst = client.enter("register", account("hanna"))["main"];
  for (const char* lever : {"award 11 26 2", "award 12 9 1", "award 17 3 2", "award 22 38 1"})
    ASSERT_TRUE(client.pull(lever));
  const Value reply = client.ask("supply.supply");
  EXPECT_EQ(reply["handbook"], Value::list({26}));

  Value tanks = atFirst["tank"], guns, alloys, souls;
  for (const Value& award : reply["award"].items()) {
    if (award["tank"].exists()) tanks.add(award["tank"]);
    if (award["equip"].exists()) guns.add(award["equip"]);
    if (award["alloy"].exists()) alloys.add(award["alloy"]);
    if (award["soul"].exists()) souls.add(award["soul"]);
  }
  EXPECT_EQ(tanks.size(), atFirst["tank"].size() + 2);
  EXPECT_EQ(alloys.size(), 2);
  const Value main = client.enter("login", account("hanna"))["main"];
  EXPECT_EQ(main["tank"], tanks);
  EXPECT_EQ(main["equip"]["gun"], guns);
  EXPECT_EQ(main["alloy"], alloys);
  EXPECT_EQ(main["soul"], souls);
  EXPECT_EQ(main["handbook"], Value::list({26})) << "white tanks have no picture";
}

TEST(WorldTest, TimeBringsBackEnergyAndSupplies) {
  const ServerProcess server;
  Client client(server);
  ASSERT_TRUE(client.pull("clock 1000000"));
  client.enter("register", account("fritz"));
  const auto energyAfter = [&client](const std::string& seconds, const std::string& gain) {
    EXPECT_TRUE(client.pull("pass " + seconds) && client.pull("grant energy " + gain));
    const Value resource = client.ask("supply.show")["resource"];
    return std::pair(resource["energy"].whole(), resource["energy_uptime"].whole() - 1000000);
  };
  EXPECT_EQ(energyAfter("500", "5"), std::pair(157L, 480L));
  EXPECT_EQ(energyAfter("220", "-7"), std::pair(151L, 720L));
  EXPECT_EQ(energyAfter("86400", "60"), std::pair(250L, 87120L));
  EXPECT_EQ(energyAfter("86400", "1"), std::pair(251L, 173520L));

  ASSERT_TRUE(client.pull("supply 0"));
  ASSERT_TRUE(client.pull("pass 3599"));
  EXPECT_EQ(client.ask("supply.show")["supply_num"], 1);
  ASSERT_TRUE(client.pull("pass 86400"));
  EXPECT_EQ(client.ask("supply.show")["supply_num"], 10);
}

TEST(WorldTest, ExperienceRaisesSeveralLevels) {
  const ServerProcess server;
  Client client(server);
  client.enter("register", account("greta"));
  ASSERT_TRUE(client.pull("experience 600"));
  const Value reply = client.ask("RedPoint.get");
  EXPECT_EQ(reply["baseinfo"]["level"], 3);
  EXPECT_EQ(reply["baseinfo"]["exp"], 600 - 130 - 455);
  EXPECT_EQ(reply["resource"]["silver"], 10000 + 2 * 5000);
  const Value& gain = reply["user_exp"];
  EXPECT_EQ(gain["add_exp"], 600);
  EXPECT_EQ(gain["upgrade_level"], 2);
  EXPECT_EQ(gain["upgrade_level_list"].size(), 2);
  EXPECT_EQ(gain["open_formation"], Value::list({"p_3"}));
  EXPECT_FALSE(client.ask("RedPoint.get")["user_exp"].exists());

  ASSERT_TRUE(client.pull("experience 1000"));
  const auto risen = [&] { return client.enter("login", account("greta"))["user_exp"]["upgrade_level"].whole(); };
  EXPECT_EQ(risen(), 1) << "he has risen while away";
  EXPECT_EQ(risen(), 1) << "the first login's answer may have been lost";
  client.ask("RedPoint.get");
  EXPECT_EQ(risen(), 0);
}
}  // namespace
