// One connection through which the server can speak first: a web socket that carries texts both ways.
#pragma once
#include <utility>  // awaitable.hpp needs it and does not say so

#include <boost/asio/awaitable.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <functional>
#include <memory>
#include <string>

class PushLine : public std::enable_shared_from_this<PushLine> {
 public:
  using Request = boost::beast::http::request<boost::beast::http::string_body>;
  explicit PushLine(boost::asio::ip::tcp::socket socket) : socket_(std::move(socket)) {}

  std::function<void(const std::string& text)> received = [](auto&) {};
  std::function<void()> closed = [] {};  // whoever ended it; nothing can be sent any more

  void send(std::string text);
  void drop();

  boost::asio::awaitable<void> open(const Request& request);
  boost::asio::awaitable<void> listen();  // until it is closed

 private:
  boost::asio::awaitable<void> writeAll();

  boost::beast::websocket::stream<boost::asio::ip::tcp::socket> socket_;
  std::deque<std::string> outgoing_;
};
