// The server's doors: web addresses and push lines on one free port of this machine. Everything happens on one thread,
// one call after the other, so that whoever answers needs no locks.
#pragma once
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "standin/PushLine.h"

struct WebAnswer {
  std::string body;
  int status = 200;
  double delay = 0;        // seconds until it leaves; others are answered meanwhile
  bool isDropped = false;  // the connection ends in its place
};

class Server {
 public:
  Server();
  int port() const { return acceptor_.local_endpoint().port(); }

  // Who answers at the addresses that begin so; where several do, the longest counts. `rest` is what follows.
  using Door = std::function<WebAnswer(const std::string& rest, const std::string& body)>;
  void onPath(const std::string& path, Door door) { doors_[path] = std::move(door); }

  // Who hears of each push line that a client opens, at whatever address.
  void onLine(std::function<void(std::shared_ptr<PushLine>)> opened) { lineOpened_ = std::move(opened); }

  void run();

 private:
  boost::asio::awaitable<void> listen();
  boost::asio::awaitable<void> serve(boost::asio::ip::tcp::socket socket);
  WebAnswer answerTo(const std::string& target, const std::string& body) const;

  boost::asio::io_context context_{1};
  boost::asio::ip::tcp::acceptor acceptor_;
  std::map<std::string, Door> doors_;
  std::function<void(std::shared_ptr<PushLine>)> lineOpened_ = [](auto) {};
};
