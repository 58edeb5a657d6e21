#include "standin/Server.h"

#include <unistd.h>

#include <utility>  // awaitable.hpp needs it and does not say so

#include <boost/asio/buffer.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <cstdio>
#include <deque>
#include <exception>
#include <fstream>

#include "base/Log.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using asio::ip::tcp;
using boost::system::system_error;

namespace {
constexpr size_t kLongestQuestion = 32 << 20;  // bytes of a request; only levers, commands for tests, need so many
constexpr std::chrono::seconds kPatience(30);  // with a client that has fallen silent

// Whether the program at the other end belongs to the user who runs this server. Linux lists each connection with its
// owner. Only while it is open (01): the owner of one that its program has closed reads 0, as if it were root's.
bool isOwnProgram(const tcp::socket& socket) {
  std::ifstream connections("/proc/net/tcp");
  for (std::string line; std::getline(connections, line);) {
    unsigned from = 0, to = 0, owner = 0;
    if (std::sscanf(line.c_str(), " %*d: 0100007F:%x 0100007F:%x 01 %*s %*s %*s %u", &from, &to, &owner) == 3 &&
        tcp::endpoint(asio::ip::address_v4::loopback(), from) == socket.remote_endpoint() &&
        to == socket.local_endpoint().port())
      return owner == getuid();
  }
  return false;
}

// Logs why a connection has ended. That the client left is no fault.
void noteEnd(const std::exception_ptr& end) {
  try {
    if (end) std::rethrow_exception(end);
  } catch (const system_error&) {
  } catch (const std::exception& fault) {
    logError("{}", fault.what());
  }
}

class WebSocketLine : public PushLine {
 public:
  explicit WebSocketLine(beast::tcp_stream stream) : socket_(std::move(stream)) {
    beast::get_lowest_layer(socket_).expires_never();
    socket_.set_option(websocket::stream_base::timeout::suggested(beast::role_type::server));
  }

  void send(std::string text) override {
    outgoing_.push_back(std::move(text));
    if (outgoing_.size() > 1) return;  // writeAll is at work, and will come to this text
    asio::co_spawn(
        socket_.get_executor(), [this, self = shared_from_this()] { return writeAll(); }, noteEnd);
  }

  void drop() override { beast::get_lowest_layer(socket_).close(); }

  asio::awaitable<void> open(const http::request<http::string_body>& request) {
    co_await socket_.async_accept(request, use_awaitable);
  }

  void listen() {
    asio::co_spawn(
        socket_.get_executor(), [this, self = shared_from_this()] { return readAll(); },
        [this, self = shared_from_this()](const std::exception_ptr& end) {
          noteEnd(end);
          closed();
        });
  }

 private:
  asio::awaitable<void> readAll() {
    while (true) {
      beast::flat_buffer text;
      co_await socket_.async_read(text, use_awaitable);
      received(beast::buffers_to_string(text.data()));
    }
  }

  asio::awaitable<void> writeAll() {
    for (; !outgoing_.empty(); outgoing_.pop_front())
      co_await socket_.async_write(asio::buffer(outgoing_.front()), use_awaitable);
  }

  websocket::stream<beast::tcp_stream> socket_;
  std::deque<std::string> outgoing_;
};
}  // namespace

struct Server::Listener {
  const Server& server;
  asio::io_context context{1};
  tcp::acceptor acceptor{context, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};

  asio::awaitable<void> listen() {
    while (true) {
      boost::system::error_code error;
      tcp::socket socket = co_await acceptor.async_accept(asio::redirect_error(use_awaitable, error));
      if (!error) {
        asio::co_spawn(context, serve(beast::tcp_stream(std::move(socket))), noteEnd);
      } else {  // the machine allows no more connections until some end
        co_await pause(0.1);
      }
    }
  }

  asio::awaitable<void> tick() {
    while (true) {
      co_await pause(1);
      try {
        server.tick_();
      } catch (const std::exception& fault) {
        logError("{}", fault.what());
      }
    }
  }

  asio::awaitable<void> pause(double seconds) {
    asio::steady_timer timer(context, std::chrono::milliseconds(int64_t(seconds * 1000)));
    co_await timer.async_wait(use_awaitable);
  }

  // Each connection carries one request.
  asio::awaitable<void> serve(beast::tcp_stream stream) {
    stream.socket().set_option(tcp::no_delay(true));
    stream.expires_after(kPatience);
    beast::flat_buffer buffer;
    http::request_parser<http::string_body> parser;
    parser.body_limit(kLongestQuestion);
    co_await http::async_read_header(stream, buffer, parser, use_awaitable);
    if (parser.get()[http::field::expect] == "100-continue")  // before a long request, the client asks for leave
      co_await http::async_write(stream, http::response<http::empty_body>(http::status::continue_, 11), use_awaitable);
    co_await http::async_read(stream, buffer, parser, use_awaitable);
    const auto request = parser.release();
    // Requests from web pages are refused, for any page in a browser can call this machine. They alone send an
    // `Origin`, and the game has no web pages.
    const bool isFromWebPage = request.count(http::field::origin);
    if (websocket::is_upgrade(request) && !isFromWebPage) {
      const auto line = std::make_shared<WebSocketLine>(std::move(stream));
      co_await line->open(request);
      server.lineOpened_(line);
      co_return line->listen();
    }

    const std::string target(request.target());
    const bool isForOwner = !server.ownersPath.empty() && target.starts_with(server.ownersPath);
    Served answer;
    if (isFromWebPage)
      answer = {"this server is not for web pages", 403};
    else if (isForOwner && !isOwnProgram(stream.socket()))
      answer = {"only the user who runs this server may ask that", 403};
    else
      answer = server.answerTo(target, request.body());
    if (answer.delay > 0) co_await pause(answer.delay);
    if (answer.isDropped) co_return;
    http::response<http::string_body> response(http::status(answer.status), request.version(), answer.body);
    response.keep_alive(false);
    response.prepare_payload();
    stream.expires_after(kPatience);
    co_await http::async_write(stream, response, use_awaitable);
  }
};

Server::Server() : listener_(new Listener{*this}) {}
Server::~Server() = default;

int Server::port() const { return listener_->acceptor.local_endpoint().port(); }

void Server::run() {
  asio::co_spawn(listener_->context, listener_->listen(), noteEnd);
  asio::co_spawn(listener_->context, listener_->tick(), noteEnd);
  listener_->context.run();
}

Served Server::answerTo(const std::string& target, const std::string& body) const {
  try {
    for (auto door = doors_.rbegin(); door != doors_.rend(); ++door)
      if (target.starts_with(door->first)) return door->second(target.substr(door->first.size()), body);
  } catch (const std::exception& fault) {
    logError("{}", fault.what());
    return {"the server has failed", 500};
  }
  return {"there is nothing here", 404};
}
