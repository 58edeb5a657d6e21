/*
 * Keeps a commander's technologies and turns them into replies, tank bonuses and counts. A request
 * looks up the record, checks it against the commander's level, changes a copy and hands it to
 * keep, which stores it and reports the deed. What a level costs and gives comes from the table
 * `technology_value` through TechnologyLevel. The functions that give technologies away write
 * their records directly, so they report no deed.
 */
#include "standin/technology/Technology.h"

#include "rules/AwardType.h"
#include "rules/Technology.h"
#include "standin/Tables.h"

namespace technology {
namespace {
Value recordOf(int64_t id, int64_t level) {
  return Value::record({{"id", id}, {"level", level}, {"current_level_exp", 0}});
}

TechnologyLevel levelOf(const Value& technology) {
  return {table("technology_value"), technology["id"].whole(), technology["level"].whole()};
}

// Saves a technology that has changed, and reports the deed. The result is the reply.
Value keep(Commander& commander, const Value& technology, std::string_view deed) {
  // Stored before the deed is told, so that whoever reacts to the deed finds the new level in the
  // commander.
  commander["technology"][technology["id"].text()] = technology;
  commander.did(deed, 1, technology);
  return Value::record({{"list", Value::list({technology})}});
}
}  // namespace

Value getList(Commander& commander, const Value&) {
  return Value::record({{"list", piecesOf(commander, "technology")}});
}

Value activate(const Game& game, Commander& commander, const Value& p) {
  const int64_t id = p["id"].whole();
  const Value& row = table("technology_type")[id];
  // An id without a row in the table gets the same refusal as a level that is too low.
  if (!row.exists() || commander.level() < row["level"].whole())
    return game.refuse("Still locked. Raise your commander level.", "该科技尚未解锁，请先提升指挥官等级。");
  if (commander["technology"][id].exists()) return game.refuse("This technology is already active.", "该科技已激活。");
  return keep(commander, recordOf(id, 1), kActivated);
}

Value research(const Game& game, Commander& commander, const Value& p) {
  // This is a copy: a refusal further down leaves the commander's record as it was, and only keep
  // writes it back.
  Value technology = commander["technology"][p["id"].whole()];
  if (!technology.exists()) return game.refuse("Activate this technology first.", "请先激活该科技。");
  const int64_t level = technology["level"].whole();
  if (level >= commander.level())
    return game.refuse("At its limit. Raise your commander level.", "科技等级已达上限，请先提升指挥官等级。");

  const TechnologyLevel present = levelOf(technology);
  commander.pay(AwardType::TECHNOLOGY_HAMMER, present.books);
  const int64_t exp = technology["current_level_exp"].whole() + present.books * TechnologyLevel::kExpOfBook;
  // One research raises the level by one at most, and what is left over counts towards the next.
  // If the level needs 100 and the sum comes to 120, the level rises and 20 remain; at 80 the
  // level stays and all 80 are kept.
  const bool rises = exp >= present.exp;
  technology["level"] = level + rises;
  technology["current_level_exp"] = rises ? exp - present.exp : exp;
  return keep(commander, technology, kResearched);
}

int64_t researchesLeft(const Commander& commander) {
  int64_t researches = 0;
  for (const auto& [id, row] : table("technology_type").fields()) {
    if (commander.level() < row["level"].whole()) continue;
    // The `&` belongs to `held` alone; `technology` is a copy. One that isn't active yet counts as
    // level 1 without experience, just as activate would create it.
    const Value &held = commander["technology"][id], technology = held.exists() ? held : recordOf(row["id"].whole(), 1);
    int64_t exp = technology["current_level_exp"].whole();
    for (int64_t level = technology["level"].whole(); level < commander.level(); ++level) {
      const TechnologyLevel next{table("technology_value"), technology["id"].whole(), level};
      // Plays the researches through. If a level needs 100 and each research gives 40, it takes
      // three (40, 80, 120), and 20 go on to the next level.
      for (; exp < next.exp; ++researches) exp += next.books * TechnologyLevel::kExpOfBook;
      exp -= next.exp;
    }
  }
  return researches;
}

// The tank plays no part: whatever technologies the owner has add up to the same sum for each of
// his tanks.
TankBonus bonusOf(const Commander& owner, const Value&) {
  TankBonus sum;
  for (const auto& [id, technology] : owner["technology"].fields()) sum += levelOf(technology).bonus();
  return sum;
}

Value levelsOf(const Commander& commander) {
  Value levels = Value::record();
  for (const auto& [id, technology] : commander["technology"].fields()) levels[id] = technology["level"];
  return levels;
}

void furnishTechnology(Commander& commander) {
  constexpr int64_t kCaughtUp = 60;  // from this level on, the technologies given here have the commander's own level
  // Multiplies before it divides, as whole numbers would lose the fraction. Level 30 gives 30 * 30
  // / 60 = 15, level 60 gives 60, and level 80 gives 80 * 60 / 60 = 80. Below level 8 the result
  // is 0, which is raised to 1 further down.
  const int64_t level = commander.level() * std::min(commander.level(), kCaughtUp) / kCaughtUp;
  for (const auto& [id, row] : table("technology_type").fields())
    if (commander.level() >= row["level"].whole())
      commander["technology"][id] = recordOf(row["id"].whole(), std::max<int64_t>(level, 1));
}

bool giveTechnology(Commander& commander, const Game::Words& words) {
  const Value technology = recordOf(Value(words[0]).whole(), Value(words[1]).whole());
  commander["technology"][technology["id"].text()] = technology;
  // Tells whether the table has this technology at this level.
  return levelOf(technology).exists();
}

}  // namespace technology
