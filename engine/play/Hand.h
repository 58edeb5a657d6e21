// Plays the game from a text file, a drive, with a line for each act. Its touches take the same way as a finger's, and
// it tells what did not go as the file says. docs/playing.md explains the lines.
//
// A drive plays in game time: each frame is a sixtieth of a second, however long the machine takes for it, and all
// requests of a frame are answered by the next one.
#pragma once
#include <chrono>
#include <exception>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/Stage.h"
#include "engine/play/Stopwatch.h"
#include "engine/play/Wanderer.h"

class Hand {
 public:
  // Changes the local server's world by one of its levers, such as "has diamonds 0". False when the server refused.
  using PullLever = std::function<bool(const std::string& words)>;
  // Compares the game with its server. The result is the first difference; nothing when they agree.
  using Compare = std::function<std::optional<std::string>()>;

  // From its construction on, the hand collects faults. Those from the start of the game make the first line fail. The
  // drive begins at the date `time`.
  Hand(Stage& stage, std::string shotFolder, PullLever pullLever = nullptr, Compare compare = nullptr,
       int64_t time = HandClock::kBeginning);
  ~Hand();
  // Plays a drive. The result is nothing when every line held, else one line that says which one failed and what was
  // there instead.
  std::optional<std::string> play(const std::string& file);

  // For drives in which the server's replies are falsified and name things that no table has: reported faults and
  // unknown names don't make them fail.
  bool isForgiving = false;
  // Each frame takes its real time, and none waits for answers or pictures, as when a player plays.
  bool isInRealTime = false;
  std::function<void(const std::string& door, const std::string& json)> openDoor;  // for the line `open`
  // Two functions for drives with a second player, whose client is a program of its own. `bringPartner` starts that
  // client with a drive. `giveTurn` lets the second player play while the first one waits, and returns the time at
  // which the first one goes on, or nothing when the second player's client has ended.
  std::function<void(const std::string& file)> bringPartner;
  std::function<std::optional<double>(double time)> giveTurn;
  Wanderer::Bounds bounds;
  std::optional<Stopwatch> stopwatch;

 private:
  struct Failure {
    std::string what;
  };
  using Words = std::vector<std::string>;
  // What a line says in advance and only the rest of the drive can confirm: that a fault will be reported, or that a
  // name exists.
  struct Claim {
    std::string line, words;
    bool cameTrue = false;
  };
  void playLines(const std::string& file);
  void playLine(const std::string& line);
  void act(const Words& line, const std::string& rest);
  bool waitUntil(double seconds, const std::function<bool()>& true_);
  void frames(double seconds);
  void awaitFrame();
  void awaitAnswers();
  std::string besideThis(const std::string& file) const;  // the path of a drive that this one names
  void awaitTurn();
  void press(Point at, double seconds);
  void drag(Point from, Point by, double seconds);
  void wander(double seconds, uint32_t seed);

  void rehearseDrawing();
  void checkFaults();
  void noteNames();
  std::optional<std::string> brokenClaim() const;

  Node* find(const std::string& what) const;
  std::vector<Node*> findAll(const std::string& what, bool hiddenToo) const;
  Node& seen(const std::string& what) const;
  Point reachable(const std::string& what);  // where to tap the node, once a tap reaches it
  std::string whyNotSeen(const std::string& what) const;
  std::string whyNotReached(Node& node) const;
  std::string tappable() const;

  Stage& stage_;
  std::string shotFolder_;
  PullLever pullLever_;
  Compare compare_;
  HandClock clock_;
  Painter dryPainter_{nullptr};  // without a renderer, so that it shows nothing
  Words files_;                  // the drive, and the files within it that are being played
  std::string line_;             // the line being played, with its file and number
  FaultListener hearsFaults_;    // the listener before this one
  Words faults_;                 // reported since the last line was checked
  std::vector<Claim> announcedFaults_, goneNames_;
  std::set<std::string> names_;                                 // names of all nodes that have been on the stage
  std::function<void(const std::exception_ptr&)> hearsErrors_;  // the listener before this one
  std::exception_ptr uncaught_;
  std::chrono::steady_clock::time_point due_;  // when the next frame begins, in real time
  double played_ = 0;                          // seconds of game time that have been played
  bool ended_ = false;                         // whether the game has ended
};
