#include "challenge/install.h"

#include "challenge/ClassicBattleView.h"
#include "challenge/InvadeDialog.h"
#include "challenge/Ladders.h"
#include "challenge/WorldBoss.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "events/Event.h"

namespace challenge {
using events::onEvent;

namespace {
void openClassicBattles() {
  showScreen<ClassicBattleView>();
  guideGate().nextTiggerGuide();
}

void openInvasion() {
  showDialog<InvadeDialog>();
  guideGate().nextTiggerGuide();
}
}  // namespace

void install() {
  onEvent(ModuleType::CLASSIC_BATTLE, {.fetch = ClassicBattleService::getlist, .open = openClassicBattles});
  MainCommand::onOpen(ModuleType::CLASSIC_BATTLE, [](const Value&) {
    ClassicBattleService::getlist({login().life, [](const Value&) { showScreen<ClassicBattleView>(); }});
  });
  onEvent(ModuleType::INVADE, {.fetch = InvadeService::main, .open = openInvasion});

  onEvent(ModuleType::BOSS, {.fetch = WorldBossService::getList, .module = "worldboss"});
  onEvent(ModuleType::SIGNLE_HERO, {.fetch = SingleHeroService::get, .module = "singlehero"});
  onEvent(ModuleType::SOLDIERS_WAR, {.fetch = SoldiersWarService::get, .module = "soldiers_war"});
  onEvent(ModuleType::SOUL_ROAD, {.fetch = SoulRoadService::get, .module = "soul_road"});
}

}  // namespace challenge
