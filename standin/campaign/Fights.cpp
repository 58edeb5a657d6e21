#include "standin/campaign/Fights.h"

#include <algorithm>

#include "standin/Latest.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"

namespace campaign {
namespace {
constexpr size_t kListed = 5;
constexpr size_t kKept = 20;  // reports, of all players and checkpoints together
constexpr char kShelf[] = "pass reports";
// Which of the computer's commanders try a checkpoint: kTryOfEachLevel of each level, from kLevelsBelow levels
// below the checkpoint's to kLevelsAbove above it.
constexpr int64_t kTryOfEachLevel = 6, kLevelsBelow = 10, kLevelsAbove = 30;

// The reports of the weakest winners, who fought with the least fight power: a reader learns more from these than from
// winners who were simply strong.
std::vector<Report> weakest(std::vector<Report> reports, size_t most) {
  std::ranges::stable_sort(reports, {}, [](const Report& report) { return report.fight.left.fightPower(); });
  if (reports.size() > most) reports.erase(reports.begin() + std::ptrdiff_t(most), reports.end());
  return reports;
}
}  // namespace

battle::Fight fightFor(const Game& game, const Commander& attacker, const Value& checkpoint) {
  battle::Fight fight{.type = FightType::CAMPAIGN,
                      .left = battle::sideOf(game, attacker),
                      .right = battle::squadOf(game, "monster", checkpoint)};
  fight.right.nickname = game.say("Enemy Armor", "敌军装甲部队");
  fight.ext["bg_id"] = checkpoint["bg_id"];
  return fight;
}

std::vector<Report> reportsFor(const Game& game, const Commander& reader, const Value& checkpoint) {
  const int64_t id = checkpoint["checkpoint_id"].whole(), level = checkpoint["level"].whole();
  std::vector<Report> players, others;
  for (const Value& kept : game.world.shared[kShelf].items())
    if (kept["checkpoint_id"].whole() == id && kept["kid"].whole() != reader.id())
      players.push_back({kept["kid"].whole(), battle::unpacked(kept["fight"])});
  players = weakest(std::move(players), kListed);

  // The computer's commanders fight anew each time the reports are asked for; with the same seed their fights end the
  // same.
  const size_t room = kListed - players.size();
  for (int64_t at = std::max<int64_t>(level - kLevelsBelow, 1); at < level + kLevelsAbove && others.size() < room; ++at)
    for (int64_t number = id; number < id + kTryOfEachLevel; ++number) {
      const auto other = game.lookUp(battle::computerHeldOfLevel(at, number));
      if (!other) continue;
      battle::Fight fight = fightFor(game, *other, checkpoint);
      fight.seed = id;
      if (battle::decide(fight).isWon()) others.push_back({other->id(), fight});
    }
  for (Report& report : weakest(std::move(others), room)) players.push_back(std::move(report));
  return players;
}

void keepReport(Game& game, const Value& checkpoint, const Report& report) {
  const Value kept = Value::record(
      {{"checkpoint_id", checkpoint["checkpoint_id"]}, {"kid", report.kid}, {"fight", battle::packed(report.fight)}});
  game.world.shared[kShelf] =
      headedBy(kept, game.world.shared[kShelf], kKept, [](const Value& report) { return report["kid"].whole(); });
}

}  // namespace campaign
