/*
 * Handles the opening of the module WAR_GROUP: requests the war's final round, puts the reply into
 * WarGroupModel and shows BattleView.
 */
#include "groupwar/install.h"

#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "groupwar/BattleView.h"
#include "ui/BaseScene.h"
#include "ui/Modules.h"

namespace groupwar {

namespace {
constexpr TextId kNothingToShow = 70034_text;

void open(const Value& extendData) {
  // Without a `war_key` there is nothing to request, so the player gets a hint.
  if (!extendData["war_key"].exists()) return hint(text(kNothingToShow));
  Http::send(
      "LegionFight.final_round", Value::record({{"legion_id_str", extendData["war_key"]}}),
      [](const Value& reply) { model<WarGroupModel>().initWarData(reply); },
      Modules::opening("war_group", {BattleView::kGround}, [] { showScreen<BattleView>(); }));
}
}  // namespace

void install() { MainCommand::onOpen(ModuleType::WAR_GROUP, open); }

}  // namespace groupwar
