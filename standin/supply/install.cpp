// The supplies of the main city. Some are free and come back with time; further ones cost diamonds.
#include <algorithm>

#include "rules/AwardType.h"
#include "rules/Supply.h"
#include "standin/Game.h"
#include "standin/Tables.h"
#include "standin/supply/Supply.h"

namespace supply {
namespace {
// Also the count for a commander who has nothing kept in `left` yet.
constexpr int64_t kLimit = 10;
constexpr int64_t kPeriod = 1800;  // seconds until one more free supply is there
constexpr char kBought[] = "paid supplies";
constexpr int kSpecial = 2;

// The kept pair is only a starting point: the present count follows from it, the period and the
// limit. Nothing is written back here, so read the count through this function and not from
// `left`.
Stock freeOnes(const Commander& commander) {
  const Value& supply = commander["supply"];
  return grown({supply["left"].whole(kLimit), supply["since"].whole()}, kPeriod, kLimit);
}

void setFreeOnes(Commander& commander, Stock stock) {
  commander["supply"]["left"] = stock.count;
  commander["supply"]["since"] = stock.since;
}

Value stateOf(const Commander& commander) {
  return Value::record({{"supply_num", freeOnes(commander).count},
                        {"supply_uplimit", kLimit},
                        {"strong_supply", commander.today(kBought)}});
}

Value takeSupply(Commander& commander) {
  const Stock free = freeOnes(commander);
  if (free.count > 0) {
    // Keeps the `since` that came with the grown count instead of setting the present time, so
    // that taking a supply doesn't itself restart the wait.
    setFreeOnes(commander, {free.count - 1, free.since});
  } else {
    // The price goes by the paid supplies before this one, so it must be read before countToday:
    // the day's first costs priceAfter(0).
    commander.pay(AwardType::DIAMOND, Supply::priceAfter(commander.today(kBought)));
    commander.countToday(kBought);
  }

  const Value event = commander.drawRow(table("supply"));
  const int64_t level = commander.level();
  // At level 10 that is 900 + 1000 = 1900 silver.
  const Value silver = awardOf(AwardType::SILVER, 0, 900 + 100 * level);
  // Only a special event brings the award of its own row; with the others the silver is given.
  const Value award = event["event_type"].whole() == kSpecial ? event["award"] : Value::list({silver});
  // Read after the taking, so the reply tells what is left.
  Value reply = stateOf(commander);
  reply["id"] = event["id"];
  reply["award"] = commander.receive(award);
  // Goes by the level from before the award, even if the award has raised it.
  commander.learn(20 * level);
  commander.did(kTookSupply);
  return reply;
}
}  // namespace

void install(Game& game) {
  game.onMethod("supply.show", [](Commander& commander, const Value&) { return stateOf(commander); });
  game.onMethod("supply.supply", [](Commander& commander, const Value&) { return takeSupply(commander); });
  game.onRecord("main", [](Commander& commander, Value& main) {
    main["supply_num"] = freeOnes(commander).count;
    main["supply_uplimit"] = kLimit;
  });
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    held["free supplies"] = freeOnes(commander).count;
    held["paid supplies"] = commander.today(kBought);
  });
  game.onRecord("red_point", [](Commander& commander, Value& dots) { dots["supply"] = freeOnes(commander).count; });
  game.onLever("supply COUNT", "so many free supplies are left", [](Commander& commander, const Game::Words& words) {
    // Growth starts from now, or time gone by would add to the count at once.
    setFreeOnes(commander, {Value(words[0]).whole(), worldTime()});
    return freeOnes(commander).count >= 0;
  });
}

}  // namespace supply
