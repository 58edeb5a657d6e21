#include <algorithm>

#include "standin/Game.h"
#include "standin/tank/Tanks.h"

namespace tank {
namespace {
Value newTank(int64_t tankId) {
  const Value noGear = Value::record({{"gun", 0}, {"bullet", 0}, {"armor", 0}, {"engine", 0}});
  return Value::record({{"tank_id", tankId},
                        {"level", 1},
                        {"exp", 0},
                        {"morale", 0},
                        {"is_train", 0},
                        {"train_pos", ""},
                        {"equip", noGear},
                        {"advance_level", 0},
                        {"reform_stage", 0}});
}

// The first tank of its kind opens its picture in the picture book.
void openPicture(Commander& commander, int64_t tankId) {
  const Value opened = commander["handbook"];
  if (std::ranges::count(opened.items(), Value(tankId))) return;
  commander["handbook"].add(tankId);
  commander.news["handbook"].add(tankId);
}

Value credit(Commander& commander, const Value& award) {
  Value awards = Value::list();
  for (Value piece : pieceGoods("tank", newTank).credit(commander, award).items()) {
    openPicture(commander, award["id"].whole());
    piece["tank"] = tankRecord(commander, piece["tank"]);
    awards.add(piece);
  }
  return awards;
}
}  // namespace

void install(Game& game) {
  game.onGoods(AwardType::TANK, {credit});
  game.onRecord("main", [](Commander& commander, Value& main) {
    main["tank"] = Value::list();
    for (const auto& [id, tank] : commander["tank"].fields()) main["tank"].add(tankRecord(commander, tank));
    main["handbook"] = commander["handbook"];
  });
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    held["tanks"] = holdingsOf(commander, "tank", {"tank_id", "level", "exp"});
  });
}

}  // namespace tank
