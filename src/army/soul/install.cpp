/*
 * Connects the souls to the rest of the client through callbacks for awards, login, replies, tank
 * bonuses, the opening of the module and the holdings. The callbacks fetch SoulModel when they
 * run, so they work on its state at that moment.
 */
#include "award/AwardKind.h"
#include "award/GeneralTip.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "core/TextUtil.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Army.h"
#include "soul/SoulModel.h"
#include "tank/Bonuses.h"
#include "tank/TankEntity.h"
#include "ui/Modules.h"

namespace soul {
using namespace award;

namespace {
void describe(const Value& award, ItemData& item) {
  const SoulEntity soul(award);
  Value row = soul.row();
  if (!row.exists()) return;
  item.icon = SoulModel::getSoulIconBySoulId(soul.soul_id);
  // A quality in the award overrides that of the table, unless it is 0. It must be set before
  // describeByRow() gets the row.
  if (const int64_t quality = award["quality"].whole()) row["quality"] = quality;
  describeByRow(row, item);
  if (award["name"].isText()) item.name = award["name"].text();
}

Own<Node> createTip(const ItemData& item) {
  const SoulEntity soul(item.award);
  const SoulEntity::Attr attr = soul.getAttr1();
  ItemData shown = item;
  shown.name += " Lv." + std::to_string(soul.level);
  // Per-mille values are shown as percent, so 120 becomes 12%, while others are shown as they are.
  shown.intro =
      attr.name + "+" + (Soul::isPerMille(soul.soulType()) ? numberText(attr.num / 10) + "%" : numberText(attr.num));
  return create<GeneralTip>(shown);
}
}  // namespace

void install() {
  onAward({AwardType::TYPE_SOUL}, {.describe = describe,
                                   .credit = [](const Value& award) { model<SoulModel>().addSoul(award["soul"]); },
                                   .record = "soul",
                                   .createTip = createTip});
  // The login reply has the whole set, so souls that it lacks are dropped; later replies go
  // through update(), which leaves the others alone.
  onState(LoginStep::Souls, [](const Value& reply) { model<SoulModel>().init(reply["main"]["soul"]); });
  onReply(ReplyStep::Soul, [](const Value& reply, const std::string&) {
    if (reply["soul"].exists()) model<SoulModel>().update(reply["soul"]);
  });
  tank::onBonus(
      [](const tank::TankEntity& tank) { return Soul::bonusOf(model<SoulModel>().getAttribute(tank.unique_id)); });
  // The downloadable module of the souls has no screens, so opening it only fetches its files.
  MainCommand::onOpen(ModuleType::SOUL, [](const Value& args) { Modules::start("soul", {}, args); });
  onHoldings("souls", [] {
    return holdingsOf(model<SoulModel>().list(), [](const SoulEntity& soul) {
      return recordOf(soul.soul_id, soul.level, soul.tank_unique_id, soul.pos);
    });
  });
}

}  // namespace soul
