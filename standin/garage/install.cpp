// The formation in which a commander's tanks stand, and how strong it is.
#include "rules/Formation.h"
#include "standin/Game.h"
#include "standin/tank/Tanks.h"

namespace garage {
namespace {
constexpr int kFirstTanks[] = {2, 3, 4};
constexpr int64_t kRatingForLevel = 92;  // what a tank's level adds to its attack, its defence and a fifth of its blood

Value formationOf(const Commander& commander) {
  Value formation = Value::record();
  for (size_t number = 0; number < kPositionLevels.size(); ++number) {
    const std::string position = "p_" + std::to_string(number + 1);
    const bool isOpen = commander.level() >= kPositionLevels[number];
    formation[position] = isOpen ? commander["formation"][position].whole() : -1;
  }
  return formation;
}

int64_t fightPowerOf(const Commander& commander) {
  int64_t power = 0;
  for (const auto& [position, uniqueId] : commander["formation"].fields()) {
    const Value tank = tank::tankRecord(commander, commander["tank"][uniqueId.text()]);
    power += tank["attack"].whole() + tank["defense"].whole() + tank["blood"].whole() / 5;
    power += tank["level"].whole() * kRatingForLevel;
  }
  return power;
}

// A newcomer gets three tanks, which stand in the positions that his level has opened.
void equipNewcomer(Commander& commander) {
  size_t position = 0;
  for (const int tankId : kFirstTanks) {
    const Value uniqueId = commander.receive(AwardType::TANK, tankId, 1)[0]["tank"]["unique_id"];
    if (commander.level() >= kPositionLevels[position++])
      commander["formation"]["p_" + std::to_string(position)] = uniqueId;
  }
  commander["baseinfo"]["fight_power"] = fightPowerOf(commander);
}
}  // namespace

void install(Game& game) {
  game.onNewcomer(equipNewcomer);
  game.onRecord("main", [](Commander& commander, Value& main) {
    commander["baseinfo"]["fight_power"] = fightPowerOf(commander);
    main["formation"] = formationOf(commander);
    main["total_morale"] = 0;
  });
}

}  // namespace garage
