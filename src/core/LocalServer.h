// The local game server, which stands in for the real one and gets the game's requests. Tests change its world by
// levers, commands that `standin --levers` lists. So do drives, which play the game by a file; the server's clock then
// shows the time of the play.
#pragma once
#include <optional>
#include <string>

#include "base/Life.h"

class Mailroom;

class LocalServer {
 public:
  LocalServer(const std::string& port, Mailroom& mailroom);  // `dru` names it as the game server from now on
  bool pull(const std::string& lever);                       // waits until the server has obeyed; false if it refuses
  int64_t time() const;                                      // the time in the server's world
  void tellTime();  // tells the server the play's time, as also happens before each step of the play
  void noteTime(int64_t time) { toldTime_ = time; }  // notes that another client has told the server this time
  // The first difference between what the client and the server hold of the commander; nothing when they agree. See
  // Holdings.h.
  std::optional<std::string> disagreement() const;

 private:
  const std::string port_;
  Life life_;
  int64_t toldTime_ = 0;
};
