#include "core/Dnspod.h"

#include <gtest/gtest.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>
#include <thread>

#include "TestGame.h"
#include "core/Http.h"
#include "engine/net/StandInNativeSide.h"
#include "tests/engine/TestStage.h"

namespace {
using boost::asio::ip::tcp;

class DnspodTest : public testing::Test {
 protected:
  TestStage test;
  TestGame game;
  Life owner;

  std::string query() {
    std::string heard;
    Dnspod::query("game.example", owner, [&heard](auto ip) { heard += ip.value_or("none") + ";"; });
    game.mailroom.deliver();
    // Lets six seconds pass, so that a client that stays silent is given up and the callback still
    // comes.
    test.seconds(6);
    return heard;
  }
};

TEST_F(DnspodTest, AndroidRemembersWhatItsOwnClientFound) {
  StandInNativeSide android(NativeSide::Platform::Android, game.mailroom);
  dru.native = &android;
  android.let("query", StandInNativeSide::Outcome::Fails);
  EXPECT_EQ(query(), "none;");
  android.let("query", StandInNativeSide::Outcome::StaysSilent);
  EXPECT_EQ(query(), "none;") << "the game's start waits for an answer";
  android.let("query", StandInNativeSide::Outcome::Succeeds);
  EXPECT_EQ(query(), "game.example;") << "it gives the name back when it finds nothing";
  android.setAnswer("query", "10.0.0.1");
  EXPECT_EQ(query(), "10.0.0.1;");
  android.setAnswer("query", "10.0.0.2");
  EXPECT_EQ(query(), "10.0.0.1;");

  // The device remembers a server's address until the server doesn't answer there.
  dru.SERVER_DOMAIN = "game.example";
  dru.SERVER_IP = "127.0.0.1";
  dru.SERVER_PORT = "1";
  // Nothing is expected to answer at port 1. The last callback clears the port, which ends the
  // loop below, and the remembered address must be gone by then.
  Http::send("user.main", {}, {}, {owner, {}, {}, [&] { dru.SERVER_PORT.clear(); }});
  while (!dru.SERVER_PORT.empty()) game.mailroom.deliver();
  EXPECT_EQ(dru.SERVER_IP, "");
  EXPECT_EQ(query(), "10.0.0.2;");
}

TEST_F(DnspodTest, OthersAskTheService) {
  StandInNativeSide ios(NativeSide::Platform::Ios, game.mailroom);
  dru.native = &ios;
  boost::asio::io_context context;
  // Port 0 lets the system choose a free one, which is then read back for the host.
  tcp::acceptor acceptor(context, {boost::asio::ip::address_v4::loopback(), 0});
  dru.httpDns.host = "127.0.0.1:" + std::to_string(acceptor.local_endpoint().port());
  const auto askWhileItSays = [&](const std::string& answer) {
    std::string asked;
    std::thread service([&] {
      tcp::socket socket = acceptor.accept();
      boost::asio::read_until(socket, boost::asio::dynamic_buffer(asked), "\r\n\r\n");
      boost::asio::write(socket, boost::asio::buffer("HTTP/1.1 " + answer));
    });
    const std::string heard = query();
    // The thread writes `asked`, so it must have ended before the text is read.
    service.join();
    EXPECT_TRUE(asked.starts_with("GET /d?ttl=1&dn=game.example ")) << asked;
    return heard;
  };
  // An address counts if the status is 200 and exactly two fields are split by a comma; one field,
  // three fields or a 503 give "none".
  EXPECT_EQ(askWhileItSays("200 OK\r\n\r\n10.0.0.1,60"), "10.0.0.1;");
  EXPECT_EQ(askWhileItSays("200 OK\r\n\r\n10.0.0.1"), "none;");
  EXPECT_EQ(askWhileItSays("200 OK\r\n\r\n10.0.0.1,60,7"), "none;");
  EXPECT_EQ(askWhileItSays("503 Busy\r\n\r\n10.0.0.1,60"), "none;");
  acceptor.close();
  EXPECT_EQ(query(), "none;");
}
}  // namespace
