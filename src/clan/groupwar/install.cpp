// The playback of a match of the clan war's final, and of battles in teams: two sides duel on three tracks.
#include "award/AwardCommand.h"
#include "core/BaseModel.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "groupwar/BattleView.h"
#include "rules/modules/Clan.h"
#include "ui/MainScene.h"
#include "ui/Modules.h"

namespace groupwar {

namespace {
constexpr TextId kNothingToShow = 70034_text;

using Match = std::shared_ptr<WarGroupModel>;

Answer playing(const Match& match) {
  return Modules::opening("war_group", BattleView::largePictures(), [match] { showScreen<BattleView>(*match); });
}

void playFinal(const std::string& key) {
  const Match match = std::make_shared<WarGroupModel>();
  Http::ask(
      "LegionFight.final_round", Value::record({{"legion_id_str", key}}),
      [match, key](const Value& reply) { match->initWarData(key, reply); }, playing(match));
}

// Shows a team's battle, of which the server may tell at any moment.
void play(const Match& match) {
  if (match->fields.empty()) return award::AwardCommand::show(match->award);  // the server sent no duels to play
  playing(match).onSuccess({});
}

void open(const Value& extendData) {
  const Value &battle = extendData["battle"], &award = extendData["award"];
  if (battle.exists() || award.exists()) {
    const Match match = std::make_shared<WarGroupModel>();
    match->initWarData("", battle);
    match->setBattleAward(award);
    return whenPlayerIsFree(login().life, [match] { play(match); });
  }
  const std::string key = extendData["war_key"].text();
  key.empty() ? hint(text(kNothingToShow)) : playFinal(key);
}
}  // namespace

void install() { MainCommand::onOpen(ModuleType::WAR_GROUP, open); }

}  // namespace groupwar
