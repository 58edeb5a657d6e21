/*
 * Sends web requests to small servers inside the test program and checks what comes back, how
 * often and when. The fetch method returns its answer directly, while send leaves it with the
 * mailroom, whose deliver then runs the callback on the test's own thread. After keepStep, deliver
 * waits for answers still under way, which makes their order predictable; without it, deliver
 * returns at once. Callbacks are bound to a Life and must stay silent once that has ended.
 */
#include "engine/net/Fetcher.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <openssl/x509.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <boost/asio/ssl.hpp>
#include <csignal>
#include <semaphore>
#include <thread>

#include "LocalServer.h"
#include "base/Clock.h"

using namespace std::literals;

// Replaces the system's name service in this program: a host in .late gets no answer until the test lets it, or for a
// minute. If the client has sat out that minute, `wasAwaited` is true.
std::binary_semaphore mayAnswer(0);
// Written inside the name lookup and read by the test, which may be on different threads.
std::atomic<bool> wasAwaited = false;
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* wish, addrinfo** found) {
  if (host && std::string_view(host).ends_with(".late")) {
    wasAwaited = !mayAnswer.try_acquire_for(60s);
    return EAI_AGAIN;
  }
  // RTLD_NEXT finds the system's own function behind this one; a plain call by name would come
  // back here without end.
  static const auto usual = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  return usual(host, service, wish, found);
}

namespace {
using Answer = WebServer::Answer;

class FetcherTest : public testing::Test {
 protected:
  Mailroom mailroom;
  Fetcher fetcher{mailroom};
  Life life;
  std::vector<std::string> heard;

  auto note(const std::string& name) {
    return [this, name](const WebAnswer& answer) { heard.push_back(name + ' ' + answer.body); };
  }
};

TEST_F(FetcherTest, AnswersEachRequestOnce) {
  const std::string long10(10'000'000, 'x');
  WebServer server([&](const std::string& path, const std::string& posted) -> Answer {
    if (path == "/echo") return {"got " + posted};
    if (path == "/broken") return {"sorry", 500};
    if (path == "/long") return {long10};
    if (path == "/half") return {"half of it", 200, Answer::Half};
    if (path == "/dropped") return {"", 200, Answer::Dropped};
    if (path == "/silent") return {"", 200, Answer::Never};
    if (path == "/moved") return {"", 302, Answer::Whole, "/echo"};
    if (path == "/file") return {"", 302, Answer::Whole, "file:///etc/hostname"};
    return {"no such page", 404};
  });
  struct Case {
    WebRequest request;
    int status;
    std::string body;
  };
  // Status 0 stands for a request that brought no usable answer: broken off, over the limit of 0.2
  // seconds, one byte larger than allowed, or leading to a file, be it directly or through a
  // redirect.
  const std::vector<Case> cases = {
      {{server.url("/echo"), "a question"}, 200, "got a question"},
      {{server.url("/echo")}, 200, "got "},
      {{server.url("/nowhere")}, 404, "no such page"},
      {{server.url("/broken"), ""}, 500, "sorry"},
      {{server.url("/long")}, 200, long10},
      {{server.url("/long"), {}, 30, long10.size() - 1}, 0, ""},
      {{server.url("/half")}, 0, ""},
      {{server.url("/dropped")}, 0, ""},
      {{server.url("/silent"), {}, 0.2}, 0, ""},
      {{server.url("/moved")}, 200, "got "},
      {{server.url("/file")}, 0, ""},
      {{"file:///etc/hostname"}, 0, ""},
      {{"http://127.0.0.1:1/"}, 0, ""},
      {{"no address"}, 0, ""},
  };
  // One list for each request, so that a second answer to the same request would show.
  std::vector<std::vector<WebAnswer>> answers(cases.size());
  for (size_t i = 0; i < cases.size(); ++i)
    fetcher.send(cases[i].request, life, [&answers, i](const WebAnswer& answer) { answers[i].push_back(answer); });

  mailroom.keepStep();
  mailroom.deliver();
  // The second delivery must bring nothing more.
  mailroom.deliver();
  for (size_t i = 0; i < cases.size(); ++i) {
    SCOPED_TRACE(cases[i].request.url);
    ASSERT_EQ(answers[i].size(), 1);
    EXPECT_EQ(answers[i][0].status, cases[i].status) << answers[i][0].fault;
    // Comparing inside EXPECT_TRUE keeps ten million letters out of the failure message.
    EXPECT_TRUE(answers[i][0].body == cases[i].body);
    EXPECT_EQ(answers[i][0].fault.empty(), cases[i].status != 0);
  }
}

TEST_F(FetcherTest, AsksNoProxyForThisMachine) {
  WebServer server([](auto&, auto&) -> Answer { return {"here"}; });
  // Nothing is expected to listen on port 1, so a request sent through this proxy would fail.
  setenv("http_proxy", "http://127.0.0.1:1", true);
  EXPECT_EQ(fetcher.fetch({server.url("/")}, {}).body, "here");
  // The port is what follows the last colon of the server's address. The made-up host name must
  // lead there and must avoid the proxy as well.
  fetcher.redirect("modules.local", server.url("").substr(server.url("").rfind(':') + 1));
  EXPECT_EQ(fetcher.fetch({"http://modules.local/"}, {}).body, "here");
  unsetenv("http_proxy");
}

TEST_F(FetcherTest, UnpacksCompressedAnswers) {
  LocalServer server([](LocalServer::Socket& socket) {
    std::string heard(1000, ' ');
    socket.read_some(boost::asio::buffer(heard));
    // The ending sv keeps the full length. Without it, the text would end at the first zero byte
    // within the packed data.
    constexpr std::string_view answer =
        "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 24\r\n\r\n"
        "\037\213\010\000\000\000\000\000\002\003\313\110\055\112\005\000\230\207\033\261\004\000\000\000"sv;
    boost::asio::write(socket, boost::asio::buffer(answer));
  });
  EXPECT_EQ(fetcher.fetch({"http://127.0.0.1:" + server.port()}, {}).body, "here");
}

TEST_F(FetcherTest, PostsNothingTwice) {
  WebServer server([](auto& path, auto& body) -> Answer {
    // The address /echo counts only with the 301. The body comes back from there, which shows that
    // the redirected request was still a post with its content.
    return {body, path == "/moved" ? 301 : 200, path == "/dropped" ? Answer::Dropped : Answer::Whole, "/echo"};
  });
  // This request leaves a connection open. The next one breaks off on it, and the web client would send that once more
  // by itself.
  EXPECT_EQ(fetcher.fetch({server.url("/moved"), "order"}, {}).body, "order");
  EXPECT_EQ(fetcher.fetch({server.url("/dropped"), "order"}, {}).status, 0);
  EXPECT_EQ(server.takeAsked(), (std::vector<std::string>{"/moved", "/echo", "/dropped"}));
}

TEST_F(FetcherTest, TrustsNoServerWithoutCertificate) {
  namespace ssl = boost::asio::ssl;
  // The certificate is signed with its own key and valid for an hour, so the client has no
  // authority to check it against.
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* certificate = X509_new();
  X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
  X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
  X509_set_pubkey(certificate, key);
  X509_sign(certificate, key, EVP_sha256());
  ssl::context own(ssl::context::tls_server);
  SSL_CTX_use_certificate(own.native_handle(), certificate);
  SSL_CTX_use_PrivateKey(own.native_handle(), key);
  // The context keeps its own references to the certificate and the key, so both may be freed
  // here.
  X509_free(certificate);
  EVP_PKEY_free(key);

  std::string question;
  {
    LocalServer server([&](LocalServer::Socket& socket) {
      ssl::stream<LocalServer::Socket&> stream(socket, own);
      stream.handshake(ssl::stream_base::server);
      std::string heard(1000, ' ');
      heard.resize(stream.read_some(boost::asio::buffer(heard)));  // throws when the client has nothing to say
      question = heard;
    });
    const WebAnswer answer = fetcher.fetch({"https://127.0.0.1:" + server.port(), "password"}, {});
    EXPECT_EQ(answer.status, 0);
    EXPECT_NE(answer.fault.find("certificate"), std::string::npos) << answer.fault;
    // A redirect from plain HTTP must not get round the check, so it has to end in the same fault.
    WebServer former([&](auto&, auto&) -> Answer {
      return {"", 301, Answer::Whole, "https://127.0.0.1:" + server.port()};
    });
    EXPECT_EQ(fetcher.fetch({former.url("/")}, {}).fault, answer.fault);
  }
  // Read after both servers are destroyed; an empty question means that the password was never
  // sent.
  EXPECT_EQ(question, "");
}

TEST_F(FetcherTest, WaitsForNoNameServerLongerThanAllowed) {
  mailroom.keepStep();
  fetcher.send({"http://host.late/", {}, 0.1}, life, note("given up"));
  mailroom.deliver();
  EXPECT_EQ(heard, std::vector<std::string>{"given up "});
  // The lookup would hold out for 60 seconds against a limit of 0.1, so the request has to end
  // without it.
  EXPECT_FALSE(wasAwaited) << "and with it everything else on the network";
  // Lets the lookup that still hangs return now instead of after its minute.
  mayAnswer.release();
}

TEST_F(FetcherTest, SleepDoesntCountTowardsTheLimit) {
  WebServer server([](auto&, auto&) -> Answer {
    // A stopped process cannot wake itself, so a child stops this whole program, client and server
    // alike, for 2.5 seconds. That exceeds the limit of 2, which would run out if the pause
    // counted.
    const pid_t sleeper = getpid(), waker = fork();
    if (waker == 0) {
      kill(sleeper, SIGSTOP);
      usleep(2'500'000);
      kill(sleeper, SIGCONT);
      // Leaves the child at once, without running the exit handlers it inherited from the test
      // program.
      _exit(0);
    }
    // Holds the answer back until the child has finished, so that it cannot arrive before the
    // pause.
    waitpid(waker, nullptr, 0);
    return {"still there"};
  });
  EXPECT_EQ(fetcher.fetch({server.url("/"), {}, 2}, {}).body, "still there");
}

TEST_F(FetcherTest, CallsNobodyWhoHasLeft) {
  WebServer server([](auto& path, auto&) -> Answer {
    return {"", 200, path == "/never" ? Answer::Never : Answer::Whole};
  });
  auto view = std::make_unique<Life>();
  fetcher.send({server.url("/")}, *view, note("view"));
  fetcher.cancel(fetcher.send({server.url("/never")}, life, note("cancelled")));
  // The callback below needs the number of a request that is sent after it, so it captures this
  // variable by reference.
  int64_t second = 0;
  fetcher.send({server.url("/")}, life, [&](const WebAnswer& answer) {
    note("first")(answer);
    fetcher.cancel(second);  // although the second answer lies in the same delivery
    // The first request of this view has been answered by now, but the answer to its later one
    // still lies in the delivery and must be dropped.
    view.reset();
  });
  second = fetcher.send({server.url("/")}, life, note("second"));
  fetcher.send({server.url("/")}, *view, note("closed view"));
  mailroom.keepStep();
  mailroom.deliver();
  EXPECT_EQ(heard, (std::vector<std::string>{"view ", "first "}));
}

// A drive, which plays the game from a file, must give the same result however fast the machine and the server are.
TEST_F(FetcherTest, KeepsStepWithAScriptedPlay) {
  WebServer server([](auto& path, auto&) -> Answer {
    if (path == "/slow") std::this_thread::sleep_for(50ms);
    return {};
  });
  HandClock clock;
  const auto playFrames = [&](int count) {
    for (int frame = 1; frame <= count; ++frame) {
      clock.step(1 / 60.0);
      mailroom.deliver();
      // Noted after the delivery, so an answer stands before the number of the frame that brought
      // it.
      heard.push_back(std::to_string(frame));
    }
    return std::exchange(heard, {});
  };
  using Heard = std::vector<std::string>;

  mailroom.keepStep();
  fetcher.send({server.url("/slow")}, life, [&](const WebAnswer& answer) {
    note("slow")(answer);
    fetcher.send({server.url("/slow")}, life, note("next"));
  });
  fetcher.send({server.url("/")}, life, note("fast"));
  // The slow answer comes first because it was asked for first. The request sent from its callback
  // in frame 1 is answered in frame 2.
  EXPECT_EQ(playFrames(3), (Heard{"slow ", "fast ", "1", "next ", "2", "3"}));

  mailroom.setLag(0.04);
  fetcher.send({server.url("/")}, life, note("later"));
  // The lag of 0.04 seconds puts the answer off to frame 4; without it, the answer would come in
  // frame 1.
  EXPECT_EQ(playFrames(5), (Heard{"1", "2", "3", "later ", "4", "5"}));
}

TEST_F(FetcherTest, NeverHoldsUpAnOrdinaryFrame) {
  std::binary_semaphore hasBegun(0);
  // The server answers after the release below, which comes after the first deliver. If that call
  // waited for the answer, the test would hang.
  WebServer server([&](auto&, auto&) -> Answer { return hasBegun.acquire(), Answer(); });
  fetcher.send({server.url("/")}, life, note("answered"));
  mailroom.deliver();
  EXPECT_TRUE(heard.empty());
  hasBegun.release();
  // Real time passes here, so the loop looks again every millisecond and gives up after 5000
  // tries.
  for (int wait = 0; wait < 5000 && heard.empty(); ++wait) {
    std::this_thread::sleep_for(1ms);
    mailroom.deliver();
  }
  EXPECT_EQ(heard.size(), 1);
}
}  // namespace
