/*
 * Connects a WebSocket to the local server process and checks which events it sends, and when. The
 * fixture's listeners write each event into `heard`; after() lets time pass, delivers the mail,
 * and hands over what was heard since the last call. Orders such as "hangup" and "push" make the
 * server act from its side.
 */
#include "core/WebSocket.h"

#include <gtest/gtest.h>

#include "TestGame.h"
#include "core/EventUtil.h"
#include "engine/net/SocketLine.h"
#include "tests/engine/TestStage.h"

namespace {
using Heard = std::vector<std::string>;

class WebSocketTest : public testing::Test {
 protected:
  TestStage test;
  TestGame game;
  Switchboard switchboard{game.mailroom};
  WebSocket socket{switchboard};
  Life life;
  Heard heard;

  WebSocketTest() {
    // Only the end of the event's name is kept, so WEBSOCKET_EVENT_OPEN is heard as OPEN.
    for (const char* event : {WebSocket::EVENT_OPEN, WebSocket::EVENT_CLOSE, WebSocket::EVENT_ERROR})
      EventUtil::add(event, life, [this, event](const Value&) { heard.push_back(event + strlen("WEBSOCKET_EVENT_")); });
    EventUtil::add(WebSocket::EVENT_MESSAGE, life, [this](const Value& text) { heard.push_back(text.text()); });
  }
  Heard after(double seconds) {
    test.seconds(seconds);
    game.mailroom.deliver();
    return std::exchange(heard, {});
  }
  void connect() { socket.connect("127.0.0.1", game.process.port); }
};

TEST_F(WebSocketTest, ComesBackUntilItIsClosed) {
  // Sending without a connection must leave no event behind; the next check hears OPEN alone.
  socket.send(Value::record());
  connect();
  EXPECT_EQ(after(0), Heard{"OPEN"});
  game.server.pull("push {\"m\":\"hello\"}");
  EXPECT_EQ(after(0), Heard{"{\"m\":\"hello\"}"});

  game.server.pull("hangup");
  EXPECT_EQ(after(0), Heard{"CLOSE"});
  // The retry comes about ten seconds after the loss: nothing at 9.9, a connection by 10.1.
  EXPECT_EQ(after(9.9), Heard{});
  EXPECT_EQ(after(0.2), Heard{"OPEN"});
  game.server.pull("hangup");
  EXPECT_EQ(after(0), Heard{"CLOSE"});
  socket.close();
  EXPECT_EQ(after(30), Heard{}) << "a requested close ends the retries";

  connect();
  EXPECT_EQ(after(0), Heard{"OPEN"});
  socket.close();
  // Closing a live connection is told once, whereas the close above, between two retries, was
  // silent.
  EXPECT_EQ(after(30), Heard{"CLOSE"});
}

TEST_F(WebSocketTest, OnlyTheNewestConnectionCounts) {
  socket.connect("127.0.0.1", "1");
  EXPECT_EQ(after(0), Heard{"ERROR"});
  EXPECT_EQ(after(10), Heard{"ERROR"});
  connect();
  EXPECT_EQ(after(30), Heard{"OPEN"}) << "the retries of the old one have ended";
  connect();
  // A new connect() first ends the connection that is still open.
  EXPECT_EQ(after(0), (Heard{"CLOSE", "OPEN"}));
  game.server.pull("push once");
  EXPECT_EQ(after(0), Heard{"once"});

  // A listener may close the socket for good when the connection breaks.
  EventUtil::add(WebSocket::EVENT_CLOSE, life, [this](const Value&) { socket.close(); });
  game.server.pull("hangup");
  EXPECT_EQ(after(30), Heard{"CLOSE"});
}
}  // namespace
