// The server's doors: web addresses and push lines on one free port of this machine. Everything happens on one thread,
// one call after the other, so that whoever answers needs no locks.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "standin/PushLine.h"

constexpr size_t kLongestCall = 64 << 10;  // of a client, in bytes

struct Served {
  std::string body;
  int status = 200;
  double delay = 0;        // seconds until this answer leaves; other requests are answered meanwhile
  bool isDropped = false;  // the connection ends without an answer
};

class Server {
 public:
  Server();
  ~Server();
  int port() const;

  // Registers what answers all addresses that begin with `path`; where several paths fit, the longest counts. `rest` is
  // the part of the address after the path.
  using Door = std::function<Served(const std::string& rest, const std::string& body)>;
  void onPath(const std::string& path, Door door) { doors_[path] = std::move(door); }

  // Called for each push line that a client opens, at whatever address.
  void onLine(std::function<void(std::shared_ptr<PushLine>)> opened) { lineOpened_ = std::move(opened); }

  // Addresses that begin with this path, unless it is empty, answer nobody but the user who runs the server.
  std::string ownersPath;

  void eachSecond(std::function<void()> tick) { tick_ = std::move(tick); }

  void run();

 private:
  struct Listener;  // defined in Server.cpp: it needs large headers, and all features include this file
  Served answerTo(const std::string& target, const std::string& body) const;

  std::unique_ptr<Listener> listener_;
  std::map<std::string, Door> doors_;
  std::function<void(std::shared_ptr<PushLine>)> lineOpened_ = [](auto) {};
  std::function<void()> tick_ = [] {};
};
