// Battles in teams: commanders fight the squads of a scene together, on the three tracks of a group war
// (legionwar/Contest.h). The client has no lobby for teams, so nobody founds one here; only tests send a team into
// battle, with the lever `groupbattle`.
#include <algorithm>

#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/Tongues.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Sides.h"
#include "standin/events/Event.h"
#include "standin/legionwar/Playback.h"

namespace groupbattles {
using legionwar::Fighter, legionwar::Team;

namespace {
enum TeamId { kOwn = 1, kEnemies };
constexpr int64_t kSquads = 6;          // in a scene; the team has as many commanders
constexpr int64_t kVeteranLevels = 20;  // the leader's companions are so many levels above the scene's last squad

Value scenes() {
  Value list = Value::list();
  for (const auto& [id, row] : table("group_battles_scene").fields())
    list.add(Value::record({{"scene_id", row["scene_id"]}, {"team_list", Value::list()}}));
  return list;
}

Fighter fighterOf(const Game& game, const Commander& commander) {
  return {commander.id(), kOwn, commander["baseinfo"]["headicon"].text(), battle::sideOf(game, commander)};
}

Team teamOf(const Game& game, const Commander& leader, int64_t level) {
  Team team{kOwn, leader.nickname() + inBoth("'s Team", "的小队"), {fighterOf(game, leader)}};
  for (int64_t number = 1; number < kSquads; ++number)
    team.fighters.push_back(fighterOf(game, *game.lookUp(battle::computerHeldOfLevel(level, number))));
  return team;
}

// The kind of tank that a monster looks like, which is the one with the same icon.
int64_t kindOf(const battle::Tank& monster) {
  for (const auto& [id, row] : table("tank").fields())
    if (row["icon"].whole() == monster.icon) return Value(id).whole();
  return 0;
}

Team enemiesOf(const Game& game, const Value& scene) {
  Team team{kEnemies, inBoth(scene["name"].text(), scene["name_cn"].text()), {}};
  for (const auto& [id, checkpoint] : table("group_battles_checkpoint").fields()) {
    if (checkpoint["scene_id"] != scene["scene_id"]) continue;
    Fighter squad{checkpoint["id"].whole(), kEnemies, "", battle::squadOf(game, "group_battles_monster", checkpoint)};
    squad.side.level = checkpoint["level"].whole();
    for (battle::Tank& tank : squad.side.tanks) tank.tankId = kindOf(tank);
    team.fighters.push_back(squad);
  }
  return team;
}

// Fights for a scene with a team under this leader. If the team wins, he gets all prizes of the scene.
Value fight(const Game& game, Commander& leader, const Value& scene) {
  Team enemies = enemiesOf(game, scene);
  const int64_t level =
      std::ranges::max(enemies.fighters, {}, [](const Fighter& squad) { return squad.side.level; }).side.level;
  const legionwar::Contest contest = legionwar::fightGroupWar(teamOf(game, leader, level + kVeteranLevels),
                                                              std::move(enemies), leader.draw(INT32_MAX));
  Value prizes = Value::list();
  if (contest.matches[0].isWon)
    for (const char* prize : {"award_1", "award_2", "award_3"})
      for (const Value& award : scene[prize].items()) prizes.add(award);
  return Value::record({{"type", 500},
                        {"award", leader.receive(prizes)},
                        {"battle", legionwar::playbackOf(contest, contest.matches[0])}});
}
}  // namespace

void install(Game& game) {
  events::onEvent(game, ModuleType::GROUP_BATTLES, {.list = events::List::BattleRoom, .hasScreens = false});
  game.onMethod("Groupbattles.get", [](Commander&, const Value&) { return Value::record({{"scene_list", scenes()}}); });
  game.onMethod("Groupbattles.join_team", [&game](Commander&, const Value&) {
    return game.refuse("This team no longer exists.", "该队伍已不存在。");
  });
  game.onLever("groupbattle SCENE", "his team has fought in that scene (1 to 6), and his client shows how",
               [&game](Commander& commander, const Game::Words& words) -> Game::Pulled {
                 const Value& scene = table("group_battles_scene")[words[0]];
                 if (!scene.exists()) return {false, "there is no such scene"};
                 if (!game.pushes.isOnline(commander.id())) return {false, "his client hears no pushes"};
                 if (!battle::sideOf(game, commander).isAlive()) return {false, "he has no tanks in his formation"};
                 const Value push = Value::record({{"content", fight(game, commander, scene)}});
                 game.pushes.toCommander(
                     commander.id(),
                     Value::record({{"m", "Groupbattles.group_battles_team_info"}, {"code", "OK"}, {"data", push}}));
                 return true;
               });
}

}  // namespace groupbattles
