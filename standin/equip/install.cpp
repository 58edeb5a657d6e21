// Gear, its fragments, and alloys.
#include "standin/Game.h"
#include "standin/Tables.h"

namespace equip {
namespace {
constexpr const char* kComponents[] = {"gun", "bullet", "armor", "engine"};  // of gear, by its type from 1

Value newGear(int64_t id) {
  return Value::record({{"equip_id", id}, {"level", 1}, {"tank_unique_id", 0}, {"silver", 0}});
}

Value newAlloy(int kind, int64_t level) {
  return Value::record({{"alloy_id", kind}, {"level", level}, {"exp", 0}, {"pos", ""}, {"equip_unique_id", 0}});
}
}  // namespace

void install(Game& game) {
  game.onGoods(AwardType::EQUIP, pieceGoods("equip", newGear));
  game.onGoods(AwardType::EQUIP_FRAGMENT, countedGoods("equip_fragment"));
  for (const int kind : {1, 2, 3})
    game.onGoods(AwardType::ALLOY_1 + kind - 1, pieceGoods("alloy", std::bind_front(newAlloy, kind)));

  game.onRecord("main", [](Commander& commander, Value& main) {
    for (const char* component : kComponents) main["equip"][component] = Value::list();
    for (const auto& [id, piece] : commander["equip"].fields())
      main["equip"][kComponents[table("equip")[piece["equip_id"].text()]["type"].whole(1) - 1]].add(piece);
    main["equip_fragment"] = Value::list();
    for (const auto& [id, count] : commander["equip_fragment"].fields())
      main["equip_fragment"].add(Value::record({{"equip_id", Value(id).whole()}, {"num", count}}));
    main["alloy"] = piecesOf(commander, "alloy");
    for (const char* field : {"equip_type", "equip_quality", "equip_grow_ratio", "equip_compose_num"})
      main["constant"][field] = Value::record();
  });
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    held["gear"] = holdingsOf(commander, "equip", {"equip_id", "level", "tank_unique_id"});
    held["alloys"] = holdingsOf(commander, "alloy", {"alloy_id", "level", "exp", "equip_unique_id", "pos"});
    held["fragments"] = Value::record();
    for (const auto& [id, count] : commander["equip_fragment"].fields()) held["fragments"][id] = count;
  });
}

}  // namespace equip
