#include "standin/campaign/Fights.h"

#include "standin/Latest.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"

namespace campaign {
namespace {
constexpr size_t kListed = 5;
constexpr size_t kKept = 20;    // of all players and checkpoints together
constexpr int64_t kTried = 30;  // of the computer's commanders, each a level above the one before
constexpr char kShelf[] = "pass reports";
}  // namespace

battle::Fight fightFor(const Game& game, const Commander& attacker, const Value& checkpoint) {
  battle::Fight fight{.type = FightType::CAMPAIGN,
                      .left = battle::sideOf(game, attacker),
                      .right = battle::squadOf(game, "monster", checkpoint)};
  fight.right.nickname = battle::callSignOf(game, kHighestMonsterOwner - checkpoint["checkpoint_id"].whole());
  fight.ext["bg_id"] = checkpoint["bg_id"];
  return fight;
}

std::vector<Report> reportsFor(const Game& game, const Commander& reader, const Value& checkpoint) {
  const int64_t id = checkpoint["checkpoint_id"].whole();
  std::vector<Report> reports;
  for (const Value& kept : game.world.shared[kShelf].items())
    if (kept["checkpoint_id"].whole() == id && kept["kid"].whole() != reader.id() && reports.size() < kListed)
      reports.push_back({kept["kid"].whole(), battle::unpacked(kept["fight"])});

  // Theirs are fought anew for each question; with the same seed they end the same.
  for (int64_t above = 0; above < kTried && reports.size() < kListed; ++above) {
    const auto other = game.lookUp(battle::computerHeldOfLevel(checkpoint["level"].whole() + above, id + above));
    if (!other) continue;
    battle::Fight fight = fightFor(game, *other, checkpoint);
    fight.seed = id;
    if (battle::decide(fight).isWon()) reports.push_back({other->id(), fight});
  }
  return reports;
}

void keepReport(Game& game, const Value& checkpoint, const Report& report) {
  const Value kept = Value::record(
      {{"checkpoint_id", checkpoint["checkpoint_id"]}, {"kid", report.kid}, {"fight", battle::packed(report.fight)}});
  game.world.shared[kShelf] = headedBy(kept, game.world.shared[kShelf], kKept);
}

}  // namespace campaign
