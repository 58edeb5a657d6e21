// The hub (Hub.h), which answers what clients ask about events, knows none of them. `onEvent` gives it what it needs as
// parts of records (Game::onRecord): "run of NAME", "info of NAME" and "claim of NAME" are for one event alone,
// "events", "listed", "red_point" and others for all of them.
#include "standin/events/Event.h"

#include <algorithm>
#include <stdexcept>

#include "standin/Tables.h"

namespace events {
namespace {
// The latest run that has begun; it may be over.
Run latestRun(const Season& season, const Commander& commander) {
  const int64_t joined = commander["joined"].whole();
  // The events of a commander's first weeks begin later by the days on which he was away.
  const int64_t since = commander["first weeks"].whole(joined);
  if (season.days == 0) return {joined, Run::kNever};
  // A run ends at midnight, when what the commander hasn't claimed is mailed to him.
  if (season.every == 0) return {since, midnightOf(dayOf(since) + season.days + 1), joined};
  const int64_t first = today() - (today() - season.shift) % season.every;
  return {midnightOf(first), midnightOf(first + season.days), first};
}

std::optional<Run> presentRun(const std::string& name, const Season& season, const Commander& commander) {
  const Value& offer = commander["offers"][name];
  if (offer["withdrawn"].flag()) return {};
  Run run = latestRun(season, commander);
  if (const int64_t since = offer["since"].whole(); worldTime() < since + season.days * kDay)
    run = {since, since + season.days * kDay};
  return worldTime() < run.end ? std::optional(run) : std::nullopt;
}

bool isOpenTo(const Commander& commander, const std::string& name) { return commander.level() >= openingLevel(name); }

Value answerIfOn(const Game& game, Commander& commander, const std::string& name,
                 const std::function<Value(const Run&)>& answer) {
  const auto run = runOf(game, commander, name);
  return run ? answer(*run) : refuseAsClosed(game, commander, name);
}

void addToLists(Game& game, const std::string& name, const Event& event) {
  const auto shownRun = [&game, name, event](Commander& commander) -> std::optional<Run> {
    if (!event.hasScreens && !commander["offers"][name].exists()) return {};
    // A card of the battle room tells at which level it opens, and so is shown below that level, too.
    if (event.list == List::BattleRoom && !isOpenTo(commander, name)) return presentRun(name, event.season, commander);
    const auto run = runOf(game, commander, name);
    return run && (!event.isListed || event.isListed(commander, *run)) ? run : std::nullopt;
  };
  game.onRecord("listed", [=](Commander& commander, Value& listed) {
    if (const auto run = shownRun(commander))
      listed[name] = run->end == Run::kNever ? Value::record() : Value::record({{"uptime", run->end}});
  });
  if (!event.mark) return;
  const bool isInGrid = event.list == List::Grid;
  game.onRecord(isInGrid ? "activity_list_status" : "red_point", [=](Commander& commander, Value& marks) {
    const auto run = isOpenTo(commander, name) ? shownRun(commander) : std::nullopt;
    const Mark mark = run ? event.mark(commander, *run) : Mark::None;
    if (mark != Mark::None) marks[name] = !isInGrid ? Value(1) : Value(mark == Mark::New ? "new" : "red");
  });
}

// The run that was on as this day began, if it ends today. A run that began when the commander joined waits while he is
// away, and so never ends on such a day.
std::optional<Run> runEndingToday(const Game& game, Commander& commander, const std::string& name) {
  const int64_t lastMoment = worldTime();
  const TimeStandsAt dayBegins(midnight());
  const auto run = runOf(game, commander, name);
  const bool isHere = dayOf(commander["last seen"].whole()) == today();
  const bool isOver = run && run->end <= lastMoment + 1 && (isHere || run->id != commander["joined"].whole());
  return isOver ? run : std::nullopt;
}

// The run that was on at `time`, if it is over by now; nothing if the commander's progress in that run is no longer
// kept.
std::optional<Run> runOverSince(const Game& game, Commander& commander, const std::string& name, int64_t time) {
  const int64_t now = worldTime();
  const TimeStandsAt then(time);
  const Value times = game.record("run of " + name, commander), &id = times["id"];
  const bool isKnown = commander["runs"][name] == id || commander["former run"][name]["id"] == id;
  return isKnown && times["end"].whole() <= now ? runOf(game, commander, name) : std::nullopt;
}

// Makes `id` the commander's present run. His progress in the run before is kept, for a payment that he made then may
// be confirmed only now.
void turnTo(Commander& commander, const std::string& name, const Value& id) {
  if (commander["runs"][name] == id) return;
  const Value former = commander["former run"][name];
  commander["former run"][name] =
      Value::record({{"id", commander["runs"][name]}, {"progress", commander["events"][name]}});
  commander["runs"][name] = id;
  commander["events"][name] = former["id"] == id ? former["progress"] : Value();
}
}  // namespace

void onEvent(Game& game, const std::string& name, Event event) {
  if (Commander nobody(game); game.record("events", nobody)[name].exists())
    throw std::logic_error("the event " + name + " is registered twice");
  game.onRecord("events", [name, list = event.list](Commander&, Value& lists) { lists[name] = int(list); });
  game.onRecord("run of " + name, [name, season = event.season](Commander& commander, Value& times) {
    if (const auto run = presentRun(name, season, commander))
      times = Value::record({{"start", run->start}, {"end", run->end}, {"id", run->id}});
  });
  addToLists(game, name, event);
  if (event.attempts)
    game.onRecord("attempts", [name, attempts = event.attempts](Commander& commander, Value& left) {
      if (isOpenTo(commander, name)) left[name] = Value::record({{"times", attempts(commander)}});
    });

  game.onRecord("info of " + name, [&game, name, info = event.info](Commander& commander, Value& reply) {
    reply = answerIfOn(game, commander, name, [&](const Run& run) {
      return Value::record({{"activity_info", info ? info(commander, run) : Value::record()}});
    });
  });
  if (event.taken)
    game.onRecord("holdings", [key = "taken of " + name, taken = event.taken](Commander& commander, Value& held) {
      held[key] = taken(commander);
    });
  if (event.unclaimed) {
    const auto take = [=](Commander& commander, const std::optional<Run>& run, Value& awards) {
      if (!run || (!event.hasScreens && !commander["offers"][name].exists())) return;
      const TimeStandsAt end(run->end - 1);
      for (const Value& award : event.unclaimed(commander, *run).items()) awards.add(award);
    };
    game.onRecord("unclaimed", [=, &game](Commander& commander, Value& awards) {
      take(commander, runEndingToday(game, commander, name), awards);
    });
    game.onRecord("earned late", [=, &game](Commander& commander, Value& late) {
      const Value present = commander["runs"][name];
      Value awards = late["awards"];
      take(commander, runOverSince(game, commander, name, late["time"].whole()), awards);
      late["awards"] = awards;
      turnTo(commander, name, present);
    });
  }
  if (!event.claim) return;
  game.onRecord("claim of " + name, [&game, name, claim = event.claim](Commander& commander, Value& call) {
    const Value p = call["p"];
    call["reply"] = answerIfOn(game, commander, name, [&](const Run& run) { return claim(commander, run, p); });
  });
}

std::optional<Run> runOf(const Game& game, Commander& commander, const std::string& name) {
  const Value times = game.record("run of " + name, commander);
  if (!times["start"].exists() || !isOpenTo(commander, name)) return {};
  // Older worlds hold the start of a run in place of its id.
  if (commander["runs"][name] == times["start"]) commander["runs"][name] = times["id"];
  turnTo(commander, name, times["id"]);
  return Run{times["start"].whole(), times["end"].whole(), times["id"].whole()};
}

int64_t daysPresent(Commander& commander, const std::string& name) {
  Value progress = commander["events"][name];
  if (progress["last day"].whole() < today()) {
    progress["last day"] = today();
    progress["days"] = progress["days"].whole() + 1;
    commander["events"][name] = progress;
  }
  return progress["days"].whole();
}

Value earnedLate(const Game& game, Commander& commander, int64_t time) {
  return game.record("earned late", commander, Value::record({{"time", time}, {"awards", Value::list()}}))["awards"];
}

Value refuseAsClosed(const Game& game, const Commander& commander, const std::string& name) {
  if (isOpenTo(commander, name)) return refuseAsOver(game);
  const std::string level = std::to_string(openingLevel(name));
  return game.refuse("This opens at level " + level + ".", level + "级开放。");
}

Value refuseAsOver(const Game& game) { return game.refuse("This event is over.", "活动已结束。"); }

Value refuseClaim(const Game& game, RewardStatus status) {
  if (status == RewardStatus::Claimed) return game.refuse(Refusal::kClaimed);
  return game.refuse("You haven't earned this reward yet.", "尚未达成领取条件。");
}

Value takenOnce(const Value& ids) {
  Value taken = Value::record();
  for (const Value& id : ids.items()) taken[id.text()] = 1;
  return taken;
}

int64_t openingLevel(const std::string& name) {
  for (const auto& [id, row] : table("gongneng_open").fields())
    if (row["e_name"].text() == name) return row["open_level"].whole();
  return 1;
}

}  // namespace events
