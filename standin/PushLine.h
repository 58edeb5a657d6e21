// One connection through which the server can speak first: a web socket that carries texts both ways.
#pragma once
#include <functional>
#include <memory>
#include <string>

class PushLine : public std::enable_shared_from_this<PushLine> {
 public:
  virtual ~PushLine() = default;

  std::function<void(const std::string& text)> received = [](auto&) {};
  std::function<void()> closed = [] {};  // called whichever side has ended the line; nothing can be sent any more

  std::string language;  // the client's, known once a commander has logged in on the line

  virtual void send(std::string text) = 0;
  virtual void drop() = 0;
};
