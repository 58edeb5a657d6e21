// The daily review of troops: each kind can be reviewed once a day.
#include "rules/modules/Occasions.h"
#include "standin/Latest.h"
#include "standin/Tables.h"
#include "standin/games/Games.h"

namespace games {
using namespace events;

namespace {
constexpr size_t kLogLines = 8;

// Each kind has a counter of its own for the day, with the kind as part of its name.
bool hasReviewed(const Commander& commander, const std::string& kind) { return commander.today("reviews " + kind) > 0; }

int64_t reviewsLeft(const Commander& commander) {
  int64_t left = 0;
  // The negated bool adds 1 for a kind still to be reviewed and 0 for the others.
  for (const auto& [kind, row] : table("inspection").fields()) left += !hasReviewed(commander, kind);
  return left;
}

// The reply joins the log, which is the same for all commanders, with one field for each kind that
// is the commander's own: for a kind "2", `inspection2_num` is 1 while he can still review it
// today and 0 afterwards.
Value reviewsOf(const Game& game, const Commander& commander) {
  const Value& log = game.world.shared["review log"];
  Value reply = Value::record({{"list", log.exists() ? log : Value::list()}});
  for (const auto& [kind, row] : table("inspection").fields())
    reply["inspection" + kind + "_num"] = int(!hasReviewed(commander, kind));
  return reply;
}

// Both refusals come before the payment, so a refused review costs nothing, isn't counted and
// leaves no line in the log.
Value review(Game& game, Commander& commander, const std::string& kind) {
  const Value& row = table("inspection")[kind];
  if (!row.exists()) return game.refuse("There are no such troops.", "没有这支部队。");
  if (hasReviewed(commander, kind)) return game.refuse("You've already reviewed these troops today.", "今日已检阅。");
  commander.pay(row["cost"]);
  commander.countToday("reviews " + kind);
  const Value entry = Value::record({{"nickname", commander.nickname()}, {"type", row["id"]}});
  game.world.shared["review log"] = headedBy(entry, game.world.shared["review log"], kLogLines);
  // Built after the counting and the logging, so that the reply already shows this review.
  Value reply = reviewsOf(game, commander);
  reply["award"] = commander.receive(row["award"]);
  return reply;
}
}  // namespace

void addInspection(Game& game) {
  // The event has no `info` or `claim` here. Its screen and its reviews are served by the two
  // methods below, which are refused while it is off.
  onEvent(game, ModuleType::INSPECTION, {.list = List::BattleRoom, .attempts = reviewsLeft});
  onEventMethod(game, ModuleType::INSPECTION, "Inspection.getList",
                [&game](Commander& commander, const Value&) { return reviewsOf(game, commander); });
  onEventMethod(game, ModuleType::INSPECTION, "Inspection.set",
                [&game](Commander& commander, const Value& p) { return review(game, commander, p["type"].text()); });
}

}  // namespace games
