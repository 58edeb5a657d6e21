// The rare mines: ten pages for each band of ten levels. A player holds one at a time, until he harvests or loses it.
// The computer's commanders come and go by the clock alone, so the world keeps only what players have changed.
#include <cmath>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Dice.h"
#include "standin/battle/Sides.h"
#include "standin/mine/Mines.h"

namespace mine {
namespace {
constexpr char kMines[] = "rare_mines";
constexpr int64_t kShift = 3 * kHour;  // for so long one of the computer's commanders stays, or none comes
constexpr double kHeldPercent = 55;
constexpr int64_t kLeadPlace = 5, kSilverBonus = 1;
constexpr char kRaid[] = "raid on a rare mine";
constexpr double kRaidedPercent = 40;

struct RareMine {
  int64_t band, page, place;

  static RareMine withId(int64_t id) { return {id / 1000, id % 1000 / 10, id % 10}; }
  int64_t id() const { return band * 1000 + page * 10 + place; }
  bool hasLeadOnPage() const { return page % 3 == 1; }  // the mine of the type Lead takes the room of two
  bool exists() const {
    return page >= 1 && page <= Mine::kPages && place >= 1 && place <= Mine::kPlaces - hasLeadOnPage();
  }
  int type() const { return hasLeadOnPage() && place == kLeadPlace ? Mine::Lead : Mine::Normal; }
};

struct Holder {
  int64_t id = 0, since = 0;
  bool isFull() const { return worldTime() - since >= Mine::kFillTime; }
  bool canHarvest() const { return Mine::canHarvest(double(worldTime() - since), Mine::kFillTime); }
};

Holder holderOf(const Game& game, RareMine mine) {
  const Value& kept = game.world.shared[kMines][mine.id()];
  if (kept["owner"].whole() > 0) return {kept["owner"].whole(), kept["since"].whole()};
  const int64_t began = worldTime() - (worldTime() + battle::Dice(mine.id()).below(kShift)) % kShift;
  battle::Dice dice(began * 100000 + mine.id());
  if (began <= kept["since"].whole() || !dice.chance(kHeldPercent)) return {};
  const int64_t level = mine.band * 10 + dice.below(10);
  return {battle::computerHeldOfLevel(level, dice.below(battle::kComputerHeldOfEachLevel)), began};
}

void handOver(Game& game, RareMine mine, int64_t owner) {
  const Value kept = Value::record({{"owner", owner}, {"since", worldTime()}});
  game.world.shared[kMines][std::to_string(mine.id())] = kept;
  if (owner)
    game.calendar.appoint(worldTime() + 2 * Mine::kFillTime, kRaid, Value::record({{"id", mine.id()}, {"kept", kept}}));
}

std::optional<RareMine> heldBy(const Game& game, const Commander& commander) {
  for (const auto& [id, kept] : game.world.shared[kMines].fields())
    if (kept["owner"].whole() == commander.id()) return RareMine::withId(Value(id).whole());
  return {};
}

int64_t bandOf(const Commander& commander) { return commander.level() / 10; }

int64_t gatheredIn(RareMine mine, Holder holder) {
  return Mine::rareGathered(Mine::rarePerMinute(mine.type(), mine.band), worldTime() - holder.since);
}

Value rowOf(const Game& game, RareMine mine) {
  const Holder holder = holderOf(game, mine);
  Value row = holder.id ? ownerRow(*game.lookUp(holder.id)) : Value::record();
  row["_id"] = mine.id();
  row["level_key"] = mine.band * 10;
  row["number"] = mine.place;
  row["type"] = mine.type();
  row["owner_id"] = holder.id;
  row["start_time"] = holder.since;
  return row;
}

// Shows a page of rare mines. A commander who holds one sees the mines of its band, and its page first, however far he
// has risen since.
Value showPage(Game& game, Commander& commander, const Value& p) {
  const RareMine home = heldBy(game, commander).value_or(RareMine{bandOf(commander), 1, 1});
  RareMine mine{home.band, p["page"].whole(home.page), 1};
  if (!mine.exists()) return game.refuse("There is no such page.", "没有这一页。");
  Value reply = Value::record(
      {{"calc_level", mine.band}, {"current_page", mine.page}, {"revenge_list", revengeListOf(commander)}});
  for (; mine.exists(); ++mine.place) reply["list"].add(rowOf(game, mine));
  return withOil(commander, reply);
}

// Refuses if the commander may not take that mine, whoever holds it; nothing if he may.
Value obstacleTo(const Game& game, const Commander& commander, RareMine mine) {
  if (heldBy(game, commander))
    return game.refuse("You hold a rare mine already. Harvest it first.", "你已占领一座稀有矿，请先收获。");
  if (!mine.exists() || mine.band != bandOf(commander))
    return game.refuse("That mine isn't for your level.", "该矿不在你的等级区间。");
  return {};
}

// Pays the commander what the mine's holder has gathered. A full mine also brings a random event.
Value yield(Commander& commander, RareMine mine, Holder holder) {
  int64_t silver = gatheredIn(mine, holder);
  Value reply = Value::record({{"is_full", int(holder.isFull())}}), finds;
  if (holder.isFull()) {
    const Value event = commander.drawRow(table("raremining_event"));
    reply["event_id"] = event["event_id"];
    reply["silver_coefficient"] = event["silver_coefficient"];
    if (event["award_type"].whole() == kSilverBonus)
      silver = std::llround(double(silver) * event["silver_coefficient"].number());
    finds = event["award"];
  }
  Value awards = Value::list({awardOf(AwardType::SILVER, 0, silver)});
  for (const Value& find : finds.items()) awards.add(find);
  reply["silver"] = silver;
  reply["award"] = commander.receive(awards);
  return reply;
}

Value occupy(Game& game, Commander& commander, const Value& p) {
  const RareMine mine = RareMine::withId(p["id"].whole());
  if (const Value refusal = obstacleTo(game, commander, mine); refusal.exists()) return refusal;
  if (holderOf(game, mine).id) return game.refuse("Somebody was quicker. Refresh the page.", "该矿已被占领，请刷新。");
  handOver(game, mine, commander.id());
  return Value::record({{"raremineral_info", rowOf(game, mine)}});
}

Value takeHarvest(Game& game, Commander& commander, const Value& p) {
  const auto mine = heldBy(game, commander);
  if (!mine || mine->id() != p["id"].whole()) return game.refuse("You no longer hold that mine.", "该矿已不属于你。");
  const Holder holder = holderOf(game, *mine);
  Value reply = yield(commander, *mine, holder);
  handOver(game, *mine, 0);
  reply["raremineral_info"] = rowOf(game, *mine);
  if (mine->band != bandOf(commander)) reply["list"] = showPage(game, commander, {});
  if (holder.canHarvest()) commander.did(kHarvested, 1, Value::record({{"kind", int(Mine::Rare)}}));
  return reply;
}

Value capture(Game& game, Commander& commander, const Value& p) {
  const RareMine mine = RareMine::withId(p["id"].whole());
  if (const Value refusal = obstacleTo(game, commander, mine); refusal.exists()) return refusal;
  const Holder holder = holderOf(game, mine);
  if (!holder.id || holder.id != p["owner_id"].whole())
    return game.refuse("That mine has changed hands. Refresh the page.", "该矿已易主，请刷新。");
  if (!burnOil(commander)) return refuseForOil(game);

  const battle::Side defence = defenceOf(game, holder.id);
  const battle::Result result = attack(game, commander, holder.id, defence, Mine::Rare, gatheredIn(mine, holder));
  Value reply;
  if (result.isWon()) {
    reply = yield(commander, mine, holder);
    handOver(game, mine, commander.id());
    reply["raremineral_info"] = rowOf(game, mine);
  }
  reply["fight_result"] = result.record;
  reply["is_win"] = int(result.isWon());
  return withOil(commander, reply);
}

// If a player leaves a full mine for another two hours, it may be attacked, but only once: whether he comes back the
// next morning or the next week, he mostly finds it still his.
void raidNeglected(Game& game, RareMine mine, const Value& kept) {
  if (game.world.shared[kMines][mine.id()] != kept) return;
  const Holder holder = holderOf(game, mine);
  if (!battle::Dice(holder.since * 100000 + mine.id()).chance(kRaidedPercent)) return;
  Commander& player = game.world.commanders.at(holder.id);
  Commander raider = raiderOf(game, player);
  if (attack(game, raider, holder.id, battle::sideOf(game, player), Mine::Rare, gatheredIn(mine, holder)).isWon())
    handOver(game, mine, 0);
}
}  // namespace

void installRareMines(Game& game) {
  onMineMethod(game, "RareMineral.getList", showPage);
  onMineMethod(game, "RareMineral.occupation", occupy);
  onMineMethod(game, "RareMineral.harvest", takeHarvest);
  onMineMethod(game, "RareMineral.plunder", capture);
  game.onRecord("red_point", [&game](Commander& commander, Value& dots) {
    const auto mine = heldBy(game, commander);
    dots["raremineral"] = int(mine && holderOf(game, *mine).canHarvest());
  });
  game.calendar.onAppointment(kRaid, [&game](const Value& details) {
    raidNeglected(game, RareMine::withId(details["id"].whole()), details["kept"]);
  });
}

}  // namespace mine
