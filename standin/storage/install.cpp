/*
 * Hooks the item counts into the game: awards of type STORAGE are credited to them, the props
 * methods list, use and sell them, and the records tell them.
 */
#include "rules/AwardType.h"
#include "standin/storage/Items.h"

namespace storage {

void install(Game& game) {
  game.onGoods(AwardType::STORAGE, countedGoods("items"));
  game.onRecord("main", [](Commander& commander, Value& main) {
    // Grouped by kind here; "holdings" takes the plain counts by id.
    for (const auto& [kind, items] : itemsOf(commander).fields()) main[kind] = items;
  });
  game.onMethod("props.getPropsList", getPropsList);
  game.onMethod("props.useprops", use);
  game.onMethod("props.sell", sell);
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    held["items"] = Value::record();
    for (const auto& [id, count] : commander["items"].fields()) held["items"][id] = count;
  });
}

}  // namespace storage
