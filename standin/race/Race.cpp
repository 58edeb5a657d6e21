#include "standin/race/Race.h"

#include <ctime>

#include "rules/FeatureAwards.h"
#include "standin/Clock.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/mail/Mail.h"

namespace race {
using namespace Race;

namespace {
int64_t timeIn(const Value& race, int64_t secondOfWeek) {
  const int64_t local = race["week"].whole() * kWeek - kThursday * kDay + secondOfWeek;
  return local - zoneShift(local);
}

Value newRace(int64_t week) {
  Value order = Value::list();
  for (int64_t i = 0; i < kEntrants; ++i) order.add(battle::computerHeldOfLevel(48 + (i * 7 + week) % kEntrants, week));
  return Value::record({{"week", week}, {"step", 0}, {"order", order}});
}

void fightGames(Game& game, Value& race) {
  const Value order = race["order"], lineups = race["lineups"];
  for (int64_t pair = 0; pair < pairsIn(stepOf(race).round); ++pair) {
    const Value left = order[2 * pair], right = order[2 * pair + 1];
    Value played =
        Value::record({{"id", gameId(race, pair)}, {"step", race["step"]}, {"left", left}, {"right", right}});
    for (const Value& kid : {left, right})
      if (lineups[kid.text()].exists()) played["lineups"][kid.text()] = lineups[kid.text()];
    const battle::Fight fight = fightOf(game, played);
    const Value winner = battle::decide(fight).isWon() == isLeftFirst(stepOf(race).game) ? left : right;
    played["winner"] = winner;
    race["games"][played["id"].text()] = played;
    for (const auto& [backer, backed] : race["backers"].fields())
      if (Commander* he = game.world.find(std::stoll(backer)); he && backed == winner)
        he->receive(AwardType::ARENA_COIN, 0, kCoinsOfABacker);
  }
  race.remove("backers");
}

// The round's winners go to the front.
void promote(Value& race) {
  const int64_t round = stepOf(race).round;
  const auto entrants = race["order"].items();
  std::vector<Value> order(entrants.begin(), entrants.end());
  std::stable_partition(order.begin(), order.begin() + 2 * pairsIn(round), [&](const Value& kid) {
    return winsOf(race, kid.whole(), round) >= (round == kFinalRound ? 2 : 1);
  });
  race["order"] = Value::list();
  for (const Value& kid : order) race["order"].add(kid);
}

void honour(Game& game, Value& race) {
  race.remove("lineups");
  game.world.shared["races"][std::to_string(monthOf(race))] = race;
  for (int64_t rank = 1; rank <= kEntrants; ++rank) {
    const int64_t coins = rank == 1 ? 1000 : rank == 2 ? 700 : rank <= 4 ? 500 : rank <= 8 ? 300 : 150;
    if (Commander* he = game.world.find(race["order"][rank - 1].whole()))
      mail::send(game, *he, mail::Occasion::GreatestRaceRank, rank,
                 Value::list({awardOf(AwardType::ARENA_COIN, 0, coins)}));
  }
}

void finishStep(Game& game, Value& race) {
  const Step &step = stepOf(race), &next = schedule()[race["step"].whole() + 1];
  if (step.action == ACTION_READY) fightGames(game, race);
  if (step.action == ACTION_READY && next.status != STATUS_MATCH) promote(race);
  race["step"] = race["step"].whole() + 1;
  if (next.status == STATUS_RANK) honour(game, race);
}
}  // namespace

const std::vector<Step>& schedule() {
  static const std::vector<Step> all = [] {
    std::vector<Step> steps{{4 * kDay + 20 * kHour, STATUS_SIGN_UP}};
    const auto then = [&](int64_t minutes, Status status, int64_t round, Action action = ACTION_NONE,
                          int64_t game = 0) {
      steps.push_back({steps.back().end + minutes * kMinute, status, round, action, game});
    };
    then(10, STATUS_GROUP, 0);
    for (int64_t round = 0; round < kFinalRound; ++round) {
      then(1, STATUS_MATCH, round, ACTION_GROUP);
      then(5, STATUS_MATCH, round, ACTION_READY);
      then(4, STATUS_PROMOTION, round + 1);
    }
    for (int64_t game = 1; game <= 3; ++game) {
      then(2, STATUS_MATCH, kFinalRound, game == 1 ? ACTION_GROUP : ACTION_WAIT, game);
      then(5, STATUS_MATCH, kFinalRound, ACTION_READY, game);
    }
    steps.push_back({kWeek - 2 * kHour, STATUS_RANK, kFinalRound});
    steps.push_back({kWeek, STATUS_SUSPEND, kFinalRound});
    return steps;
  }();
  return all;
}

int64_t endOfStep(const Value& race) { return timeIn(race, stepOf(race).end); }

int64_t monthOf(const Value& race) {
  const std::time_t friday = timeIn(race, schedule().front().end);
  return std::localtime(&friday)->tm_mon + 1;
}

int64_t winsOf(const Value& race, int64_t kid, int64_t fromRound) {
  int64_t wins = 0;
  for (const auto& [id, played] : race["games"].fields())
    wins += played["winner"].whole() == kid && stepOf(played).round >= fromRound;
  return wins;
}

Value currentRace(Game& game) {
  Value race = game.world.shared["race"];
  if (!race.exists()) race = newRace(thisWeek());
  while (endOfStep(race) <= worldTime()) {
    if (stepOf(race).status != STATUS_SUSPEND) {
      finishStep(game, race);
    } else {
      race = newRace(std::max(thisWeek(), race["week"].whole() + 1));
    }
  }
  game.world.shared["race"] = race;
  return race;
}

Value raceOfMonth(const Game& game, int64_t month) { return game.world.shared["races"][std::to_string(month)]; }

battle::Fight fightOf(const Game& game, const Value& played) {
  const auto sideOf = [&](const Value& kid) {
    const Value& lineup = played["lineups"][kid.text()];
    return lineup.exists() ? battle::unpacked(lineup).left : battle::sideOf(game, *game.lookUp(kid.whole()));
  };
  battle::Fight fight{.left = sideOf(played["left"]), .right = sideOf(played["right"]), .seed = played["id"].whole()};
  if (!isLeftFirst(stepOf(played).game)) std::swap(fight.left, fight.right);
  fight.whenTimeIsUp = battle::Verdict::Defeat;
  return fight;
}

}  // namespace race
