/*
 * Checks the stand-alone server that the tests play against: its clock follows the client's and
 * can be moved ahead by a lever, and it can push texts over a socket line. Requests, pushes and
 * the line's callbacks all arrive through the game's mailroom, so each step is followed by a
 * delivery.
 */
#include "core/LocalServer.h"

#include <gtest/gtest.h>

#include "TestGame.h"
#include "base/Clock.h"
#include "core/Http.h"
#include "engine/net/SocketLine.h"

namespace {
TEST(LocalServerTest, ItsWorldHasTheTimeOfThePlay) {
  TestGame game;
  HandClock clock;
  const auto serverTime = [&game] {
    int64_t time = 0;
    Http::send("system.getAnnounce", {}, [&time](const Value& reply) { time = reply["server_time"].whole(); });
    game.mailroom.deliver();
    return time;
  };
  const auto start = int64_t(wallTime());
  // 150 frames of 1/60 second make 2.5 seconds, which the server tells as 2 whole ones. The lever
  // then adds 3600, hence 3602.
  for (int frame = 0; frame < 150; ++frame) {
    clock.step(1 / 60.0);
    game.mailroom.deliver();
  }
  EXPECT_EQ(serverTime(), start + 2);
  EXPECT_TRUE(game.server.pull("pass 3600"));
  EXPECT_EQ(serverTime(), start + 3602);
}

TEST(LocalServerTest, SpeaksOnPushLines) {
  TestGame game;
  Switchboard switchboard(game.mailroom);
  std::vector<std::string> heard;
  SocketLine line(switchboard, "127.0.0.1", game.process.port,
                  {.opened = [&] { heard.push_back("opened"); },
                   .received = [&](auto& text) { heard.push_back(text); },
                   .closed = [&](auto&) { heard.push_back("closed"); }});
  // Lets the line open first, as a push needs somebody connected.
  game.mailroom.deliver();
  EXPECT_TRUE(game.server.pull("push {\"m\":\"hello\"}"));
  EXPECT_TRUE(game.server.pull("push again"));
  game.mailroom.deliver();
  EXPECT_TRUE(game.server.pull("hangup"));
  game.mailroom.deliver();
  EXPECT_EQ(heard, (std::vector<std::string>{"opened", "{\"m\":\"hello\"}", "again", "closed"}));
  // After the hangup no line is left, and the lever reports that by returning false.
  EXPECT_FALSE(game.server.pull("push anybody there"));
}
}  // namespace
