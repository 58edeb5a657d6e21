// War mobilisation. The supplies that a commander takes earn him packs. Each supply also makes the awards in his packs
// 1% larger, up to twice as large.
#include <algorithm>

#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/games/Games.h"
#include "standin/supply/Supply.h"

namespace games {
using namespace events;

namespace {
constexpr const char* kMobilisation = ModuleType::ARNY_ASSAULT;

// Both the number of packs and the bonus are worked out from this count, which the deed listener
// in addArmyAssault raises.
int64_t suppliesOf(const Commander& commander) { return commander["events"][kMobilisation]["supplies"].whole(); }
// The bonus as a fraction: 37 supplies give 0.37, and from 100 supplies on it stays at 1.
double earningsFor(int64_t supplies) { return double(std::min<int64_t>(supplies, 100)) / 100; }

// Packs aren't stored when they are earned. The sum starts at minus the packs already opened and
// adds those of each step reached: with steps of 1 and 2 packs reached and one pack opened, it is
// -1 + 1 + 2 = 2.
int64_t packsOf(const Commander& commander) {
  int64_t packs = -commander["events"][kMobilisation]["opened"].whole();
  for (const auto& [times, step] : table("army_assault_step").fields())
    if (suppliesOf(commander) >= step["times"].whole()) packs += step["packs"].whole();
  return packs;
}

Value mobilisationOf(Game& game, const Commander& commander, const Run& run) {
  Value info = Value::record({{"uptime", run.end},
                              {"giftnum", packsOf(commander)},
                              {"times", suppliesOf(commander)},
                              {"my_earnings", earningsFor(suppliesOf(commander))},
                              {"extends_data", Value::list()}});
  // Each step becomes a record with a single field, whose name is the step's key in the table and
  // whose value is its packs.
  for (const auto& [times, step] : table("army_assault_step").fields())
    info["showlist"].add(Value::record({{times, step["packs"]}}));
  // Another player's count may stem from an earlier run, so it scores only if his record names the
  // present run, and 0 otherwise.
  const auto inThisRun = [&run](const Commander& player) {
    return player["runs"][kMobilisation].whole() == run.id ? suppliesOf(player) : 0;
  };
  // The best of the computer's commanders gains 18 supplies a day: 18 on the first day of the run,
  // 36 on the second, 54 on the third.
  for (const Standing& one : standings(game, commander, 18 * (1 + (worldTime() - run.start) / kDay), inThisRun))
    info["extends_data"].add(
        Value::record({{"nickname", one.name}, {"times", one.score}, {"earnings", earningsFor(one.score)}}));
  return info;
}

// Uses up one pack and returns its awards without handing them over. The bonus is that of the
// moment of opening, not of earning, so a pack that is kept grows with later supplies: at 37 of
// them an award of 200 becomes 274. Callers must check packsOf first, for nothing here does.
Value contentOfPack(Commander& commander) {
  commander["events"][kMobilisation]["opened"] = commander["events"][kMobilisation]["opened"].whole() + 1;
  return multiplied(commander.drawRow(table("army_assault_pack"))["award"], 1 + earningsFor(suppliesOf(commander)));
}

Value contentOfAllPacks(Commander& commander) {
  Value awards = Value::list();
  // This ends because contentOfPack raises `opened`, which lowers packsOf by one on each pass.
  while (packsOf(commander) > 0)
    for (const Value& award : contentOfPack(commander).items()) awards.add(award);
  return awards;
}
}  // namespace

void addArmyAssault(Game& game) {
  const auto openPack = [&game](Commander& commander, const Run&, const Value&) {
    if (packsOf(commander) <= 0) return game.refuse("You have no gift packs.", "没有可开启的礼包。");
    // The pack must be opened before the reply is put together, so that `giftnum` no longer counts
    // it.
    const Value award = commander.receive(contentOfPack(commander));
    return Value::record({{"award", award}, {"activity_info", Value::record({{"giftnum", packsOf(commander)}})}});
  };
  onEvent(game, kMobilisation,
          {.season = {.days = 5, .every = 14, .shift = 9},
           .mark = [](Commander& commander, const Run&) { return redIf(packsOf(commander) > 0); },
           .info = [&game](Commander& commander, const Run& run) { return mobilisationOf(game, commander, run); },
           .claim = openPack,
           .unclaimed = [](Commander& commander, const Run&) { return contentOfAllPacks(commander); }});
  // Supplies taken while the event is off for this commander don't count. One deed may stand for
  // several supplies, hence `count`.
  game.onDeed(supply::kTookSupply, [&game](Commander& commander, const Deed& deed) {
    if (runOf(game, commander, kMobilisation))
      commander["events"][kMobilisation]["supplies"] = suppliesOf(commander) + deed.count;
  });
  game.onLever("supplied COUNT", "he has taken so many more supplies, as far as tasks and events count them",
               [](Commander& commander, const Game::Words& words) -> Game::Pulled {
                 // The lever reports the deed instead of writing the count, so the listener above
                 // decides, as it does for real supplies, whether the event is on.
                 commander.did(supply::kTookSupply, Value(words[0]).whole());
                 return true;
               });
}

}  // namespace games
