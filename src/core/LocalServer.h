// The local game server, which stands in for the real one: the game's requests go there, and drives and tests pull its
// levers, which `standin --levers` lists. In a scripted play its world has the time of the play.
#pragma once
#include <optional>
#include <string>

#include "base/Life.h"

class Mailroom;

class LocalServer {
 public:
  LocalServer(const std::string& port, Mailroom& mailroom);  // from now on the server of `dru`
  bool pull(const std::string& lever);                       // waits until it is done; false when it was refused
  int64_t time() const;                                      // the time in the server's world
  void tellTime();  // tells the server the play's time; happens by itself before each step
  void noteTime(int64_t time) { toldTime_ = time; }  // the time that another client has told it
  // The first difference between what the client and the server hold of the commander; nothing when they agree. See
  // Holdings.h.
  std::optional<std::string> disagreement() const;

 private:
  const std::string port_;
  Life life_;
  int64_t toldTime_ = 0;
};
