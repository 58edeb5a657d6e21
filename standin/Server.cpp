#include "standin/Server.h"

#include <utility>  // awaitable.hpp needs it and does not say so

#include <boost/asio/buffer.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <exception>

#include "base/Log.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::use_awaitable;
using asio::ip::tcp;
using boost::system::system_error;

namespace {
constexpr size_t kLongestQuestion = 64 << 20;

class WebSocketLine : public PushLine {
 public:
  explicit WebSocketLine(tcp::socket socket) : socket_(std::move(socket)) {}

  void send(std::string text) override {
    outgoing_.push_back(std::move(text));
    if (outgoing_.size() > 1) return;  // it is being written already
    asio::co_spawn(
        socket_.get_executor(), [this, self = shared_from_this()] { return writeAll(); }, asio::detached);
  }

  void drop() override { beast::get_lowest_layer(socket_).close(); }

  asio::awaitable<void> open(const http::request<http::string_body>& request) {
    co_await socket_.async_accept(request, use_awaitable);
  }

  // Until it is closed.
  asio::awaitable<void> listen() {
    try {
      while (true) {
        beast::flat_buffer text;
        co_await socket_.async_read(text, use_awaitable);
        received(beast::buffers_to_string(text.data()));
      }
    } catch (const system_error&) {
    }
    closed();
  }

 private:
  asio::awaitable<void> writeAll() {
    try {
      for (; !outgoing_.empty(); outgoing_.pop_front())
        co_await socket_.async_write(asio::buffer(outgoing_.front()), use_awaitable);
    } catch (const system_error&) {  // listening ends too
    }
  }

  beast::websocket::stream<tcp::socket> socket_;
  std::deque<std::string> outgoing_;
};
}  // namespace

struct Server::Listener {
  const Server& server;
  asio::io_context context{1};
  tcp::acceptor acceptor{context, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};

  asio::awaitable<void> listen() {
    while (true) asio::co_spawn(context, serve(co_await acceptor.async_accept(use_awaitable)), asio::detached);
  }

  asio::awaitable<void> serve(tcp::socket socket) {
    beast::flat_buffer buffer;
    try {
      socket.set_option(tcp::no_delay(true));
      while (true) {
        http::request_parser<http::string_body> parser;
        parser.body_limit(kLongestQuestion);
        co_await http::async_read_header(socket, buffer, parser, use_awaitable);
        if (parser.get()[http::field::expect] == "100-continue")  // a long question waits for leave
          co_await http::async_write(socket, http::response<http::empty_body>(http::status::continue_, 11),
                                     use_awaitable);
        co_await http::async_read(socket, buffer, parser, use_awaitable);
        const auto request = parser.release();
        if (beast::websocket::is_upgrade(request)) {
          const auto line = std::make_shared<WebSocketLine>(std::move(socket));
          co_await line->open(request);
          server.lineOpened_(line);
          co_return co_await line->listen();
        }

        const WebAnswer answer = server.answerTo(std::string(request.target()), request.body());
        if (answer.delay > 0) {
          asio::steady_timer timer(context, std::chrono::milliseconds(int64_t(answer.delay * 1000)));
          co_await timer.async_wait(use_awaitable);
        }
        if (answer.isDropped) co_return;
        http::response<http::string_body> response(http::status(answer.status), request.version(), answer.body);
        response.keep_alive(request.keep_alive());
        response.prepare_payload();
        co_await http::async_write(socket, response, use_awaitable);
      }
    } catch (const system_error&) {  // the client has left
    } catch (const std::exception& fault) {
      logError("{}", fault.what());
    }
  }
};

Server::Server() : listener_(new Listener{*this}) {}
Server::~Server() = default;

int Server::port() const { return listener_->acceptor.local_endpoint().port(); }

void Server::run() {
  asio::co_spawn(listener_->context, listener_->listen(), asio::detached);
  listener_->context.run();
}

WebAnswer Server::answerTo(const std::string& target, const std::string& body) const {
  for (auto door = doors_.rbegin(); door != doors_.rend(); ++door)
    if (target.starts_with(door->first)) return door->second(target.substr(door->first.size()), body);
  return {"there is nothing here", 404};
}
