#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Life.h"
#include "engine/net/Mailroom.h"

// The background thread on which all push lines run. It must outlive them.
class Switchboard {
 public:
  explicit Switchboard(Mailroom& mailroom);
  ~Switchboard();

 private:
  friend class SocketLine;
  class Call;
  class Exchange;
  std::unique_ptr<Exchange> exchange_;
};

// One connection to a push server: a web socket that carries texts both ways. A line that breaks isn't mended: open
// another one.
//
// A line is open from `opened` until `closed`; if it cannot be opened, it hears `failed` instead. After close(), and
// once the line is destroyed, nothing more is heard of it, not even what had arrived already.
class SocketLine {
 public:
  struct Events {
    std::function<void()> opened = [] {};
    std::function<void(const std::string& text)> received = [](auto&) {};
    // Called when the server has closed the line, or the connection broke.
    std::function<void(const std::string& reason)> closed = [](auto&) {};
    std::function<void(const std::string& reason)> failed = [](auto&) {};
  };
  SocketLine(Switchboard& switchboard, const std::string& host, const std::string& port, Events events);
  ~SocketLine() { close(); }
  SocketLine(const SocketLine&) = delete;
  SocketLine& operator=(const SocketLine&) = delete;

  void send(std::string text);  // is dropped while the line is not open
  void close();

 private:
  Switchboard::Exchange& exchange_;
  Life life_;
  std::shared_ptr<const Events> events_;
  std::weak_ptr<Switchboard::Call> call_;
};
