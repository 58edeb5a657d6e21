#include "award/AwardKind.h"
#include "award/GeneralTip.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "engine/Stage.h"
#include "rules/AwardType.h"
#include "rules/modules/Army.h"
#include "storage/StorageDialog.h"
#include "storage/StorageModel.h"
#include "storage/StorageService.h"

namespace storage {
using namespace award;

namespace {
void describe(const Value& award, ItemData& item) {
  const PropsEntity props(award["id"]);
  describeByRow(props.row, item);
  item.icon = props.getIcon();
  item.intro = props.desc();
  // The picture for the corner of the icon, which few items have.
  const std::string corner = "props/corner_" + props.id() + ".png";
  if (Stage::current().pictures->has(corner)) item.corner = {corner, {-12, 28}};
}

// The tip of an item. Some items only stand for something else, such as a card for the experience on it: then this is
// the tip of what is meant.
Own<Node> createTip(const ItemData& item) {
  const Value meant = PropsEntity(item.award["id"]).row["extra_tip"][0];
  const ItemData shown = meant.exists() ? getItemData(meant) : item;
  return shown.type == AwardType::STORAGE ? create<GeneralTip>(shown) : createTipContent(shown);
}
}  // namespace

void install() {
  onAward({AwardType::STORAGE},
          {.describe = describe,
           .credit = [](const Value& award) { model<StorageModel>().add(award["id"], award["num"].whole()); },
           .createTip = createTip});
  onState(LoginStep::Storage, [](const Value& reply) { model<StorageModel>().init(reply["main"]); });
  MainCommand::onOpen(ModuleType::STORAGE, [](const Value&) {
    StorageService::getPropList({login().life, [](const Value&) { showDialog<StorageDialog>(); }});
  });
  onHoldings("items", [] {
    Value held = Value::record();
    for (const auto& item : model<StorageModel>().totalList()) held[item->id()] = item->num();
    return held;
  });
}

}  // namespace storage
