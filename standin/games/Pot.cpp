// The pot. At three meals a day the player eats and then draws a prize from the pot: a row of the table pot_extract
// whose `groupid` is the number of the meal.
#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/games/Games.h"

namespace games {
using namespace events;

namespace {
// The order matters: potStatus adds the meal's counter to Served, so a count of 0 means Served, 1
// Eaten and 2 Drawn.
enum PotStatus { NoMeal, Served, Eaten, Drawn };
// The second hour is no longer part of the meal: the first lasts until 13:59.
constexpr std::pair<int64_t, int64_t> kMealHours[] = {{12, 14}, {17, 19}, {20, 23}};
constexpr int64_t kMealEnergy = 30;

int64_t presentMeal() {  // from 1; 0 between meals
  const int64_t hour = secondOfDay(worldTime()) / kHour;
  // `meal` is raised before each comparison, so the first pair of hours is meal 1. At 18:30 the
  // hour is 18, which gives meal 2.
  for (int64_t meal = 0; const auto& [from, until] : kMealHours)
    if (++meal; hour >= from && hour < until) return meal;
  return 0;
}
// A single counter for each meal holds both steps: eating raises it to 1, drawing the prize to 2.
std::string counterOf(int64_t meal) { return "meal " + std::to_string(meal); }
int64_t potStatus(const Commander& commander) {
  if (!presentMeal()) return NoMeal;
  return Served + commander.today(counterOf(presentMeal()));
}

Value potPrizes(int64_t meal) {
  Value rows = Value::list();
  for (const auto& [id, row] : table("pot_extract").fields())
    if (row["groupid"].whole() == meal) rows.add(row);
  return rows;
}

// Counting comes with the draw, so the meal moves on from Eaten whether the player draws himself
// or the prize is gathered as unclaimed. Callers must have checked that the meal is at Eaten, and
// must hand over the award themselves.
Value drawPrize(Commander& commander, int64_t meal) {
  commander.countToday(counterOf(meal));
  return commander.drawRow(potPrizes(meal))["award"];
}

Value potOf(const Commander& commander) {
  Value pot = Value::record({{"status", potStatus(commander)}, {"list", Value::list()}});
  // Of each prize only the first award is shown, even if the row holds more.
  for (const Value& row : potPrizes(presentMeal()).items()) pot["list"].add(row["award"][0]);
  return pot;
}
}  // namespace

void addPot(Game& game) {
  onEvent(game, ModuleType::POT, {.mark = [](Commander& commander, const Run&) {
            return redIf(potStatus(commander) == Served || potStatus(commander) == Eaten);
          }});
  onEventMethod(game, ModuleType::POT, "Pot.main", [](Commander& commander, const Value&) { return potOf(commander); });
  const auto refuseAsCleared = [&game] {
    return game.refuse("Meals are at noon, 5 PM and 8 PM.", "开饭时间是12点、17点和20点。");
  };
  onEventMethod(game, ModuleType::POT, "Pot.eat", [=, &game](Commander& commander, const Value&) {
    if (potStatus(commander) == NoMeal) return refuseAsCleared();
    // Without this check a second "eat" would raise the counter to Drawn and cost the player his
    // prize.
    if (potStatus(commander) != Served) return game.refuse("You've already eaten.", "你已经吃过了。");
    commander.countToday(counterOf(presentMeal()));
    commander.receive(AwardType::ENERGY, 0, kMealEnergy);
    return potOf(commander);
  });
  onEventMethod(game, ModuleType::POT, "Pot.getAward", [=, &game](Commander& commander, const Value&) {
    if (potStatus(commander) == NoMeal) return refuseAsCleared();
    if (potStatus(commander) != Eaten) return game.refuse("You get one pot after each meal.", "每餐之后可开一口锅。");
    // The prize is drawn before the reply is built, so `status` in it is already Drawn.
    const Value award = commander.receive(drawPrize(commander, presentMeal()));
    Value reply = potOf(commander);
    reply["award"] = award;
    return reply;
  });
  // Draws the prizes of meals that were eaten but whose pot wasn't opened. It reads each meal's
  // counter, because potStatus knows only the present meal. A meal that wasn't eaten brings
  // nothing, and drawPrize's counting keeps a second call from giving the same prize again.
  game.onRecord("unclaimed", [](Commander& commander, Value& awards) {
    for (int64_t meal = 1; meal <= std::ssize(kMealHours); ++meal)
      if (Served + commander.today(counterOf(meal)) == Eaten)
        for (const Value& award : drawPrize(commander, meal).items()) awards.add(award);
  });
}

}  // namespace games
