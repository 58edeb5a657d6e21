#include "tank/install.h"

#include "award/AwardKind.h"
#include "base/Text.h"
#include "tank/ItemCard.h"
#include "tank/Pictures.h"
#include "tank/TankItem.h"

namespace {
void describe(const Value& award, ItemData& item) {
  const Value& tank = tankRowOf(award);
  describeByRow(tank, item);
  if (!tank.exists()) return;
  item.bg = fillIn("tank/bg/bg%d.png", item.quality);
  item.icon = fillIn("tank/icon/icon_t%d.png", tank["icon"]);
}

Own<Node> createView(const ItemData& item, AwardStyle style) {
  return style == AwardStyle::Card ? create<ItemCard>(item) : create<TankItem>(item);
}
}  // namespace

void tank::install() { onAward({AwardType::TANK}, {.describe = describe, .createView = createView}); }
