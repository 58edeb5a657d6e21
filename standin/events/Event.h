// Timed events and the modes of the battle room. The hub lists them, answers Activity.getInfo and Activity.getaward,
// and knows none of them. Each tells of itself when it is installed:
//
//   events::onEvent(game, ModuleType::TOTAL_PAY, {.season = {.days = 7, .every = 14},
//                                                 .mark = markOf, .info = infoOf, .claim = claim});
//   events::onEvent(game, ModuleType::ARENA, {.list = events::List::BattleRoom});
//
// An event keeps a commander's progress in commander["events"][NAME], which is empty whenever a new run begins.
// Which events are on depends on the day, so tests and drives pull `offer NAME` or `withdraw NAME`.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "rules/RewardStatus.h"
#include "standin/Game.h"

namespace events {

enum class List {
  None,        // it is reached from elsewhere
  BattleRoom,  // a card; they stand in the order of their opening levels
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
  static constexpr int64_t kNever = 4'102'444'800;
  int64_t start, end;
  int64_t id = start;  // of one that the calendar begins, its first day, which is the same in all time zones
};

enum class Mark { None, Red, New };
inline Mark redIf(bool waits) { return waits ? Mark::Red : Mark::None; }

// An event's functions are only called while it is on, and from the level on that gongneng_open has for it.
struct Event {
  List list = List::Grid;
  Season season = {};
  bool hasScreens = true;  // in the client. Without them only the lever `offer` lists it
  // False once the commander has nothing more to gain there. The event still answers.
  std::function<bool(Commander&, const Run&)> isListed = {};
  // The mark on the event's icon in the grid; for a card or an icon of the city, its field of "red_point".
  std::function<Mark(Commander&, const Run&)> mark = {};
  std::function<int64_t(const Commander&)> attempts = {};                   // left today, told on its card
  std::function<Value(Commander&, const Run&)> info = {};                   // `activity_info`
  std::function<Value(Commander&, const Run&, const Value& p)> claim = {};  // the whole reply, or a refusal
  // What the commander has earned there and not taken, as the run ends. The awards come by mail, and count as taken.
  std::function<Value(Commander&, const Run&)> unclaimed = {};
  // What the commander has claimed or bought there, counted by the rows' ids, for a drive's `agree`. The client tells
  // it, too.
  std::function<Value(const Commander&)> taken = {};
};
void onEvent(Game& game, const std::string& name, Event event);

// The event's present run; nothing while it isn't on for the commander. An event's own methods and listeners ask for it
// before they touch his progress.
std::optional<Run> runOf(const Game& game, Commander& commander, const std::string& name);
// On how many days of this run the commander was here. Whoever is asked about is here today.
int64_t daysPresent(Commander& commander, const std::string& name);
// What the commander has earned by a deed of that time of which the server hears only now, in runs that are over
// meanwhile. Like what comes by mail when a run ends, it counts as taken.
Value earnedLate(const Game& game, Commander& commander, int64_t time);
// Tells the commander that he is below the event's opening level, or else that it is over.
Value refuseAsClosed(const Game& game, const Commander& commander, const std::string& name);
Value refuseAsOver(const Game& game);
Value refuseClaim(const Game& game, RewardStatus status);  // as claimed already, or as not earned yet

Value takenOnce(const Value& ids);  // a list of claimed rows as `taken`

int64_t openingLevel(const std::string& name);  // 1 for what gongneng_open doesn't hold back

}  // namespace events
