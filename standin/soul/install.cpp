// The souls that a commander owns.
#include "standin/Game.h"

namespace soul {

void install(Game& game) {
  game.onGoods(AwardType::TYPE_SOUL, pieceGoods("soul", [](int64_t id) {
                 return Value::record({{"soul_id", id}, {"level", 1}, {"tank_unique_id", 0}, {"pos", ""}});
               }));
  game.onRecord("main", [](Commander& commander, Value& main) { main["soul"] = piecesOf(commander, "soul"); });
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    held["souls"] = holdingsOf(commander, "soul", {"soul_id", "level", "tank_unique_id", "pos"});
  });
}

}  // namespace soul
