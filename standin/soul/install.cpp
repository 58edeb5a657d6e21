/*
 * Makes souls a part of the game: a kind of goods, a bonus for tanks, and the methods by which the
 * client handles them. Requests that concern one soul share a wrapper, which looks the soul up
 * before the order runs. The tank code gets the bonuses through callbacks, which sum the mounted
 * souls anew at each call.
 */
#include "rules/FeatureAwards.h"
#include "standin/soul/Souls.h"
#include "standin/tank/Tanks.h"

namespace soul {

void install(Game& game) {
  game.onGoods(AwardType::TYPE_SOUL, pieceGoods("soul", [](int64_t id) {
                 return Value::record({{"soul_id", id}, {"level", 1}, {"tank_unique_id", 0}, {"pos", ""}});
               }));
  tank::onBonus([](const Commander& owner, const Value& tank) {
    return Soul::bonusOf(sumsOf(owner, tank["unique_id"].whole()));
  });
  // Morale is given for the fight as a whole number, rounded down from the sum.
  tank::onFightBonus([](const Commander& owner, const Value& tank) {
    return TankBonus{.morale = double(roundedDown(sumsOf(owner, tank["unique_id"].whole())[Soul::Morale]))};
  });

  // Orders can rely on a soul that exists. `order` is captured by value, because the handler is
  // called after this function has returned; a reference to the parameter would dangle.
  const auto onSoul = [&game](const char* method, auto order) {
    game.onMethod(method, [&game, order](Commander& commander, const Value& p) {
      const Value soul = commander["soul"][p["unique_id"].whole()];
      return soul.exists() ? order(game, commander, soul, p) : refuseUnknown(game);
    });
  };
  onSoul("soul.load", load);
  onSoul("soul.unload", unload);
  onSoul("soul.upgrade", upgrade);
  // Takes a list of ids, so it can't use onSoul; dismantle looks up each soul itself.
  game.onMethod("soul.apart",
                [&game](Commander& commander, const Value& p) { return dismantle(game, commander, p["unique_ids"]); });

  game.onRecord("reply", freeStranded);
  game.onRecord("main", [](Commander& commander, Value& main) { main["soul"] = piecesOf(commander, "soul"); });
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    held["souls"] = holdingsOf(commander, "soul", {"soul_id", "level", "tank_unique_id", "pos"});
  });
  game.onLever("soul ID LEVEL", "such a soul lies in the next slot of his first tank", mountNewSoul);
}

}  // namespace soul
