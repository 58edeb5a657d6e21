/*
 * Runs the special events: add() registers each Special with the event system and turns its
 * functions into handlers for looking, claiming and further methods. Each request gets a Visit
 * with the commander's progress, works on that, and has it written back to the commander's
 * "events". Claims and methods go through perform(), which stores the progress and joins the
 * event's record to the reply. The other functions are the tools that events share for marks, free
 * turns and rankings.
 */
#include "standin/specials/Special.h"

#include <algorithm>
#include <cmath>

#include "rules/AwardType.h"
#include "standin/Ranking.h"

namespace specials {
namespace {
constexpr size_t kRanked = 30;

Value perform(const Special& special, const Action& action, Visit visit, const Value& p, const char* recordIn) {
  Value reply = action(visit, p);
  // A refusal ends here, before the progress is stored, so marks and counts set in the visit are
  // dropped. Changes made to the commander directly are not undone.
  if (isRefusal(reply)) return reply;
  // The progress must be stored before the record is made: rankingBy() reads it from the
  // commanders, and would otherwise miss what this request has just added.
  visit.commander["events"][special.name] = visit.progress;
  const Value record = special.record(visit);
  if (recordIn) {
    reply[recordIn] = record;
  } else {
    // The record's fields are written last and replace fields of the same name in the action's
    // reply, so a record must not have one called `award`.
    for (const auto& [field, content] : record.fields()) reply[field] = content;
  }
  return reply;
}
}  // namespace

Value Visit::taken(std::string_view list) const { return progress[list].isList() ? progress[list] : Value::list(); }

bool Visit::hasTaken(const Value& id, std::string_view list) const {
  return std::ranges::count(progress[list].items(), id) > 0;
}

bool Visit::take(const Value& id, std::string_view list) {
  if (hasTaken(id, list)) return false;
  progress[list].add(id);
  return true;
}

int64_t Visit::freeLeft(int64_t perDay) const { return perDay - commander.today("free at " + name); }

int64_t Visit::payUnlessFree(int64_t perDay, int64_t diamonds) {
  // Free turns are counted per event and day at the commander, not in the progress.
  if (freeLeft(perDay) > 0) {
    commander.countToday("free at " + name);
    return 0;
  }
  commander.pay(AwardType::DIAMOND, diamonds);
  return diamonds;
}

Value Visit::ranking(const std::function<double(const Commander&)>& scoreOf) const {
  Ranking best;  // scores in hundredths, for some are money
  for (const auto& [id, player] : game.world.commanders)
    best.push_back({id, std::llround(100 * scoreOf(player)), player.nickname()});
  best = ranked(best);
  best.resize(std::min(best.size(), kRanked));
  Value rows = Value::list();
  for (const Standing& one : best)
    rows.add(Value::record(
        {{"rank", rows.size() + 1}, {"kid", one.id}, {"nickname", one.name}, {"score", one.score / 100.0}}));
  return rows;
}

// A commander's progress from an earlier run may still be there, so it counts only if the run he
// last took part in is this one.
Value Visit::rankingBy(const std::string& counter) const {
  return ranking([&](const Commander& player) {
    return player["runs"][name].whole() == run.id ? player["events"][name][counter].number() : 0;
  });
}

Value Visit::placeIn(const Value& ranking) const {
  for (const Value& row : ranking.items())
    if (row["kid"].whole() == commander.id()) return row["rank"];
  return {};
}

void add(Game& game, const Special& special) {
  // The handlers outlive this call, so they copy `special`; the game is held by reference and must
  // live as long as they do.
  const auto visitOf = [&game, name = special.name](Commander& commander, const Run& run) {
    return Visit{game, commander, name, run, commander["events"][name]};
  };
  events::Event event{.season = {.days = special.days, .every = 16, .shift = special.shift}, .hasScreens = false};
  event.info = [=](Commander& commander, const Run& run) {
    Visit visit = visitOf(commander, run);
    const Value record = special.record(visit);
    // Even a look can change the progress, for instance when the market is stocked or a new day
    // begins, so it is stored here too.
    commander["events"][special.name] = visit.progress;
    return record;
  };
  if (special.claim)
    event.claim = [=](Commander& commander, const Run& run, const Value& p) {
      return perform(special, special.claim, visitOf(commander, run), p, special.recordIn);
    };
  events::onEvent(game, special.name, event);

  for (const auto& method : special.methods)
    game.onMethod(method.first, [=, &game](Commander& commander, const Value& p) {
      const auto run = events::runOf(game, commander, special.name);
      return run ? perform(special, method.second, visitOf(commander, *run), p, nullptr)
                 : events::refuseAsClosed(game, commander, special.name);
    });
}

}  // namespace specials
