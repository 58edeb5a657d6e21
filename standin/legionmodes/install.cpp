/*
 * Installs the clan's boss and escort, and a skill page that shows the member's contribution and
 * lists each skill in the table at 0.
 */
#include "standin/Tables.h"
#include "standin/legionmodes/Boss.h"
#include "standin/legionmodes/Escort.h"

namespace legionmodes {
namespace {
Value skills(legion::Clan& clan, Commander& member, const Value&) {
  Value reply = Value::record({{"contribution", clan["members"][member.id()]["contribution"]}});
  for (const auto& [id, skill] : table("legion_skill").fields()) reply["skill_list"][id] = 0;  // no skill ever rises
  return reply;
}
}  // namespace

void install(Game& game) {
  installBoss(game);
  legion::onMemberMethod(game, "Legion.skill_main", skills);
  installEscort(game);
}

}  // namespace legionmodes
