// The special events, for which the client has no screens. They come round every sixteen days; only the gifts for
// sharing are always on. Where players claim the prizes of a ranking, it closes a day before the event ends; the prizes
// of other rankings come by mail.
#pragma once
#include <functional>
#include <string>

#include "standin/Tables.h"
#include "standin/events/Event.h"

namespace specials {
using events::Run;

// A commander's visit to an event that is on.
struct Visit {
  Game& game;
  Commander& commander;
  std::string name;
  Run run;
  Value progress;  // the commander's, in this run; what a request changes here is kept

  Value times() const { return Value::record({{"start_time", run.start}, {"end_time", run.end}}); }
  int64_t closing() const { return run.end - kDay; }
  bool isClosed() const { return worldTime() >= closing(); }

  int64_t count(std::string_view counter) const { return progress[counter].whole(); }
  void countUp(std::string_view counter, int64_t by = 1) { progress[counter] = count(counter) + by; }
  Value taken(std::string_view list = "taken") const;
  bool hasTaken(const Value& id, std::string_view list = "taken") const;
  bool take(const Value& id, std::string_view list = "taken");  // false if he has taken it before

  int64_t freeLeft(int64_t perDay) const;
  int64_t payUnlessFree(int64_t perDay, int64_t diamonds);  // the result is what he has paid

  // The best players by score, each with `rank`, `kid`, `nickname` and `score`. Players without a score are left out.
  Value ranking(const std::function<double(const Commander&)>& scoreOf) const;
  Value rankingBy(const std::string& counter) const;
  Value placeIn(const Value& ranking) const;  // nothing if he has none

  Value pay(const Value& awards) { return Value::record({{"award", commander.receive(awards)}}); }
  Value refuse() const { return game.refuse(Refusal::kNothingToClaim); }
};

// What a commander does at an event. The result is what it pays or tells; the event's record, as it is afterwards,
// joins the reply.
using Action = std::function<Value(Visit& visit, const Value& p)>;
struct Special {
  const char* name;
  int64_t shift;  // its runs begin so many days later than those of an event with 0
  std::function<Value(Visit&)> record;
  Action claim = {};
  const char* recordIn = nullptr;  // the field of a claim's reply that holds the record; without one, the top level
  // Further methods of this event. Their replies hold the event's record at the top level.
  std::vector<std::pair<const char*, Action>> methods = {};
  int64_t days = 4;  // how long the event lasts; 0: it is always on
};
void add(Game& game, const Special& special);
inline Value justLook(Visit&, const Value&) { return Value::record(); }

void addOffers(Game& game);
void addDraws(Game& game);
void addSharing(Game& game);
void addWarAid(Game& game);

}  // namespace specials
