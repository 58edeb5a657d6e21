/*
 * Registers tanks as awards and keeps GarageModel up to date from login, awards and the handbook.
 * An award is described from the table of tanks, then drawn as a card or a small picture.
 */
#include "tank/install.h"

#include "award/AwardKind.h"
#include "base/Text.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/ReplySteps.h"
#include "tank/GarageModel.h"
#include "tank/ItemCard.h"
#include "tank/Pictures.h"
#include "tank/TankItem.h"

namespace tank {
using namespace award;

namespace {
void describe(const Value& award, ItemData& item) {
  const Value& tank = tankRowOf(award);
  describeByRow(tank, item);
  // An unknown tank gets no picture paths from here.
  if (!tank.exists()) return;
  // Reads the quality after describeByRow() has worked on the item; quality 3 gives bg3.png.
  item.bg = fillIn("tank/bg/bg%d.png", item.quality);
  item.icon = fillIn("tank/icon/icon_t%d.png", tank["icon"]);
}

Own<Node> createView(const ItemData& item, AwardStyle style) {
  // Any style but Card gives the small picture.
  return style == AwardStyle::Card ? create<ItemCard>(item) : create<TankItem>(item);
}
}  // namespace

void install() {
  onAward({AwardType::TANK}, {.describe = describe,
                              .credit = [](const Value& award) { model<GarageModel>().add(award["tank"]); },
                              .record = "tank",
                              .createView = createView});
  onLogin(LoginStep::Garage,
          [](const Value& reply) { model<GarageModel>().totalTanks.updateAll(reply["main"]["tank"]); });
  onReply(ReplyStep::Handbook, [](const Value& reply, const std::string&) {
    // An empty handbook leaves the earlier list in place, which GarageModel::add() uses to tell
    // new kinds.
    if (reply["handbook"].size()) model<GarageModel>().picAddList = reply["handbook"];
  });
  onHoldings("tanks", [] {
    return holdingsOf(model<GarageModel>().totalTanks,
                      [](const TankEntity& tank) { return recordOf(tank.tank_id, tank.level, tank.exp); });
  });
}

}  // namespace tank
