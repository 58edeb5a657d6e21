/*
 * Sends requests through Http to a local server process and checks what callers, models and
 * listeners hear, and in which order. Events and callbacks write into one shared list, `heard`,
 * while messages shown to the player gather in game.hints. A test first pulls a lever to set the
 * server's answer, then sends, then lets the mailroom deliver, as nothing is heard before that.
 * Later tests cover the change from one login to the next, what the log may contain and how the
 * address is built.
 */
#include "core/Http.h"

#include <gtest/gtest.h>

#include "TestGame.h"
#include "core/BaseModel.h"
#include "core/EventUtil.h"
#include "core/ReplySteps.h"
#include "core/TextUtil.h"
#include "tests/engine/Uncaught.h"

namespace {
using Heard = std::vector<std::string>;
using namespace EventUtil;

Heard heard;  // everything that happened, in its order

Heard takeHeard() { return std::exchange(heard, {}); }

class HttpTest : public testing::Test {
 protected:
  TestGame game;
  Life screen;

  HttpTest() {
    // The list is global and outlives each fixture, so leftovers of an earlier test would spoil
    // the first comparison.
    heard.clear();
    for (const char* event :
         {SERVICE_LOADING_SHOW, SERVICE_LOADING_HIDE, SCENE_TRANSITION_HIDE, ERROR_MESSAGE, LOGIN_LAPSED})
      add(event, screen, [event](const Value& usedata) {
        // An event with data is noted as "name: data", one without as its bare name.
        heard.push_back(usedata.exists() ? event + (": " + usedata.text()) : event);
      });
    startLogin("cid 1", "sign 1");
  }

  // Binds the three callbacks to `screen`: once that Life has ended, none of them is called.
  // "onError" stands alone if there is no readable reply to pass on.
  Answer answer() {
    return {screen, [](const Value&) { heard.push_back("onSuccess"); },
            [](const Value& reply) { heard.push_back(reply.exists() ? "onError " + reply.json() : "onError"); },
            [] { heard.push_back("ioError"); }};
  }
  static void ask(const std::string& method, Answer answer, Http::Options options = {}) {
    // Ends the ban on acts whose answer was lost, which lasts until the player's state has been fetched anew.
    Http::trustActs();
    Http::send(method, {}, {}, std::move(answer), options);
  }
};

TEST_F(HttpTest, EveryAnswerEndsInItsMessageAndCallback) {
  // A handler for a code speaks instead of the server's message. The table sends the code as the
  // text "1802", which must find the handler registered for the number.
  Http::onErrorCode(1802, [](const Value&) { hint("(diamond shortage)"); });
  const std::string garbled = "The server's answer was garbled. Try again.";
  const std::string noConnection = "No connection. Check your network. Code ";
  struct Case {
    std::string lever, hint, callback;
    // Only the last case shortens this: an answer delayed by 0.5 seconds against a limit of 0.1
    // counts as a lost connection.
    double timeLimit = 20;
  };
  const std::vector<Case> cases = {
      {"answer any.method 200 {}", "", "onSuccess"},
      {"answer any.method 200 {\"text\":\"" + std::string(10'000'000, 'x') + "\"}", "", "onSuccess"},
      // Refusals: a reply is one if it has the field `error_code`, whatever its value.
      {R"(answer any.method 200 {"error_code":2302,"error_msg":"Taken."})", "Taken.",
       R"(onError {"error_code":2302,"error_msg":"Taken."})"},
      {R"(answer any.method 200 {"error_code":0,"error_msg":"No."})", "No.",
       R"(onError {"error_code":0,"error_msg":"No."})"},
      {R"(answer any.method 200 {"error_code":5})", "", R"(onError {"error_code":5})"},
      {R"(answer any.method 200 {"error_code":"1802"})", "(diamond shortage)", R"(onError {"error_code":"1802"})"},
      {R"(answer any.method 200 {"error_code":1827})", "", R"(onError {"error_code":1827})"},
      // Replies that the client can't read.
      {"answer any.method 200", garbled, "onError"},
      {"answer any.method 200 <html>Welcome to our Wi-Fi</html>", garbled, "onError"},
      {R"(answer any.method 200 {"resource":{"silver":12)", garbled, "onError"},
      {R"(answer any.method 200 [{"resource":{}}])", garbled, "onError"},
      {"answer any.method 200 null", garbled, "onError"},
      {"answer any.method 200 " + std::string(100'000, '['), garbled, "onError"},
      {"answer any.method 200 {\"name\":\"\xff\"}", garbled, "onError"},
      // Errors of the server, and answers that never arrive.
      {"answer any.method 500 {}", "Server in trouble (500). Try again shortly.", "onError"},
      {"answer any.method 404 {}", noConnection + "404", "ioError"},
      {"answer any.method 200 " + std::string(17 << 20, ' '), noConnection + "0", "ioError"},
      {"drop any.method", noConnection + "0", "ioError"},
      {"delay any.method 0.5", noConnection + "0", "ioError", 0.1},
  };
  for (const Case& c : cases) {
    // One lever is ten million characters long, so the trace shows only its beginning.
    SCOPED_TRACE(c.lever.substr(0, 100));
    ASSERT_TRUE(game.server.pull(c.lever));
    ask("any.method", answer(), {.timeLimit = c.timeLimit});
    game.mailroom.deliver();
    // Whatever the outcome, the spinner and the scene transition are cleared before the callback
    // runs, so a callback may open something new without having it hidden again.
    EXPECT_EQ(takeHeard(), (Heard{SERVICE_LOADING_SHOW, SERVICE_LOADING_HIDE, SCENE_TRANSITION_HIDE, c.callback}));
    // An empty hint in the table means that no message may appear at all, as for a refusal that
    // brings a code but no text.
    EXPECT_EQ(std::exchange(game.hints, {}), c.hint.empty() ? Heard{} : Heard{c.hint});
  }
}

TEST_F(HttpTest, AReplyThatLacksTheFightIsGarbledForWhoeverWantsToWatchIt) {
  for (const char* reply : {"{}", R"({"combat":false})"}) {
    ASSERT_TRUE(game.server.pull(std::string("answer any.method 200 ") + reply));
    // A field named as essential must exist in the reply. `false` counts as absent, like a field
    // that isn't there, so both replies end in onError although they are valid records.
    ask("any.method", answer(), {.essentials = {"combat"}});
    game.mailroom.deliver();
    EXPECT_EQ(takeHeard().back(), "onError") << reply;
  }
}

TEST_F(HttpTest, CallersHearWithoutSceneAndWithoutServer) {
  // Without a scene there is nobody to show a hint, so the server's message goes out as the
  // ERROR_MESSAGE event instead.
  dru.hint = nullptr;
  ASSERT_TRUE(game.server.pull("answer any.method 200 {\"error_code\":1802,\"error_msg\":\"Too few.\"}"));
  ask("any.method", answer(), {.showLoading = false});
  game.mailroom.deliver();
  EXPECT_EQ(takeHeard(), (Heard{SCENE_TRANSITION_HIDE, "ERROR_MESSAGE: Too few.",
                                R"(onError {"error_code":1802,"error_msg":"Too few."})"}));
  // With the server gone the request still has to end: the caller hears ioError, though no message
  // can be shown.
  game.process.end();
  ask("any.method", answer(), {.showLoading = false});
  game.mailroom.deliver();
  EXPECT_EQ(takeHeard(), (Heard{SCENE_TRANSITION_HIDE, "ioError"}));
}

TEST_F(HttpTest, SpinnerStaysUntilTheLastRequestHasEnded) {
  ask("one.method", {});
  // Sent without a spinner, so its end must neither hide the one of the other requests nor be
  // counted among them.
  ask("poll.method", {}, {.showLoading = false});
  ask("two.method", {});
  game.mailroom.deliver();
  // Two requests show the spinner and only the end of the second hides it. The three transition
  // events belong to the three requests, the poll included.
  EXPECT_EQ(takeHeard(), (Heard{SERVICE_LOADING_SHOW, SERVICE_LOADING_SHOW, SCENE_TRANSITION_HIDE,
                                SCENE_TRANSITION_HIDE, SERVICE_LOADING_HIDE, SCENE_TRANSITION_HIDE}));
}

TEST_F(HttpTest, ModelsTakeTheirPartBeforeTheCallerAndWithoutHim) {
  const auto step = [](const std::string& name) {
    return [name](const Value& reply, const std::string& method) {
      if (method == "soul.load") heard.push_back(name + reply["soul"].json());
    };
  };
  // Registered in the order soul, level-up, player but heard as level-up, player, soul: the
  // ReplyStep decides the order, not the time of registration.
  onReply(ReplyStep::Soul, step("soul"));
  onReply(ReplyStep::LevelUp, step("level-up"));
  onReply(ReplyStep::PlayerRecord, step("player"));
  for (const bool isScreenOpen : {true, false}) {
    ASSERT_TRUE(game.server.pull(R"(answer soul.load 200 {"soul":[7],"award":false})"));  // false: no awards
    // Tells whether the reply's `award` is seen as existing. The server sends false, so "model" is
    // expected.
    const auto take = [](const Value& reply) { heard.push_back(reply["award"].exists() ? "award" : "model"); };
    Http::send("soul.load", {}, take, answer(), {.showLoading = false});
    // Ending the screen between sending and delivery silences its listeners and the caller, while
    // the reply steps and the model still take their part. Otherwise closing a screen early would
    // leave the models outdated.
    if (!isScreenOpen) screen.end();
    game.mailroom.deliver();
    EXPECT_EQ(takeHeard(),
              isScreenOpen ? (Heard{SCENE_TRANSITION_HIDE, "level-up[7]", "player[7]", "soul[7]", "model", "onSuccess"})
                           : (Heard{"level-up[7]", "player[7]", "soul[7]", "model"}));
  }
}

// If a feature fails to take its part of a reply, the caller still hears the reply. An act isn't sent again, so after
// an act the client raises a doubt, upon which it asks for the player's whole state anew. After a question it doesn't:
// a fault that lasts would raise one doubt after the other.
TEST_F(HttpTest, CallersHearThoughAFeatureThrowsAndAnActRaisesADoubt) {
  const Uncaught errors;
  const auto fail = [](auto&&...) { throw std::logic_error("a fault in a feature"); };
  const auto report = [](const Value&) { heard.push_back("model"); };
  add(Http::DOUBT, screen, [](const Value& why) { heard.push_back("doubt " + why.text()); });
  // Throws for one method only, so that the replies to the other requests pass this step
  // undisturbed.
  onReply(ReplyStep::Soul, [=](const Value&, const std::string& method) { method == "soul.wear" ? fail() : void(); });
  Http::onErrorCode(1802, fail);
  const std::string outdated = "doubt " + std::to_string(Http::Outdated);
  const Http::Options options{.showLoading = false, .isSilent = true};

  for (const char* method : {"tank.upgrade", "soul.wear", "tank.list"})
    ASSERT_TRUE(game.server.pull(std::string("answer ") + method + " 200 {}"));
  Http::send("tank.upgrade", {}, fail, answer(), options);
  game.mailroom.deliver();
  // The doubt is raised before the caller hears of the success.
  EXPECT_EQ(takeHeard(), (Heard{outdated, "onSuccess"}));
  Http::send("soul.wear", {}, report, answer(), options);
  game.mailroom.deliver();
  // The step throws before the model's turn, yet "model" is heard: a fault in one part doesn't
  // keep the reply from the next.
  EXPECT_EQ(takeHeard(), (Heard{"model", outdated, "onSuccess"}));
  Http::ask("tank.list", {}, fail, answer(), options);
  game.mailroom.deliver();
  EXPECT_EQ(takeHeard(), Heard{"onSuccess"});
  // Here the handler of the error code throws, and the caller must still get its onError.
  ASSERT_TRUE(game.server.pull(R"(answer tank.list 200 {"error_code":1802})"));
  Http::ask("tank.list", {}, {}, answer(), options);
  game.mailroom.deliver();
  EXPECT_EQ(takeHeard(), Heard{R"(onError {"error_code":1802})"});
  // One fault each from the model of tank.upgrade, the step of soul.wear, the model of tank.list
  // and the handler of 1802. All are reported, none is swallowed.
  EXPECT_EQ(errors.heard.size(), 4u);
}

// --- Logins

struct Garage : BaseModel {
  int tanks = 0;
};

TEST_F(HttpTest, NothingOfTheFormerLoginReachesTheNext) {
  model<Garage>().tanks = 5;
  // Counts the tanks while the login's reply is being handled. "0 tanks" shows that the models
  // have been emptied before this step runs, so it can fill them without losing its work.
  onReply(ReplyStep::PlayerRecord, [](const Value&, const std::string& method) {
    if (method == "System.login") heard.push_back(std::to_string(model<Garage>().tanks) + " tanks");
  });
  ASSERT_TRUE(game.server.pull(R"(answer System.login 200 {"cid":"cid 2","sign":"sign 2"})"));
  ask("System.login", answer(), {.showLoading = false});
  // Sent under the former login but answered after the new one has begun. Neither its model part
  // nor its callback may run, or the 5 tanks would turn up in the new player's garage.
  Http::send(
      "garage.get", {}, [](const Value&) { model<Garage>().tanks = 5; }, answer());
  game.mailroom.deliver();
  // The late request still hides its spinner and the transition; only its content is dropped.
  EXPECT_EQ(takeHeard(), (Heard{SERVICE_LOADING_SHOW, SCENE_TRANSITION_HIDE, "0 tanks", "onSuccess",
                                SERVICE_LOADING_HIDE, SCENE_TRANSITION_HIDE}));
  EXPECT_EQ(model<Garage>().tanks, 0);

  // A parameter with an empty Value is left out: `title` doesn't appear in what the server was
  // asked.
  const Value parameters = Value::record({{"id", 7}, {"title", Value()}});
  Http::send("garage.get", parameters, {}, {});
  game.mailroom.deliver();
  EXPECT_TRUE(game.server.pull(R"(asked garage.get {"m":"garage.get","cid":"cid 2","sign":"sign 2","p":{"id":7}})"));
  // Carries no parameters, so the next check still finds the id 7 of the request before it.
  Http::ask("garage.get", {}, {}, {}, {.method = Http::GET});
  game.mailroom.deliver();
  EXPECT_TRUE(game.server.pull(R"(asked garage.get "id":7)")) << "a GET has told the server nothing";
  // Fields of the envelope override the usual ones of the same name, here `sign`, and new ones
  // such as `from` are added.
  Http::ask("mine.get", {}, {}, {}, {.envelope = Value::record({{"sign", "own"}, {"from", "module"}})});
  game.mailroom.deliver();
  EXPECT_TRUE(game.server.pull(R"(asked mine.get {"m":"mine.get","cid":"cid 2","sign":"own","from":"module"})"));
}

TEST_F(HttpTest, LapsedLoginIsToldOnce) {
  for (const char* poll : {"poll.one", "poll.two"}) {
    ASSERT_TRUE(game.server.pull(std::string("answer ") + poll + R"( 200 {"error_code":907,"error_msg":"Too long."})"));
    ask(poll, answer(), {.showLoading = false});
  }
  ASSERT_TRUE(game.server.pull(R"(answer System.login 200 {"cid":"cid 2"})"));
  // Sent before the lapse is known and answered after it. It must survive the end of the old
  // login, as it is what starts the next one.
  ask("System.login", answer(), {.showLoading = false});
  const Life::Watch session = login().life.watch();
  // Added after the constructor's listener and so heard after it. It checks that the old login's
  // life has ended by the time the event goes out, so whatever hangs on that life has already
  // stopped.
  add(LOGIN_LAPSED, screen, [session](auto&) {
    if (session.ended() && !isLoggedIn()) heard.push_back("polls have stopped");
  });
  game.mailroom.deliver();
  // The first poll reports the lapse and gets its onError. The second leaves only its transition
  // event, since the login it belonged to is over; then the new login succeeds.
  EXPECT_EQ(takeHeard(), (Heard{SCENE_TRANSITION_HIDE, "loginLapsed: Too long.", "polls have stopped",
                                R"(onError {"error_code":907,"error_msg":"Too long."})", SCENE_TRANSITION_HIDE,
                                SCENE_TRANSITION_HIDE, "onSuccess"}));
  EXPECT_EQ(game.hints, Heard{"Too long."});
  EXPECT_TRUE(isLoggedIn());
}

TEST_F(HttpTest, LogKeepsSecrets) {
  dru.DEBUG = true;
  testing::internal::CaptureStderr();
  const Value account = Value::record({{"uid", "SECRET"}, {"sessionid", "SECRET"}, {"mac", "SECRET"}, {"os", "13"}});
  // The second reply breaks off in the middle of a value and can't be parsed, so hiding secrets
  // must not depend on a readable record.
  for (const char* reply : {R"({"cid":"SECRET","sign":"SECRET","main":[{"session_token":"SECRET","level":60}]})",
                            R"({"cid":"SECRET","sign":"SEC)"}) {
    game.server.pull(std::string("answer System.login 200 ") + reply);
    Http::send("System.login", account, {}, {});
    game.mailroom.deliver();
  }
  // Puts the words into the login itself, so that they travel in the envelope of the next request
  // too.
  startLogin("SECRET", "SECRET");
  ask("any.method", {});
  const std::string log = testing::internal::GetCapturedStderr();
  // Looks for "SEC" rather than the whole word because the broken reply ends after these three
  // letters.
  EXPECT_EQ(log.find("SEC"), log.npos) << log;
  // Other fields must stay legible; this also proves that something was logged, without which the
  // check above would mean nothing.
  EXPECT_NE(log.find("\"os\":\"13\""), log.npos) << log;
  EXPECT_NE(log.find("\"level\":60"), log.npos) << log;
}

// --- The address

TEST_F(HttpTest, AddressNamesBranchAndVersion) {
  struct Case {
    const char *product, *language, *branch, *address;
    bool isStored;
  };
  // `ver` is the product for develop, the branch if one is set, and otherwise the stored package
  // code, or 0 if none is stored. `client_ver` falls back to 1.0. Only the develop case adds
  // `config`.
  for (const Case& c : {
           Case{"develop", "en", "", "http://game/api?&ver=develop&client_ver=1.0&config=en", false},
           Case{"local", "cn", "1.0.3", "http://game/api?&ver=1.0.3&client_ver=2.3", true},
           Case{"release", "en", "", "http://game/api?&ver=12&client_ver=2.3", true},
           Case{"release", "en", "", "http://game/api?&ver=0&client_ver=1.0", false},
       }) {
    dru.product = c.product;
    dru.language = c.language;
    dru.SERVER_VERSION = c.branch;
    // The last case expects the fallbacks and would otherwise find the values stored by the one
    // before.
    game.storage.clear();
    if (c.isStored) game.storage.write("version", "2.3");
    if (c.isStored) game.storage.write("package_code", 12);
    dru.SERVER_DOMAIN = "game";
    dru.SERVER_PORT = "80";
    dru.SERVER_PATH = "api?";
    EXPECT_EQ(Http::url(), std::string(c.address).insert(11, ":80"));
  }
}
}  // namespace
