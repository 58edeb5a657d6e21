// The playback of a match of the clan war's final: two clans duel on three tracks.
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "groupwar/BattleView.h"
#include "rules/modules/Clan.h"
#include "ui/BaseScene.h"
#include "ui/Modules.h"

namespace groupwar {

namespace {
constexpr TextId kNothingToShow = 70034_text;

void open(const Value& extendData) {
  const std::string key = extendData["war_key"].text();
  if (key.empty()) return hint(text(kNothingToShow));
  const auto match = std::make_shared<WarGroupModel>();
  Http::ask(
      "LegionFight.final_round", Value::record({{"legion_id_str", key}}),
      [match, key](const Value& reply) { match->initWarData(key, reply); },
      Modules::opening("war_group", BattleView::largePictures(), [match] { showScreen<BattleView>(*match); }));
}
}  // namespace

void install() { MainCommand::onOpen(ModuleType::WAR_GROUP, open); }

}  // namespace groupwar
