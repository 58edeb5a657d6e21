/*
 * Talks through `SocketLine` to a WebSocket server on this machine and checks which events the
 * game hears, and in which frame. `noted` turns the events into short texts in `heard`;
 * `nextFrame` delivers the mailroom and returns what was added, leaving the list empty for the
 * next frame. The server's `chat` repeats texts, and a few commands make it end the connection or
 * send too much.
 */
#include "engine/net/SocketLine.h"

#include <gtest/gtest.h>

#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <optional>
#include <vector>

#include "LocalServer.h"

namespace {
namespace beast = boost::beast;
using Talk = beast::websocket::stream<LocalServer::Socket&>;
using Heard = std::vector<std::string>;

// A chat server that repeats what it hears, except for a few commands: "history" makes it send five texts, "drop" ends
// the connection.
void chat(LocalServer::Socket& socket) {
  Talk talk(socket);
  talk.accept();
  const auto say = [&](const std::string& text) { talk.write(boost::asio::buffer(text)); };
  while (true) {
    beast::flat_buffer buffer;
    // Throws once the connection has ended, also after the "bye" below; `LocalServer` catches that
    // and the thread finishes.
    talk.read(buffer);
    const std::string text = beast::buffers_to_string(buffer.data());
    if (text == "history")
      for (int i = 1; i <= 5; ++i) say(std::to_string(i));
    else if (text == "bye")
      talk.close(beast::websocket::close_code::normal);
    else if (text == "drop")
      return;
    else if (text == "giant")
      say(std::string(2'000'000, 'x'));
    else if (text == "flood")
      for (int i = 0; i < 20; ++i) say(std::string(900'000, 'x'));
    else
      say(text);
  }
}

class SocketLineTest : public testing::Test {
 protected:
  Mailroom mailroom;
  Switchboard switchboard{mailroom};
  LocalServer server{chat};
  Heard heard;

  void SetUp() override { mailroom.keepStep(); }
  Heard nextFrame() {
    mailroom.deliver();
    return std::exchange(heard, {});
  }
  // The name is captured by value because the events outlive this call; it tells the lines apart
  // when a test has several.
  SocketLine::Events noted(const std::string& name = "") {
    return {.opened = [=, this] { heard.push_back(name + "opened"); },
            .received = [=, this](auto& text) { heard.push_back(name + text); },
            .closed = [=, this](auto&) { heard.push_back(name + "closed"); },
            .failed = [=, this](auto&) { heard.push_back(name + "failed"); }};
  }
};

TEST_F(SocketLineTest, CarriesTextsBothWays) {
  // A proper goodbye, a cut connection and a text of 2,000,000 characters must all end in one
  // "closed", with no part of the big text heard.
  for (const std::string end : {"bye", "drop", "giant"}) {
    SCOPED_TRACE(end);
    SocketLine line(switchboard, "127.0.0.1", server.port(), noted());
    // Must be lost rather than kept for later: the first echo after the opening is that of the
    // next text.
    line.send("too early");
    EXPECT_EQ(nextFrame(), Heard{"opened"});
    line.send("你好");
    line.send("history");
    EXPECT_EQ(nextFrame(), (Heard{"你好", "1", "2", "3", "4", "5"}));
    line.send(end);
    EXPECT_EQ(nextFrame(), Heard{"closed"});
    line.send("too late");
    EXPECT_EQ(nextFrame(), Heard{});
  }
}

TEST_F(SocketLineTest, DropsWhatComesFasterThanTheGameListens) {
  SocketLine line(switchboard, "127.0.0.1", server.port(), noted());
  nextFrame();
  line.send("flood");
  // Of 20 texts with 900,000 characters each, four are kept, 3,600,000 characters in all. The rest
  // is dropped, but the line stays open, as the next text shows.
  EXPECT_EQ(nextFrame().size(), 4);
  line.send("still there?");
  EXPECT_EQ(nextFrame(), Heard{"still there?"});
}

TEST_F(SocketLineTest, FailsWithoutAServer) {
  // Accepts the connection but returns before the WebSocket handshake, so the line has to fail
  // without ever being open.
  LocalServer deaf([](auto&) {});
  const SocketLine refused(switchboard, "127.0.0.1", "1", noted());
  const SocketLine dropped(switchboard, "127.0.0.1", deaf.port(), noted());
  const SocketLine senseless(switchboard, "127.0.0.1", "", noted());
  EXPECT_EQ(nextFrame(), (Heard{"failed", "failed", "failed"}));
}

TEST_F(SocketLineTest, IsSilentOnceClosed) {
  SocketLine givenUp(switchboard, "127.0.0.1", server.port(), noted("given up "));
  // Closed before the first delivery, so its opening must not be heard in any frame below.
  givenUp.close();

  std::unique_ptr<SocketLine> line;
  SocketLine::Events events = noted("old ");
  // Replaces the line from inside its own event, which destroys the old line while its handler
  // runs. The other four texts of the same delivery must then stay unheard.
  events.received = [&](auto& text) {
    heard.push_back("old " + text);
    line = std::make_unique<SocketLine>(switchboard, "127.0.0.1", server.port(), noted("new "));
  };
  line = std::make_unique<SocketLine>(switchboard, "127.0.0.1", server.port(), events);
  EXPECT_EQ(nextFrame(), Heard{"old opened"});
  line->send("history");  // five texts, all in the next delivery
  EXPECT_EQ(nextFrame(), Heard{"old 1"});
  // The new line was made during the last delivery, so its opening is heard one frame later.
  EXPECT_EQ(nextFrame(), Heard{"new opened"});
  line->send("hello");
  EXPECT_EQ(nextFrame(), Heard{"new hello"});
}
}  // namespace
