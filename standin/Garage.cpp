/*
 * Gives commanders their tanks and describes tanks, formation and fight power for the client. A
 * commander stores only what is his own about a tank; tankRecord joins this with the model's row
 * in the table whenever it is shown or rated. installGarage hooks into the record "main", where a
 * commander without tanks is equipped before anything is computed from them.
 */
#include "standin/Garage.h"

#include <algorithm>

#include "rules/Formation.h"
#include "standin/Game.h"
#include "standin/Tables.h"

namespace {
constexpr int kFirstTanks[] = {2, 3, 4};
constexpr int64_t kRatingForLevel = 92;  // what a tank's level adds to its attack, its defence and a fifth of its blood

// A position that the commander's level hasn't opened yet is told as -1, whatever is stored for
// it.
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
    const Value tank = tankRecord(commander, commander["tank"][uniqueId.text()]);
    // A tank with attack 100, defence 50, blood 304 and level 3 counts 100 + 50 + 60 + 3 * 92 =
    // 486; the division drops the remainder.
    power += tank["attack"].whole() + tank["defense"].whole() + tank["blood"].whole() / 5;
    power += tank["level"].whole() * kRatingForLevel;
  }
  return power;
}

// A newcomer gets three tanks, two of which find a place.
void equipNewcomer(Commander& commander) {
  for (const int tankId : kFirstTanks)
    commander.receive(Value::list({Value::record({{"type", AwardType::TANK}, {"id", tankId}, {"num", 1}})}));
  for (const auto& [uniqueId, tank] : commander["tank"].fields()) {
    // The size is also the number of places taken: the first tank goes to p_1, the second to p_2,
    // and the third finds the size at 2 and stays out.
    const size_t position = commander["formation"].size();
    if (position < 2) commander["formation"]["p_" + std::to_string(position + 1)] = Value(uniqueId).whole();
  }
}
}  // namespace

Value newTank(int64_t tankId) {
  const Value noGear = Value::record({{"gun", 0}, {"bullet", 0}, {"armor", 0}, {"engine", 0}});
  return Value::record({{"tank_id", tankId},
                        {"level", 1},
                        {"exp", 0},
                        {"morale", 0},
                        {"is_train", 0},
                        {"train_pos", ""},
                        {"equip", noGear},
                        {"advance_level", 0},
                        {"reform_stage", 0}});
}

// Opening a picture again changes nothing, so neither the handbook nor the news lists it twice.
void openPicture(Commander& commander, int64_t tankId) {
  const Value opened = commander["handbook"];
  if (std::ranges::count(opened.items(), Value(tankId))) return;
  commander["handbook"].add(tankId);
  commander.news["handbook"].add(tankId);
}

// Works on a copy. The model's values replace fields of the same name and are not written back to
// the stored tank.
Value tankRecord(const Commander& owner, const Value& tank) {
  const Value& model = table("tank")[tank["tank_id"].text()];
  Value record = tank;
  record["kid"] = owner.id();
  record["name"] = model["name"].text();
  for (const char* field : {"type", "quality", "attack", "defense", "blood", "crit_hurt", "wear", "anti_wear",
                            "talent_id", "common_skill_id", "compat_skill_id"})
    record[field] = model[field].whole();
  return record;
}

void installGarage(Game& game) {
  game.onRecord("main", [](Commander& commander, Value& main) {
    // Must come first, so that the fight power, the list and the formation below include the new
    // tanks.
    if (!commander["tank"].exists()) equipNewcomer(commander);
    commander["baseinfo"]["fight_power"] = fightPowerOf(commander);
    main["tank"] = Value::list();
    for (const auto& [id, tank] : commander["tank"].fields()) main["tank"].add(tankRecord(commander, tank));
    main["formation"] = formationOf(commander);
    main["total_morale"] = 0;
    main["handbook"] = commander["handbook"];
  });
}
