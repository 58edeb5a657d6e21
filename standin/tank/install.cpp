/*
 * Connects tanks to the game: crediting them as awards, furnishing newcomers, telling them in
 * records, and two levers for tests. The install function clears the registered bonuses first, so
 * features that add bonuses must be installed after it. Awards and levers put new tanks into the
 * garage through addTank, as furnishing does, so all get their unique id and manual entry in the
 * same way.
 */
#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/tank/Tanks.h"

namespace tank {
namespace {
constexpr int64_t kMostTanksAtOnce = 2000;

// Each tank is told as an award of its own, since each has its own record: an award of three gives
// three entries with a count of 1. An unknown kind gives an empty list.
Value credit(const Game& game, Commander& commander, const Value& award) {
  const int64_t tankId = award["id"].whole();
  Value awards = Value::list();
  if (!table("tank")[tankId].exists()) return awards;
  for (int64_t number = 0; number < award["num"].whole(); ++number) {
    const int64_t uniqueId = addTank(commander, tankId);
    Value told = awardOf(AwardType::TANK, tankId, 1);
    // Read back from the garage, because only the kept tank has its unique id.
    told["tank"] = tankRecord(game, commander, commander["tank"][uniqueId]);
    awards.add(told);
  }
  return awards;
}

void tellHoldings(const Commander& commander, Value& held) {
  held["tanks"] = Value::record();
  for (const auto& [uniqueId, tank] : commander["tank"].fields()) {
    for (const char* field : {"tank_id", "level", "exp", "advance_level", "reform_stage", "is_train", "equip"})
      held["tanks"][uniqueId][field] = tank[field];
    // The total as the owner's client reckons it, without the bonuses that count only in fights.
    held["tanks"][uniqueId]["total"] = shownTotalOf(commander, tank).asRecord();
  }
  held["formation"] = Value::record();
  // Unlike formationOf, this doesn't tell locked positions from empty ones.
  for (int position = 1; position <= kPositions; ++position)
    held["formation"][positionKey(position)] = tankAt(commander, position)["unique_id"].whole();
  held["fight power"] = commander["baseinfo"]["fight_power"];
}

// --- Levers, which are commands for tests

// Gives the commander so many more tanks: of all kinds in the tank manual in turn, and of all levels up to his own.
void addMany(Commander& commander, int64_t count) {
  std::vector<int64_t> kinds;
  for (const auto& [id, row] : table("tank").fields())
    if (row["is_tujian"].flag()) kinds.push_back(row["tank_id"].whole());
  // Kinds and levels advance together, the levels in steps of 7 that wrap around: for a commander
  // of level 10 they are 1, 8, 5, 2, 9 and so on.
  for (int64_t number = 0; number < count; ++number)
    addTank(commander, kinds[number % kinds.size()], 1 + number * 7 % commander.level());
}

void installLevers(Game& game) {
  // Shared by the lever, which sets it, and the newcomer hook, which reads it; both outlive this
  // function. It affects only commanders who begin after the lever was used.
  const auto spare = std::make_shared<int64_t>(0);
  game.onNewcomer([spare](Commander& commander) { addMany(commander, *spare); });
  game.onLever("tanks COUNT", "newcomers have so many more tanks, of all kinds", [spare](const Game::Words& words) {
    const int64_t count = Value(words[0]).whole(-1);
    if (count < 0 || count > kMostTanksAtOnce) return false;
    return *spare = count, true;
  });
  game.onLever("tank POSITION FIELD VALUE",
               "changes the tank there, as his client sees at its next login: `1 tank_id 27`, `1 advance_level 5`",
               [](Commander& commander, const Game::Words& words) {
                 Value tank = tankAt(commander, int(Value(words[0]).whole()));
                 // Only number fields that the tank already has can be changed, so an empty
                 // position, a misspelt field and `equip` are refused. The unique id is refused
                 // because the tank is kept under it.
                 if (!tank[words[1]].isNumber() || words[1] == "unique_id") return false;
                 tank[words[1]] = Value(words[2]).whole();
                 // The tank from tankAt is a copy, so the change must be put back.
                 commander["tank"][tank["unique_id"].text()] = tank;
                 return rowOf(tank).exists();
               });
}
}  // namespace

void install(Game& game) {
  forgetBonuses();
  game.onGoods(AwardType::TANK, {std::bind_front(credit, std::cref(game))});
  game.onNewcomer(furnishGarage);
  game.onRecord("baseinfo",
                [](Commander& commander, Value& baseinfo) { baseinfo["fight_power"] = fightPower(commander); });
  game.onRecord("main", [&game](Commander& commander, Value& main) {
    main["tank"] = Value::list();
    for (const auto& [id, tank] : commander["tank"].fields()) main["tank"].add(tankRecord(game, commander, tank));
    main["formation"] = formationOf(commander);
    main["handbook"] = commander["handbook"];
  });
  game.onRecord("holdings", tellHoldings);
  installLevers(game);
}

}  // namespace tank
