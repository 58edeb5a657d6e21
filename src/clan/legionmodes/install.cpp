// A clan's escort, boss and skills. This client has no screens for them.
#include "events/Event.h"
#include "legion/LegionService.h"
#include "legionmodes/Carray.h"
#include "legionmodes/LegionBoss.h"
#include "rules/modules/Clan.h"

namespace legionmodes {

void install() {
  events::onEvent(ModuleType::CARRAY, {.fetch = CarrayService::init, .module = "carray", .keepsCaller = true});
  events::onEvent(ModuleType::LEGION_BOSS,
                  {.fetch = LegionBossService::get, .module = "legion_boss", .keepsCaller = true, .isAtCamp = true});
  events::onEvent(
      ModuleType::LEGION_SKILL,
      {.fetch = legion::LegionService::getSkillMain, .module = "legion_skill", .keepsCaller = true, .isAtCamp = true});
}

}  // namespace legionmodes
