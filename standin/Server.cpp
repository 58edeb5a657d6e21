#include "standin/Server.h"

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <chrono>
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
}

Server::Server() : acceptor_(context_, tcp::endpoint(asio::ip::address_v4::loopback(), 0)) {}

void Server::run() {
  asio::co_spawn(context_, listen(), asio::detached);
  context_.run();
}

asio::awaitable<void> Server::listen() {
  while (true) {
    asio::co_spawn(context_, serve(co_await acceptor_.async_accept(use_awaitable)), asio::detached);
  }
}

asio::awaitable<void> Server::serve(tcp::socket socket) {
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
        const auto line = std::make_shared<PushLine>(std::move(socket));
        co_await line->open(request);
        lineOpened_(line);
        co_return co_await line->listen();
      }

      const WebAnswer answer = answerTo(std::string(request.target()), request.body());
      if (answer.delay > 0) {
        asio::steady_timer timer(context_, std::chrono::milliseconds(int64_t(answer.delay * 1000)));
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

WebAnswer Server::answerTo(const std::string& target, const std::string& body) const {
  for (auto door = doors_.rbegin(); door != doors_.rend(); ++door)
    if (target.starts_with(door->first)) return door->second(target.substr(door->first.size()), body);
  return {"there is nothing here", 404};
}
