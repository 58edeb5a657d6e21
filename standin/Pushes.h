// Pushes: what the server says on its own, and what clients say on their push lines. A frame is a record whose `m`
// names its kind. Pushes leave once the call that sent them has been saved; those of a refused call never do.
//
//   game.pushes.toCommander(friendId, frame);
//   game.pushes.toChannel("legion 7", frame);
//
// A commander hears the channel "world", and those that features name for him in the record "channels":
//
//   game.onRecord("channels", [](Commander& commander, Value& channels) { channels["legion 7"] = true; });
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/Value.h"
#include "standin/PushLine.h"

class Game;

class Pushes {
 public:
  explicit Pushes(Game& game) : game_(game) {}

  // A commander who has no line open misses the frame.
  void toCommander(int64_t id, const Value& frame);
  void toChannel(const std::string& channel, const Value& frame);
  bool isOnline(int64_t id) const;

  // Registers what answers a kind of frame. Like a call, it takes effect as a whole or not at all. The result goes back
  // on the line, unless it is empty; a refusal as `code` and `msg`. `speaker` is the id of the line's commander: 0,
  // until the frame that logs him in sets it.
  using Hearer = std::function<Value(int64_t& speaker, const Value& p)>;
  void onFrame(const std::string& kind, Hearer hearer);

  void open(const std::shared_ptr<PushLine>& line);

 private:
  friend Game;
  using Line = std::shared_ptr<PushLine>;
  void install();
  void hear(const Line& line, const Value& frame);
  void send(const Line& line, const Value& frame);
  void flush();

  Game& game_;
  std::map<Line, int64_t> speakers_;
  std::map<std::string, Hearer> hearers_;
  std::vector<std::pair<Line, std::string>> waiting_;
};
