#include "standin/battle/ComputerHeld.h"

#include "base/Text.h"
#include "standin/Tables.h"
#include "standin/Tongues.h"
#include "standin/achievement/Achievements.h"
#include "standin/battle/Dice.h"
#include "standin/equip/Gear.h"
#include "standin/passenger/Passengers.h"
#include "standin/tank/Tanks.h"
#include "standin/technology/Technology.h"

namespace battle {
namespace {
int64_t highestLevel() {
  return std::min(int64_t(table("level").size()), kHighestMonsterOwner / kComputerHeldOfEachLevel);
}

// How good a kind of tank is: by its quality, and then whether it is the advanced form of another kind, which makes it
// far stronger.
auto rankOf(int64_t kind) {
  const Value& row = table("tank")[kind];
  return std::pair(row["quality"].whole(), row["last_tank_id"].whole() != 0);
}

// Gives the commander a formation of tanks as good as those usual at his level, but seldom the same ones.
void raiseFormation(Commander& commander, Dice& dice) {
  Commander usual = commander;
  tank::furnishGarage(usual);
  std::vector<int64_t> taken;
  for (int position = 1; position <= kPositions; ++position) {
    const Value model = tank::tankAt(usual, position);
    if (!model.exists()) continue;
    const auto rank = rankOf(model["tank_id"].whole());
    std::vector<int64_t> choice;
    for (const auto& [id, row] : table("arena_monster").fields())
      if (const int64_t kind = row["tank_id"].whole(); rankOf(kind) == rank && !std::ranges::count(taken, kind))
        choice.push_back(kind);
    taken.push_back(dice.pick(choice));
  }
  const auto sturdiness = [](int64_t kind) { return table("tank")[kind]["blood"].whole(); };
  std::ranges::stable_sort(taken, std::greater(), sturdiness);
  for (int position = 1; const int64_t kind : taken) {
    const int64_t level = commander.level() - dice.below(std::min<int64_t>(commander.level() / 8, 4) + 1);
    commander["formation"][positionKey(position++)] = tank::addTank(commander, kind, level);
  }
  // The commander's tank manual is the usual one, or he would be stronger or weaker by the luck of completing a set.
  commander["handbook"] = usual["handbook"];
  achievement::furnishStars(commander);
}

// The name of one of the computer's commanders: an epithet and a noun. Each of their ids, which go up to
// kHighestMonsterOwner, has a name of its own.
std::string callSignOf(const Game& game, int64_t id) {
  // A prime: so each id gets an epithet and a noun that no other id has together, and neighbouring ids share neither.
  constexpr int64_t kStride = 7919;
  const Value& words = table("call_sign");
  const int64_t count = int64_t(words.size()), pair = id * kStride % (count * count);
  const Value &first = words[pair / count + 1], &second = words[(pair + pair / count) % count + 1];
  return game.say(first["epithet"].text() + " " + second["noun"].text(),
                  first["epithet_cn"].text() + second["noun_cn"].text());
}
}  // namespace

int64_t computerHeldOfLevel(int64_t level, int64_t number) {
  const int64_t first = (std::clamp<int64_t>(level, 1, highestLevel()) - 1) * kComputerHeldOfEachLevel + 1;
  return first + std::abs(number % kComputerHeldOfEachLevel);
}

int64_t computerHeldOfPower(const Game& game, int64_t fightPower, int64_t number) {
  const auto powerAt = [&](int64_t level) {
    return tank::fightPower(*computerHeld(game, computerHeldOfLevel(level, number)));
  };
  int64_t weaker = 1, stronger = highestLevel();
  while (stronger - weaker > 1) {
    const int64_t middle = (weaker + stronger) / 2;
    (powerAt(middle) < fightPower ? weaker : stronger) = middle;
  }
  return computerHeldOfLevel(fightPower - powerAt(weaker) < powerAt(stronger) - fightPower ? weaker : stronger, number);
}

int64_t commanderNamed(const Game& game, const std::string& name) {
  const auto find = [&](const auto& isMeant) -> int64_t {
    for (const auto& [id, player] : game.world.commanders)
      if (isMeant(player.nickname())) return id;
    for (int64_t id = highestLevel() * kComputerHeldOfEachLevel; id > 0; --id)
      if (isMeant(callSignOf(game, id))) return id;
    return 0;
  };
  const int64_t exact = find([typed = trim(name)](const std::string& nickname) { return isReadAs(nickname, typed); });
  return exact ? exact : find([wanted = nameKey(name)](const std::string& nickname) {
    return isReadAs(nameKey(nickname), wanted);
  });
}

std::optional<Commander> computerHeld(const Game& game, int64_t id) {
  if (id < 1 || id > highestLevel() * kComputerHeldOfEachLevel) return std::nullopt;
  constexpr int kFirstFace = 5, kFaces = 28;
  Dice dice(id);
  Commander commander(game);
  commander["baseinfo"] = Value::record({{"level", (id - 1) / kComputerHeldOfEachLevel + 1},
                                         {"nickname", callSignOf(game, id)},
                                         {"kid", id},
                                         {"uid", 0},
                                         {"exp", 0},
                                         {"headicon", "head_" + std::to_string(kFirstFace + dice.below(kFaces))}});
  raiseFormation(commander, dice);
  equip::furnishGear(commander);
  technology::furnishTechnology(commander);
  passenger::furnishPassengers(commander);
  return commander;
}

}  // namespace battle
