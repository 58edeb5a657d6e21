/*
 * Registers the challenge modes as events, each with a function that fetches its data. Classic
 * battles and the invasion also bring their own function to open them, while the other modes name
 * a module. Classic battles can be opened by a main command too, which uses the same fetch.
 */
#include "challenge/install.h"

#include "challenge/ClassicBattleView.h"
#include "challenge/InvadeDialog.h"
#include "challenge/Ladders.h"
#include "challenge/WorldBoss.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"
#include "events/Event.h"

namespace challenge {
using events::onEvent;

namespace {
// The background is too large to be read while the screen opens.
void fetchClassicBattles(Answer answer) {
  // Nobody waits for the picture: the list is requested at once, and its answer may come first.
  Stage::current().pictures->load("Resources/classicbattle/JDZ_2.jpg", login().life, {});
  ClassicBattleService::getlist(std::move(answer));
}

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
  onEvent(ModuleType::CLASSIC_BATTLE, {.fetch = fetchClassicBattles, .open = openClassicBattles});
  // Unlike the event's way in, this one shows the screen without moving the triggered guide on.
  MainCommand::onOpen(ModuleType::CLASSIC_BATTLE, [](const Value&) {
    fetchClassicBattles({login().life, [](const Value&) { showScreen<ClassicBattleView>(); }});
  });
  onEvent(ModuleType::INVADE, {.fetch = InvadeService::main, .open = openInvasion});

  onEvent(ModuleType::BOSS, {.fetch = WorldBossService::getList, .module = "worldboss"});
  onEvent(ModuleType::SIGNLE_HERO, {.fetch = SingleHeroService::get, .module = "singlehero"});
  onEvent(ModuleType::SOLDIERS_WAR, {.fetch = SoldiersWarService::get, .module = "soldiers_war"});
  onEvent(ModuleType::SOUL_ROAD, {.fetch = SoulRoadService::get, .module = "soul_road"});
}

}  // namespace challenge
