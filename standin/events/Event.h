// Timed events and the modes of the battle room. The hub lists them and answers Activity.getInfo and Activity.getaward,
// without knowing any of them. Each event registers itself when its feature is installed:
//
//   events::onEvent(game, ModuleType::TOTAL_PAY, {.season = {.days = 7, .every = 14},
//                                                 .mark = markOf, .info = infoOf, .claim = claim});
//   events::onEvent(game, ModuleType::ARENA, {.list = events::List::BattleRoom});
//
// An event keeps a commander's progress in commander["events"][NAME], which is empty whenever a new run begins.
// Which events are on depends on the day, so tests and drives begin or end an event by a command to the server, the
// lever `offer NAME` or `withdraw NAME`.
#pragma once
#include <functional>
#include <limits>
#include <optional>
#include <string>

#include "rules/RewardStatus.h"
#include "standin/Game.h"

namespace events {

enum class List {
  None,        // no list shows the event: players reach it from elsewhere
  BattleRoom,  // as a card; the cards stand in the order of their opening levels
  Grid,        // behind the events button
  Icons,       // in the city
};

// When an event is on. Without `days` always; without `every` once, from the moment the commander joined.
struct Season {
  int64_t days = 0;
  int64_t every = 0;  // days from one start to the next
  int64_t shift = 0;  // days by which it starts later than others with the same `every`
};

// One time that an event is on, in the world's time.
struct Run {
  static constexpr int64_t kNever = std::numeric_limits<int64_t>::max();
  int64_t start, end;
  int64_t id = start;  // for an event that comes again, the number of its first day, the same in all time zones
};

enum class Mark { None, Red, New };
inline Mark redIf(bool waits) { return waits ? Mark::Red : Mark::None; }

// An event's functions are only called while it is on, and from the level on that gongneng_open has for it. Only
// `attempts` is also called while it is off, and `taken` at any time.
struct Event {
  List list = List::Grid;
  Season season = {};
  bool hasScreens = true;  // in the client. Without them only the lever `offer` lists it
  // False once the commander has nothing more to gain from the event. It is no longer listed then, but still answers.
  std::function<bool(Commander&, const Run&)> isListed = {};
  // The mark on the event's icon in the grid. For a card of the battle room or an icon in the city, any mark lights its
  // field of "red_point".
  std::function<Mark(Commander&, const Run&)> mark = {};
  std::function<int64_t(const Commander&)> attempts = {};                   // left today, told on its card
  std::function<Value(Commander&, const Run&)> info = {};                   // what its screen shows: `activity_info`
  std::function<Value(Commander&, const Run&, const Value& p)> claim = {};  // the whole reply, or a refusal
  // What the commander has earned in the event and not taken when the run ends. The awards go out by mail, so this
  // counts them as taken.
  std::function<Value(Commander&, const Run&)> unclaimed = {};
  // What the commander has claimed or bought in the event, counted by the rows' ids, for a drive's `agree` to compare
  // with what the client shows.
  std::function<Value(const Commander&)> taken = {};
};
void onEvent(Game& game, const std::string& name, Event event);

// The event's present run; nothing while the event isn't on for the commander. Methods and listeners of an event ask
// for its run before they touch the commander's progress.
std::optional<Run> runOf(const Game& game, Commander& commander, const std::string& name);
// On how many days of this run the commander was here. Today counts as one of them.
int64_t daysPresent(Commander& commander, const std::string& name);
// For a deed of which the server hears late: what the commander has earned by it in runs that were on at `time` and are
// over by now. The awards count as taken, as do those that are mailed when a run ends.
Value earnedLate(const Game& game, Commander& commander, int64_t time);
// Refuses because the commander is below the event's opening level, or else because the event is over.
Value refuseAsClosed(const Game& game, const Commander& commander, const std::string& name);
Value refuseAsOver(const Game& game);
Value refuseClaim(const Game& game, RewardStatus status);  // as claimed already, or as not earned yet

Value takenOnce(const Value& ids);  // the ids of claimed rows, in the form that Event::taken returns

int64_t openingLevel(const std::string& name);  // 1 for an event that the table gongneng_open doesn't name

}  // namespace events
