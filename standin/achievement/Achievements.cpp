/*
 * Grants and raises the stars of tank sets and turns pictures and stars into a bonus for tanks.
 * reachAchievements gives first stars, starUp sells further ones, and furnishStars sets them by
 * level. These write commander["achieve"], which bonusOf and the functions that fill replies read.
 */
#include "standin/achievement/Achievements.h"

#include <algorithm>

#include "rules/Manual.h"
#include "standin/Tables.h"

namespace achievement {

bool reachAchievements(Commander& commander) {
  if (commander.level() < table("gongneng_open")[Manual::kAchievementsFunction]["open_level"].whole()) return false;
  const Value pictures = commander["handbook"];
  const auto isOwned = [&](int64_t kind) { return std::ranges::count(pictures.items(), Value(kind)) > 0; };
  bool isAnyNew = false;
  for (const auto& [id, row] : table("achievement").fields()) {
    // A set that has a star already is skipped, since writing 1 again would take back the stars
    // bought in starUp.
    if (commander["achieve"][id].exists() || !std::ranges::all_of(Manual::tanksOf(row), isOwned)) continue;
    commander["achieve"][id] = 1;
    isAnyNew = true;
  }
  return isAnyNew;
}

void furnishStars(Commander& commander) {
  constexpr int64_t kFirst = 60, kLevelsOfStar = 30;
  // The loop below raises stars that exist, so completed sets must get their first one before it.
  reachAchievements(commander);
  const Manual manual(table);
  // The loop runs over a copy, because its body writes to commander["achieve"].
  for (const Value reached = commander["achieve"]; const auto& [id, star] : reached.fields()) {
    // At level 125 this is 1 + 65 / 30 = 3. The count then falls to the highest star up to there
    // that the manual has.
    int64_t stars = 1 + (commander.level() - kFirst) / kLevelsOfStar;
    while (!manual.starOf(Value(id).whole(), stars).exists()) --stars;
    commander["achieve"][id] = stars;
  }
}

TankBonus bonusOf(const Commander& owner, const Value&) {
  return Manual::bonusOf(Manual(table).totalsOf(owner["handbook"], owner["achieve"]));
}

Value starsOf(const Commander& commander) {
  return commander["achieve"].exists() ? commander["achieve"] : Value::record();
}

// The client reads `achieve` only if the reply also has a `handbook`, and takes all that a `handbook` lists for new: so
// it gets an empty one.
void tellStars(const Commander& commander, Value& reply) {
  if (!reply["handbook"].exists()) reply["handbook"] = Value::list();
  reply["achieve"] = starsOf(commander);
}

Value wholeManual(Commander& commander) {
  commander.news.remove("handbook");  // holds only the new pictures, and would replace the whole list in the reply
  Value reply = Value::record({{"handbook", commander["handbook"]}});
  tellStars(commander, reply);
  return reply;
}

Value starUp(const Game& game, Commander& commander, int64_t id) {
  const Manual manual(table);
  const int64_t star = commander["achieve"][id].whole();
  if (!star) return game.refuse("Complete this set of tanks first.", "请先集齐这组战车。");
  if (!manual.starOf(id, star + 1).exists())
    return game.refuse("This achievement already has all its stars.", "该成就已达最高星级。");
  // The price of a step stands in the row of the star he has: going from 2 to 3 costs what row 2
  // says.
  const Value& price = manual.starOf(id, star);
  commander.pay(int(price["up_type"].whole()), price["up_val"].whole());
  commander["achieve"][std::to_string(id)] = star + 1;
  commander.did(kStarredUp, 1, Value::record({{"achieve_id", id}, {"star", star + 1}}));
  Value reply = Value::record({{"star", star + 1}});
  tellStars(commander, reply);
  return reply;
}

void tellHoldings(const Commander& commander, Value& held) {
  held["pictures"] = Value::record();
  // The list of kinds becomes a record with the kinds as keys: 3 and 7 give {"3": 1, "7": 1}.
  for (const Value& kind : commander["handbook"].items()) held["pictures"][kind.text()] = 1;
  held["achievements"] = starsOf(commander);
}

}  // namespace achievement
