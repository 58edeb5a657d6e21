/*
 * Runs the weekly race as a row of timed steps. A race moves on when somebody asks for it:
 * currentRace then finishes each step whose time is over, in order. The end of sign-up draws the
 * pairs, the end of a fighting step fights them and moves the winners forward, and the end of the
 * final's last game gives out prizes and adds the race to the hall of fame. A game's record keeps
 * what fightOf needs to set the fight up again.
 */
#include "standin/race/Race.h"

#include <algorithm>
#include <ctime>
#include <numeric>
#include <ranges>
#include <set>

#include "rules/FeatureAwards.h"
#include "standin/Clock.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Dice.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/mail/Mail.h"

namespace race {
using namespace Race;

namespace {
// Races go on while nobody plays: those of the last kRemembered weeks are fought afterwards, for the hall of fame shows
// twelve months.
constexpr int64_t kRemembered = 48;
// In a new world, the races of so many past weeks are fought at once, so that the hall shows heroes of the last month.
constexpr int64_t kRunBefore = 9;

int64_t timeIn(const Value& race, int64_t secondOfWeek) {
  return timeOn(race["week"].whole() * 7 - kThursday + secondOfWeek / kDay, secondOfWeek % kDay);
}

Value newRace(const Game& game, int64_t week) {
  Value race = Value::record({{"week", week}, {"step", 0}, {"order", Value::list()}});
  fillField(game, race);
  return race;
}

// Draws who meets whom. Players are paired with the computer's commanders as long as there are enough of those.
void drawPairs(Value& race) {
  battle::Dice dice(race["week"].whole());
  const auto entrants = race["order"].items();
  std::vector<Value> order(entrants.begin(), entrants.end()), drawn(kEntrants);
  const auto shuffle = [&dice](auto& list) {
    for (int64_t left = std::ssize(list); left > 1; --left) std::swap(list[left - 1], list[dice.below(left)]);
  };
  shuffle(order);
  std::ranges::stable_partition(order, [](const Value& kid) { return kid.whole() >= kFirstPlayerId; });
  std::vector<int64_t> pairs(kEntrants / 2);
  std::iota(pairs.begin(), pairs.end(), 0);
  shuffle(pairs);
  // With the players in front, place i meets place 15 - i, so up to eight players each get a
  // computer's commander. Of ten players, those at places 6 and 9 meet, and those at 7 and 8.
  // `pairs` and `side` scatter the matches over the draw.
  for (int64_t i = 0; i < kEntrants / 2; ++i) {
    const int64_t side = dice.below(2);
    drawn[2 * pairs[i] + side] = order[i];
    drawn[2 * pairs[i] + 1 - side] = order[kEntrants - 1 - i];
  }
  race["order"] = Value::list();
  for (const Value& kid : drawn) race["order"].add(kid);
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
    // The verdict is about the fight's own left side, and fightOf swaps the sides if the right one
    // goes first. If it does and wins, true == false picks `right`.
    const Value winner = battle::decide(fight).isWon() == isLeftFirst(stepOf(race).game) ? left : right;
    played["winner"] = winner;
    race["games"][played["id"].text()] = played;
    for (const auto& [backer, backed] : race["backers"].fields())
      if (Commander* commander = game.world.find(std::stoll(backer)); commander && backed == winner)
        commander->receive(AwardType::ARENA_COIN, 0, kCoinsOfABacker);
  }
  // Support counts for a single game. If it stayed, a backer could be paid again for the next one,
  // and couldn't choose anew.
  race.remove("backers");
}

// Moves the winners of the round to the front of the order.
void promote(Value& race) {
  const int64_t round = stepOf(race).round;
  const auto entrants = race["order"].items();
  std::vector<Value> order(entrants.begin(), entrants.end());
  // Only those who fought in this round are sorted, so earlier losers keep their ranks. Winners
  // keep their order, too: those of pairs 0 and 1 come to places 0 and 1 and meet next. The final
  // takes two wins.
  std::stable_partition(order.begin(), order.begin() + 2 * pairsIn(round), [&](const Value& kid) {
    return winsOf(race, kid.whole(), round) >= (round == kFinalRound ? 2 : 1);
  });
  race["order"] = Value::list();
  for (const Value& kid : order) race["order"].add(kid);
}

int64_t prizeOf(int64_t rank) { return rank == 1 ? 1000 : rank == 2 ? 700 : rank <= 4 ? 500 : rank <= 8 ? 300 : 150; }

// Adds the race to its month in the hall of fame, whose heroes are those with the most prizes from all the month's
// races. Of months that are over, only the heroes' games are kept.
void rememberInHall(Game& game, const Value& race) {
  const auto [year, month] = monthOf(race);
  Value hall = game.world.shared["races"];
  for (const auto& [name, past] : hall.fields()) {
    if (name == std::to_string(month)) continue;
    for (const auto& [id, played] : past["games"].fields())
      if (std::ranges::none_of(std::views::iota(int64_t(0), kHeroes), [&, &played = played](int64_t i) {
            return past["order"][i] == played["left"] || past["order"][i] == played["right"];
          }))
        hall[name]["games"].remove(id);
  }
  Value honoured = hall[std::to_string(month)];
  // The hall knows months by their number alone, so last year's March gives way here to this
  // year's.
  if (honoured["year"].whole() != year) honoured = Value::record({{"year", year}});
  for (const auto& [id, played] : race["games"].fields()) honoured["games"][id] = played;
  std::vector<std::pair<int64_t, Value>> best;
  for (int64_t rank = 1; rank <= kEntrants; ++rank) {
    const std::string kid = race["order"][rank - 1].text();
    honoured["prizes"][kid] = honoured["prizes"][kid].whole() + prizeOf(rank);
  }
  for (const auto& [kid, prizes] : honoured["prizes"].fields()) best.emplace_back(prizes.whole(), Value(kid).whole());
  std::ranges::stable_sort(best, std::greater(), [](const auto& one) { return one.first; });
  honoured["order"] = Value::list();
  for (const auto& [prizes, kid] : best) honoured["order"].add(kid);
  hall[std::to_string(month)] = honoured;
  game.world.shared["races"] = hall;
}

void honour(Game& game, Value& race) {
  race.remove("lineups");
  rememberInHall(game, race);
  for (int64_t rank = 1; rank <= kEntrants; ++rank) {
    if (Commander* commander = game.world.find(race["order"][rank - 1].whole()))
      mail::send(game, *commander, mail::Occasion::GreatestRaceRank, rank,
                 Value::list({awardOf(AwardType::ARENA_COIN, 0, prizeOf(rank))}));
  }
}

void finishStep(Game& game, Value& race) {
  // There is a next step for each one that comes here, because currentRace starts a new race
  // instead of finishing the last step, STATUS_SUSPEND.
  const Step &step = stepOf(race), &next = schedule()[race["step"].whole() + 1];
  if (step.action == ACTION_READY) fightGames(game, race);
  // The final's first two games are followed by STATUS_MATCH, so the finalists are sorted only
  // after the third. This must come before honour, which takes the ranks from the order.
  if (step.action == ACTION_READY && next.status != STATUS_MATCH) promote(race);
  if (step.status == STATUS_SIGN_UP) drawPairs(race);
  race["step"] = race["step"].whole() + 1;
  if (next.status == STATUS_RANK) honour(game, race);
}
}  // namespace

// Sign-up ends on Friday at 20:00. Three rounds of ten minutes run from 20:10, and the final's
// three games of seven minutes from 20:40 to 21:01. Games in the hall refer to their step by its
// index here, so a step put in between would give old games another round and title.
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
      // It has the next round already, so that pairsIn counts the winners' pairs.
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

// The Friday decides: a race whose Monday is 30 January and whose Friday is 3 February belongs to
// February.
std::pair<int64_t, int64_t> monthOf(const Value& race) {
  const std::time_t friday = timeIn(race, schedule().front().end);
  const std::tm parts = *std::localtime(&friday);
  return {parts.tm_year + 1900, parts.tm_mon + 1};
}

// Fills the list with computer's commanders. Each is about as strong as one of the players who have signed up, in turn,
// so that a strong player doesn't leave the others without a chance.
void fillField(const Game& game, Value& race) {
  constexpr int64_t kUsualLevel = 58, kWeakest = -10;
  Value order = Value::list();
  std::vector<int64_t> levels;
  for (const Value& kid : race["order"].items())
    if (kid.whole() >= kFirstPlayerId) order.add(kid), levels.push_back(game.lookUp(kid.whole())->level());
  if (levels.empty()) levels.push_back(kUsualLevel);
  const int64_t week = race["week"].whole();

  // None of the computer's commanders has the face of another entrant, or of a hero of the month: any four of them may
  // hang side by side in the hall.
  std::set<std::string> faces;
  // Asking also takes the face, so a second question about the same one gives false.
  const auto isNewFace = [&](int64_t kid) {
    return faces.insert((*game.lookUp(kid))["baseinfo"]["headicon"].text()).second;
  };
  const Value hall = racesOfMonth(game, monthOf(race).second)["order"];
  for (int64_t i = 0; i < std::min(kHeroes, int64_t(hall.size())); ++i) isNewFace(hall[i].whole());
  for (const Value& kid : order.items()) isNewFace(kid.whole());
  for (int64_t i = 0; order.size() < kEntrants; ++i) {
    const auto candidate = [&](int64_t number) {
      // Adds -10 to 5 to a player's level. As 7 and 16 have no common factor, sixteen values of i
      // in a row give different additions: for level 58 and a week divisible by 16, the first
      // levels are 48, 55, 62 and 53.
      return battle::computerHeldOfLevel(levels[i % levels.size()] + kWeakest + (i * 7 + week) % kEntrants, number);
    };
    int64_t number = week + i;
    while (!isNewFace(candidate(number))) ++number;
    order.add(candidate(number));
  }
  race["order"] = order;
}

int64_t winsOf(const Value& race, int64_t kid, int64_t fromRound) {
  int64_t wins = 0;
  for (const auto& [id, played] : race["games"].fields())
    wins += played["winner"].whole() == kid && stepOf(played).round >= fromRound;
  return wins;
}

Value currentRace(Game& game) {
  Value race = game.world.shared["race"];
  if (!race.exists()) race = newRace(game, thisWeek() - kRunBefore);
  while (endOfStep(race) <= worldTime()) {
    if (stepOf(race).status != STATUS_SUSPEND) {
      finishStep(game, race);
    } else {
      // Usually this is the following week, but after a long pause the oldest weeks are left out:
      // from week 100, asked in week 200, it goes on with 152, not 101.
      race = newRace(game, std::max(thisWeek() - kRemembered, race["week"].whole() + 1));
    }
  }
  game.world.shared["race"] = race;
  return race;
}

Value racesOfMonth(const Game& game, int64_t month) {
  // Months later than the present one are last year's: in March, 5 means last May, but 2 this
  // February. If the hall has that month from another year, the result is empty.
  const auto [year, present] = monthOf(Value::record({{"week", thisWeek()}}));
  const Value& races = std::as_const(game.world.shared)["races"][std::to_string(month)];
  return races["year"].whole() == year - (month > present) ? races : Value();
}

battle::Fight fightOf(const Game& game, const Value& played) {
  const auto sideOf = [&](const Value& kid) {
    const Value& lineup = played["lineups"][kid.text()];
    return lineup.exists() ? battle::unpacked(lineup).left : battle::sideOf(game, *game.lookUp(kid.whole()));
  };
  // The game's id is the seed, the same at each replay. An entrant without a lineup in the record
  // fights with his side of today.
  battle::Fight fight{.left = sideOf(played["left"]), .right = sideOf(played["right"]), .seed = played["id"].whole()};
  if (!isLeftFirst(stepOf(played).game)) std::swap(fight.left, fight.right);
  // Whoever goes first must win in time. If that is the right side, it has just become the fight's
  // left, and its defeat makes the left one of the record the winner.
  fight.whenTimeIsUp = battle::Verdict::Defeat;
  return fight;
}

}  // namespace race
