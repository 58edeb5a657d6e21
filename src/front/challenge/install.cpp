/*
 * Registers the challenge modes under their module types. Each registration names the request that
 * fetches the mode's data, and then either the layouts with a function that opens the screen or
 * dialog, or the name of a module.
 */
#include "challenge/ClassicBattleView.h"
#include "challenge/InvadeDialog.h"
#include "challenge/Ladders.h"
#include "challenge/WorldBoss.h"
#include "core/ActivitiesCommand.h"
#include "core/MainCommand.h"
#include "events/Event.h"
#include "rules/modules/Front.h"

namespace challenge {
using events::onEvent;

void install() {
  onEvent(ModuleType::CLASSIC_BATTLE,
          {.fetch = ClassicBattleService::getlist,
           .layouts = {"csd/view/classicbattle/ClassicBattleView", "csd/view/classicbattle/ClassicBattleCard"},
           .open = [] { showScreen<ClassicBattleView>(); }});
  // The redirect handler ignores its argument and hands over to ActivitiesCommand under the same
  // module type, so this mode needs both registrations.
  MainCommand::onOpen(ModuleType::CLASSIC_BATTLE,
                      [](const Value&) { ActivitiesCommand::showActivity(ModuleType::CLASSIC_BATTLE); });
  onEvent(ModuleType::INVADE, {.fetch = InvadeService::main, .layouts = {"csd/view/invade/InvadeDialog"}, .open = [] {
                                 showDialog<InvadeDialog>();
                               }});

  // The fetch function here is one whose answer arrives later, so the registration only stores it
  // and nothing is requested while installing.
  onEvent(ModuleType::BOSS, {.fetch = WorldBossService::getList, .module = "worldboss", .isAtCamp = true});
  onEvent(ModuleType::SIGNLE_HERO, {.fetch = SingleHeroService::get, .module = "singlehero", .keepsCaller = true});
  onEvent(ModuleType::SOLDIERS_WAR, {.fetch = SoldiersWarService::get, .module = "soldiers_war", .keepsCaller = true});
  onEvent(ModuleType::SOUL_ROAD, {.fetch = SoulRoadService::get, .module = "soul_road", .keepsCaller = true});
}

}  // namespace challenge
