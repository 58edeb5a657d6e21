// The hand that plays: it plays from a text file, a line for each act, through the same road as a finger, and tells
// what did not go as the file says. docs/playing.md lists the lines.
//
// It plays in game time: each frame is a sixtieth of a second, however long the machine takes for it, and whatever was
// asked for outside has answered by the next one.
#pragma once
#include <exception>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "engine/Stage.h"

class Hand {
 public:
  // Pulls a lever of the local server; false when it refused.
  using PullLever = std::function<bool(const std::string& words)>;

  Hand(Stage& stage, std::string shotFolder, PullLever pullLever = nullptr);
  ~Hand();
  // Nothing when every line held, else one line that says which one failed and what was there instead.
  std::optional<std::string> play(const std::string& file);

 private:
  struct Failure {
    std::string what;
  };
  using Words = std::vector<std::string>;
  void act(const Words& line, const std::string& rest);
  bool waitUntil(double seconds, const std::function<bool()>& true_);
  void frames(double seconds);
  void press(Point at, double seconds);
  void drag(Point from, Point by, double seconds);

  Node* find(const std::string& what) const;
  std::vector<Node*> findAll(const std::string& what, bool hiddenToo) const;
  Node& seen(const std::string& what) const;
  Point reachable(const std::string& what);  // waits until a tap there reaches the node
  std::string whyNotSeen(const std::string& what) const;
  std::string whyNotReached(Node& node) const;
  std::string tappable() const;

  Stage& stage_;
  std::string shotFolder_;
  PullLever pullLever_;
  HandClock clock_;
  std::function<void(const std::exception_ptr&)> hearsErrors_;  // who did before
  std::exception_ptr uncaught_;
  bool ended_ = false;  // the game has
};
