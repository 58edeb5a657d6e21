#include "standin/Goods.h"

#include "standin/Game.h"
#include "standin/Garage.h"
#include "standin/Tables.h"

namespace {
constexpr const char* kComponents[] = {"gun", "bullet", "armor", "engine"};  // of gear, by its type from 1

// Where goods are kept that are merely counted: by the ids of their table.
const char* pileOf(int type) {
  switch (type) {
    case AwardType::EQUIP_FRAGMENT:
      return "equip_fragment";
    case AwardType::STORAGE:
      return "items";
    case AwardType::PASSENGER:
      return "passengers";
    case AwardType::PASSENGER_FRAGMENT:
      return "passenger_fragments";
    default:
      return nullptr;
  }
}

// Of the others each piece has an id and a record of its own.
struct Piece {
  const char* store;
  Value record;
};
Piece newPiece(int type, int64_t id) {
  switch (type) {
    case AwardType::TANK:
      return {"tank", newTank(id)};
    case AwardType::EQUIP:
      return {"equip", Value::record({{"equip_id", id}, {"level", 1}, {"tank_unique_id", 0}, {"silver", 0}})};
    case AwardType::ALLOY_1:
    case AwardType::ALLOY_2:
    case AwardType::ALLOY_3:
      return {"alloy", Value::record({{"alloy_id", type - AwardType::ALLOY_1 + 1},
                                      {"level", id},
                                      {"exp", 0},
                                      {"pos", ""},
                                      {"equip_unique_id", 0}})};
    case AwardType::TYPE_SOUL:
      return {"soul", Value::record({{"soul_id", id}, {"level", 1}, {"tank_unique_id", 0}, {"pos", ""}})};
    default:
      return {};
  }
}

Value listOf(const Value& records) {
  Value list = Value::list();
  for (const auto& [id, record] : records.fields()) list.add(record);
  return list;
}
}  // namespace

Value receiveGoods(Commander& commander, const Value& award) {
  const int type = int(award["type"].whole());
  const int64_t id = award["id"].whole(), count = award["num"].whole();
  if (const char* pile = pileOf(type)) {
    const std::string key = std::to_string(id);
    const int64_t held = commander[pile][key].whole();
    commander[pile][key] = held + count;
    return Value::list({award});
  }
  Value awards = Value::list();
  for (int64_t number = 0; number < count; ++number) {
    auto [store, record] = newPiece(type, id);
    if (!store) break;
    const int64_t uniqueId = commander["pieces"].whole() + 1;
    commander["pieces"] = uniqueId;
    record["unique_id"] = uniqueId;
    commander[store][std::to_string(uniqueId)] = record;
    if (type == AwardType::TANK) openPicture(commander, id);
    awards.add(Value::record({{"type", type},
                              {"id", id},
                              {"num", 1},
                              {store, type == AwardType::TANK ? tankRecord(commander, record) : record}}));
  }
  return awards;
}

void installGoods(Game& game) {
  game.onRecord("main", [](Commander& commander, Value& main) {
    for (const char* component : kComponents) main["equip"][component] = Value::list();
    for (const auto& [id, piece] : commander["equip"].fields())
      main["equip"][kComponents[table("equip")[piece["equip_id"].text()]["type"].whole(1) - 1]].add(piece);
    main["equip_fragment"] = Value::list();
    for (const auto& [id, count] : commander["equip_fragment"].fields())
      main["equip_fragment"].add(Value::record({{"equip_id", Value(id).whole()}, {"num", count}}));
    main["alloy"] = listOf(commander["alloy"]);
    main["soul"] = listOf(commander["soul"]);
  });
}
