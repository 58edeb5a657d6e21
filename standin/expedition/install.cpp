/*
 * Connects the expedition to the game: its event, methods, shop, additions to records, and levers.
 * Each order registered through answer passes the same gate, which refuses it while the event
 * isn't running for the commander and otherwise makes sure that a run exists. The orders
 * themselves can therefore read the run without checking for it. The shop is registered apart from
 * them and doesn't pass this gate.
 */
#include "rules/FeatureAwards.h"
#include "rules/modules/Front.h"
#include "standin/events/Event.h"
#include "standin/exchange/Shop.h"
#include "standin/expedition/March.h"
#include "standin/expedition/Run.h"
#include "standin/garage/Lineup.h"

namespace expedition {
namespace {
// Registers a method of the expedition, which is refused below its opening level. A commander's first call begins his
// first run.
void answer(Game& game, const char* method, Value (*order)(const Game&, Commander&, const Value&)) {
  game.onMethod(method, [&game, order](Commander& commander, const Value& p) {
    // Checked first, so that a refused call doesn't begin a run.
    if (!events::runOf(game, commander, ModuleType::FIGHT_JAPAN))
      return events::refuseAsClosed(game, commander, ModuleType::FIGHT_JAPAN);
    // Later calls find the run and leave it alone; only a restart replaces it.
    if (!commander[kRun].exists()) beginRun(game, commander);
    return order(game, commander, p);
  });
}
}  // namespace

void install(Game& game) {
  events::onEvent(game, ModuleType::FIGHT_JAPAN, {.list = events::List::BattleRoom});
  answer(game, "expedition.getList", getList);
  answer(game, "Expedition.reStart", restart);
  answer(game, "Expedition.getFormation", getFormation);
  answer(game, "Expedition.fight", fight);
  answer(game, "Expedition.getAwards", openChest);
  answer(game, "Expedition.resurrection", revive);
  answer(game, "expedition.getEncourage", getEncourage);
  answer(game, "expedition.setEncourage", encourage);
  answer(game, "expedition.buyWhisky", buyWhisky);
  exchange::addShop(
      game, {"expedition_shop", "expedition.expeditionShop", "expedition.exchange", AwardType::EXPEDITION_COINS});
  game.onRecord(garage::formationOfType(Expedition::kFormation), tellFormation);
  // This rewrites the tanks already in the record, so the feature that puts them there has to be
  // installed earlier.
  game.onRecord("main", markServingTanks);
  game.onRecord("main", [](Commander& commander, Value& main) { main["total_morale"] = totalMorale(commander); });
  game.onRecord("holdings",
                [](Commander& commander, Value& held) { held["tanks of the expedition"] = servingTanks(commander); });

  game.onLever("march POSITION", "his expedition has come to that node, as his client sees when it next opens the map",
               [&game](Commander& commander, const Game::Words& words) {
                 // The node named is the next to be taken, so "march 5" means 4 stops passed. One
                 // more than the chain's length means that all are passed.
                 const int64_t passed = Value(words[0]).whole() - 1;
                 if (!commander[kRun].exists()) beginRun(game, commander);
                 commander[kRun]["passed"] = passed;
                 return passed >= 0 && passed <= std::ssize(chain());
               });
  game.onLever("wounded PERCENT", "so much blood is left to each tank of his expedition's formation",
               [](Commander& commander, const Game::Words& words) {
                 const double left = Value(words[0]).number() / 100;
                 // Replaces each tank's entry, so "wounded 40" leaves 0.4 of its blood, makes a
                 // wreck in the formation fit to fight again, and drops kept morale in favour of
                 // the tank's own.
                 for (const auto& [uniqueId, serves] : servingTanks(commander).fields())
                   commander[kRun]["tanks"][uniqueId] = Value::record({{"status", 0}, {"current_blood", left}});
                 return left > 0 && left <= 1;
               });
}

}  // namespace expedition
