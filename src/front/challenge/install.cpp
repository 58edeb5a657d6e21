#include "challenge/ClassicBattleView.h"
#include "challenge/InvadeDialog.h"
#include "challenge/Ladders.h"
#include "challenge/WorldBoss.h"
#include "core/MainCommand.h"
#include "events/Event.h"
#include "rules/modules/Front.h"

namespace challenge {
using events::onEvent;

void install() {
  const auto fetchClassicBattles = events::withPictures(
      ClassicBattleService::getlist,
      {"Resources/classicbattle/JDZ_2.jpg", "Resources/classicbattle/JDZ_1.jpg", "Resources/classicbattle/frame.png"});
  onEvent(ModuleType::CLASSIC_BATTLE, {.fetch = fetchClassicBattles, .open = [] { showScreen<ClassicBattleView>(); }});
  MainCommand::onOpen(ModuleType::CLASSIC_BATTLE, [fetchClassicBattles](const Value&) {
    fetchClassicBattles({login().life, [](const Value&) { showScreen<ClassicBattleView>(); }});
  });
  onEvent(ModuleType::INVADE, {.fetch = events::withPictures(InvadeService::main, {"Resources/invade/field.jpg"}),
                               .open = [] { showDialog<InvadeDialog>(); }});

  onEvent(ModuleType::BOSS, {.fetch = WorldBossService::getList, .module = "worldboss", .isAtCamp = true});
  onEvent(ModuleType::SIGNLE_HERO, {.fetch = SingleHeroService::get, .module = "singlehero", .keepsCaller = true});
  onEvent(ModuleType::SOLDIERS_WAR, {.fetch = SoldiersWarService::get, .module = "soldiers_war", .keepsCaller = true});
  onEvent(ModuleType::SOUL_ROAD, {.fetch = SoulRoadService::get, .module = "soul_road", .keepsCaller = true});
}

}  // namespace challenge
