// One connection through which the server can speak first: a web socket that carries texts both ways.
#pragma once
#include <functional>
#include <memory>
#include <string>

class PushLine : public std::enable_shared_from_this<PushLine> {
 public:
  virtual ~PushLine() = default;

  std::function<void(const std::string& text)> received = [](auto&) {};
  std::function<void()> closed = [] {};  // whoever ended it; nothing can be sent any more

  std::string language;  // of its client, known since he has logged in on it

  virtual void send(std::string text) = 0;
  virtual void drop() = 0;
};
