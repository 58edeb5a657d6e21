#include "rules/modules/Occasions.h"
#include "standin/specials/Special.h"

namespace specials {

namespace {
// Events whose rules come with modules that don't exist yet. Until then their lists are empty.
void addUnbegun(Game& game) {
  using namespace ModuleType;
  const auto record = [](Visit& visit) { return visit.times(); };
  add(game, {BEAT_ENEMY, 15, record, {}, nullptr, {{"beatenemy.get", justLook}}});
  for (const auto& [mode, method] :
       {std::pair{FAME, "fame.getList"}, {OFFER_A_REWARD, "offerareward.get"}, {WAR_PICTURE, "warpicture.get"}}) {
    events::onEvent(game, mode, {.list = events::List::BattleRoom, .hasScreens = false});
    game.onMethod(method, [](Commander&, const Value&) { return Value::record({{"list", Value::list()}}); });
  }
}
}  // namespace

void install(Game& game) {
  addOffers(game);
  addDraws(game);
  addSharing(game);
  addWarAid(game);
  addUnbegun(game);
}

}  // namespace specials
