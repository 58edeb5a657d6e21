/*
 * Connects tanks with the rest of the client through callbacks that `install` registers. As an
 * award, a tank gets its description, its credit to the garage, its tip and its view from here. At
 * login the garage is filled from the reply, and the holdings report tanks, formation and fight
 * power. The callbacks fetch the garage model when they run, so `install` itself reads no player
 * data.
 */
#include "award/AwardKind.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "tank/GarageModel.h"
#include "tank/ItemCard.h"
#include "tank/TankItem.h"
#include "tank/TankTip.h"

namespace tank {
using namespace award;

namespace {
void describe(const Value& award, ItemData& item) {
  const TankPtr tank = tankOfAward(award);
  // An unknown tank leaves `item` as it came.
  if (!tank->tankConfig().exists()) return;
  // Goes first, so that the tank's own name, background and icon have the last word.
  describeByRow(tank->tankConfig(), item);
  item.name = tank->name();
  item.bg = tank->getIconBg();
  item.icon = tank->getIcon();
}

Own<Node> createView(const ItemData& item, AwardStyle style) {
  return style == AwardStyle::Card ? create<ItemCard>(item) : create<TankItem>(item);
}

Value heldOf(const TankEntity& tank) {
  Value held = recordOf(tank.tank_id, tank.level, tank.exp, tank.advance_level, tank.reform_stage, tank.equip);
  // Written as a number, 0 or 1, not as a boolean.
  held["is_train"] = int(tank.is_train());
  held["total"] = tank.total().asRecord();
  return held;
}

Value standingTanks() {
  // Positions without a tank have no entry.
  Value standing = Value::record();
  for (const TankPtr& tank : model<GarageModel>().selectedTanks())
    standing[positionKey(tank->formation_id)] = tank->unique_id();
  return standing;
}

}  // namespace

void install() {
  onAward({AwardType::TANK},
          {.describe = describe,
           .credit = [](const Value& award) { model<GarageModel>().addTank(award["tank"]); },
           .record = "tank",
           .createTip = [](const ItemData& item) { return create<TankTip>(*tankOfAward(item.award)); },
           .createView = createView});
  onState(LoginStep::Garage, [](const Value& reply) { model<GarageModel>().init(reply["main"]); });
  onHoldings("tanks", [] { return holdingsOf(model<GarageModel>().tanks(), heldOf); });
  onHoldings("formation", standingTanks);
  onHoldings("fight power", [] { return player::commander().fightPower(); });
}

}  // namespace tank
