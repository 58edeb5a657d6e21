// Plunder of silver mines: the five targets on offer, the oil that an attack burns, the log, and the raids of the
// computer's commanders.
#include <algorithm>
#include <vector>

#include "rules/AwardType.h"
#include "standin/Latest.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/legion/Clan.h"
#include "standin/mine/Mines.h"
#include "standin/reminder/Messages.h"

namespace mine {
namespace {
// The limit is tested before the refresh is counted. With three refreshes counted today, the
// fourth is therefore the first that costs energy.
constexpr int64_t kFreeRefreshes = 3, kRefreshEnergy = 1;
constexpr char kRefreshes[] = "plunder refreshes";
constexpr size_t kLogRows = 20, kEnemies = 10, kMostPlayersOffered = 3;
constexpr int64_t kLevelsApart = 10;  // at most, of players who are offered to each other
constexpr int64_t kRaidEvery = 6 * kHour;
constexpr int64_t kBeyondAllPlayers = 1'000'000'000;
// Raids add to the same messages that this limit counts, so a player who stays away stops being
// raided by the clock once three have gathered.
constexpr size_t kMostUnread = 3;

// The record keeps the count as it stood at `oil_since`, and what has come since is worked out on
// each reading. A commander with no count yet starts with a full stock.
Stock oilOf(const Commander& commander) {
  const Value& mine = commander["mine"];
  return grown({mine["oil"].whole(Mine::kMostOil), mine["oil_since"].whole()}, Mine::kOilPeriod, Mine::kMostOil);
}

// Count and time belong together, because growth is reckoned from `oil_since`. Setting one without
// the other would add or lose barrels.
void setOil(Commander& commander, Stock oil) {
  commander["mine"]["oil"] = oil.count;
  commander["mine"]["oil_since"] = oil.since;
}

// --- Targets

// How much of a player's silver an attacker can reach. Half of it is safe, so even an attacker with the highest plunder
// grade leaves some.
int64_t exposedBy(const Commander& player) { return isIdle(player) ? 0 : storedBy(player) / 2; }
// Grades start at 1 and the table at 0, hence the subtraction. The division comes last and rounds
// down: with a table entry of 30, a product of 1,005 gives 301, and one of 3 gives 0, which
// plunder() treats as an empty mine.
int64_t lootOf(const Commander& attacker, int64_t product) {
  return product * Mine::kPlunderPercent[attacker["mine"]["plunder_grade"].whole(1) - 1] / 100;
}

// Takes the last row whose level the commander has reached, which relies on the rows coming in
// rising order of level. With rows for 10, 20 and 30, a commander of level 25 gets the one for 20.
// The first row is taken whatever its level, so a commander of level 5 still gets a garrison, the
// one for 10.
Value garrisonFor(const Commander& commander) {
  Value found;
  for (const auto& [id, row] : table("mining_checkpoint").fields())
    if (!found.exists() || row["level"].whole() <= commander.level()) found = row;
  return found;
}

// Players of about the commander's level, in random order; those whom he was offered last time come at the end.
std::vector<int64_t> drawPlayers(const Game& game, Commander& commander) {
  // Only working mines with silver in reach count, since exposedBy() gives 0 for an idle one.
  std::vector<int64_t> ids;
  for (const auto& [id, player] : game.world.commanders)
    if (id != commander.id() && hasMine(player) && exposedBy(player) > 0 &&
        std::abs(player.level() - commander.level()) <= kLevelsApart)
      ids.push_back(id);
  // Shuffles from the back: each place is swapped with a random one among those not yet settled,
  // itself included.
  for (int64_t left = std::ssize(ids); left > 1; --left) std::swap(ids[left - 1], ids[commander.draw(left)]);
  const auto offered = commander["mine"]["targets"].items();
  // The partition must be stable, or the random order within the two groups would not be kept.
  // drawTargets() takes from the front, so players offered last time return only if there are too
  // few others.
  std::ranges::stable_partition(ids, [&](int64_t id) {
    return std::ranges::none_of(offered, [id](const Value& target) { return target["id"].whole() == id; });
  });
  return ids;
}

// Draws new targets for the commander: his latest enemies first, then other players, then the computer's commanders,
// and last a garrison, which is a mine held by monsters.
void drawTargets(Game& game, Commander& commander) {
  std::vector<int64_t> ids;
  // `most` limits the length of the whole list, not the number from one source. Someone already
  // listed is skipped, so an enemy who also turns up among the drawn players takes only one place.
  const auto offer = [&](int64_t id, size_t most) {
    if (ids.size() < most && std::ranges::count(ids, id) == 0) ids.push_back(id);
  };
  // Enemies may fill two of the three places for players, so one is left for somebody new. An
  // enemy with nothing to take is passed over, but one of the computer's is offered regardless, as
  // his silver is drawn below.
  for (const Value& enemy : commander["mine"]["revenge"].items()) {
    const Commander* player = game.world.find(enemy.whole());  // null for one of the computer's
    if (!player || exposedBy(*player) > 0) offer(enemy.whole(), kMostPlayersOffered - 1);
  }
  // Other players fill the list up to three. The loop after this one draws the computer's
  // commanders until only the garrison's place is free, drawing again whenever one is already
  // listed.
  for (const int64_t id : drawPlayers(game, commander)) offer(id, kMostPlayersOffered);
  while (ids.size() < Mine::kTargets - 1) offer(raiderOf(game, commander).id(), Mine::kTargets - 1);

  Value targets = Value::list();
  const auto add = [&](Value row, Mine::TargetType type) {
    row["type"] = int(type);
    row["status"] = 0;
    // That is 300 to 699 silver for each level, so a target of level 20 has between 6,000 and
    // 13,980. For a player this figure is only a placeholder: productOf() counts his mine instead.
    row["product"] = row["level"].whole() * (300 + commander.draw(400));
    targets.add(row);
  };
  // The computer's commanders get the type Player too. Unlike world.find(), lookUp() also finds
  // them.
  for (const int64_t id : ids) add(ownerRow(*game.lookUp(id)), Mine::Player);
  const Value garrison = garrisonFor(commander);
  // A garrison's id is that of its checkpoint, not of a commander. This is why plunder() compares
  // the type as well as the id.
  add(Value::record(
          {{"id", garrison["checkpoint_id"]},
           {"level", garrison["checkpoint_level"]},
           {"nickname", game.say(garrison["checkpoint_name"].text(), garrison["checkpoint_name_cn"].text())}}),
      Mine::Garrison);
  // The old list may only be replaced here, because drawPlayers() has to read it to know who was
  // offered last time.
  commander["mine"]["targets"] = targets;
  // While this flag stands, showTargets() keeps the list. alarm() removes it to have a new one
  // drawn.
  commander["today"]["plunder targets"] = true;
}

// How much silver an attacker can reach in a target's mine: 0 once he has plundered it. A player's is counted now; for
// all others it was drawn with the targets.
int64_t productOf(Game& game, const Value& target) {
  // This must come first: a plundered player may have gone back to work and have silver again, but
  // he stays at 0 in this list.
  if (target["status"].flag()) return 0;
  const Commander* player = game.world.find(target["id"].whole());
  return player ? exposedBy(*player) : target["product"].whole();
}

Value targetsOf(Game& game, const Commander& commander) {
  Value rows = Value::list();
  for (Value row : commander["mine"]["targets"].items()) {
    row["product"] = productOf(game, row);
    rows.add(row);
  }
  // The count of refreshes goes on past the free ones, so the difference is held at 0: after five
  // refreshes it would be -2.
  return Value::record({{"plunderList", rows},
                        {"revenge_list", revengeListOf(commander)},
                        {"free_times", std::max<int64_t>(0, kFreeRefreshes - commander.today(kRefreshes))}});
}

// Coming back to the page shows the same targets, and a list drawn here doesn't count as a
// refresh.
Value showTargets(Game& game, Commander& commander, const Value&) {
  if (!commander["today"]["plunder targets"].flag()) drawTargets(game, commander);
  Value reply = withOil(commander, targetsOf(game, commander));
  reply["legion_id"] = ownerRow(commander)["legion_id"];
  return reply;
}

Value refresh(Game& game, Commander& commander, const Value&) {
  if (commander.today(kRefreshes) >= kFreeRefreshes) commander.pay(AwardType::ENERGY, kRefreshEnergy);
  commander.countToday(kRefreshes);
  drawTargets(game, commander);
  return targetsOf(game, commander);
}

// Everything that can refuse the attack is checked before the fight, and the oil last, because
// burnOil() already takes the barrel. A refused attack thus costs nothing, while a lost one costs
// its barrel.
Value plunder(Game& game, Commander& commander, const Value& p) {
  const int64_t id = p["plunderid"].whole();
  const auto isMeant = [&](const Value& row) {
    return row["id"].whole() == id && row["type"].whole() == p["type"].whole();
  };
  // Both are taken before the fight, because the commander's own list is emptied and rebuilt from
  // them after a victory.
  const Value targets = commander["mine"]["targets"];
  const auto offered = targets.items();
  const Value* target = std::find_if(offered.begin(), offered.end(), isMeant);
  if (target == offered.end())
    return game.refuse("That mine is off the list. Refresh for others.", "该矿场已不在列表中，请刷新。");
  // The loot is settled once, before the fight. The same figure goes into the log, out of the
  // victim's mine and to the attacker, so these always agree.
  const int64_t loot = lootOf(commander, productOf(game, *target));
  if (loot == 0) return game.refuse("That mine is empty. Refresh for new targets.", "该矿场已被掠夺一空，请刷新。");
  if (!burnOil(commander)) return refuseForOil(game);

  battle::Side defence = p["type"].whole() == Mine::Garrison
                             ? battle::squadOf(game, "mining_monster", table("mining_checkpoint")[id])
                             : defenceOf(game, id);
  // attack() writes this name into the attacker's log, so it has to be the one that the list
  // showed him.
  defence.nickname = (*target)["nickname"].text();
  const battle::Result result = attack(game, commander, id, defence, Mine::Silver, loot);
  Value reply = withOil(commander, Value::record({{"fight_result", result.record}, {"is_win", int(result.isWon())}}));
  // After a defeat the target keeps its status, and he may try again for another barrel.
  if (!result.isWon()) return reply;

  // Only a player has a mine to take silver from. For all others the status set below is the only
  // trace of the plunder.
  if (Commander* victim = game.world.find(id)) rob(*victim, loot);
  commander["mine"]["targets"] = Value::list();
  for (Value row : offered) {
    if (isMeant(row)) row["status"] = 1;
    commander["mine"]["targets"].add(row);
  }
  reply["award"] = commander.receive(Value::list({awardOf(AwardType::SILVER, 0, loot)}));
  return reply;
}

// --- Being attacked

void forgive(Commander& commander, int64_t enemy) {
  // An enemy who isn't listed changes nothing, and the rest keep their order, the latest first.
  Value others = Value::list();
  for (const Value& id : commander["mine"]["revenge"].items())
    if (id.whole() != enemy) others.add(id);
  commander["mine"]["revenge"] = others;
}

// Adds a row to a commander's log. `defId` and `defName` are always the other party, whoever attacked.
void note(Commander& commander, Value row, int64_t otherId, const std::string& otherName) {
  // attack() hands the same row to both sides, so the fields about the other party are filled in
  // here, for each log separately.
  row["defId"] = otherId;
  row["defName"] = otherName;
  commander["mine"]["log"] = headedBy(row, commander["mine"]["log"], kLogRows);
}

// `is_win` is told from the attacker's side, so a win there is a loss here. The victim gets a log
// entry and a message either way, but only a loss gives him an enemy to take revenge on.
void alarm(const Game& game, Commander& victim, const Commander& attacker, const Value& row) {
  note(victim, row, attacker.id(), attacker.nickname());
  const bool isLost = row["is_win"].flag(), isRare = row["mineType"] == int(Mine::Rare);
  const std::string words = !isLost ? game.say(" attacked your mine and was driven off.", "袭击了你的矿场，已被击退。")
                            : isRare ? game.say(" captured your rare mine!", "夺走了你的稀有矿！")
                                     : game.say(" plundered your mine!", "掠夺了你的矿场！");
  reminder::remind(victim, "remind_rare", attacker.nickname() + words, row["combat_id"]);
  if (!isLost) return;
  forgive(victim, attacker.id());  // or the attacker would be listed twice
  victim["mine"]["revenge"] = headedBy(attacker.id(), victim["mine"]["revenge"], kEnemies);
  victim["today"].remove("plunder targets");  // the victim's next targets include the enemy
}

// The loot is fixed before the fight, as in plunder(). If the raider loses, the mine keeps its
// silver and goes on working.
void raid(Game& game, Commander& victim, Commander raider) {
  const int64_t loot = lootOf(raider, exposedBy(victim));
  if (attack(game, raider, victim.id(), battle::sideOf(game, victim), Mine::Silver, loot).isWon()) rob(victim, loot);
}
}  // namespace

Value withOil(const Commander& commander, Value reply) {
  const Stock oil = oilOf(commander);
  reply["oil"] = oil.count;
  reply["oil_uptime"] = oil.since;
  return reply;
}

// `since` is passed on unchanged, so burning a barrel doesn't start the wait for the next one
// afresh.
bool burnOil(Commander& commander) {
  const Stock oil = oilOf(commander);
  if (oil.count > 0) setOil(commander, {oil.count - 1, oil.since});
  return oil.count > 0;
}

// The text names the period itself, so it has to be changed together with Mine::kOilPeriod.
Value refuseForOil(const Game& game) {
  return game.refuse("Out of oil. A barrel comes every 30 minutes.", "燃油不足，每30分钟恢复1桶。");
}

Value revengeListOf(const Commander& commander) {
  const Value& enemies = commander["mine"]["revenge"];
  return enemies.exists() ? enemies : Value::list();
}

Value ownerRow(const Commander& owner) {
  Value row = Value::record({{"id", owner.id()},
                             {"nickname", owner.nickname()},
                             {"level", owner.level()},
                             {"fight_power", owner["baseinfo"]["fight_power"]},
                             {"head_img", owner["baseinfo"]["headicon"]},
                             {"legion_id", owner["legion"]["legion_id"].whole()}});
  if (owner["legion"]["legion_name"].exists()) row["legion_name"] = owner["legion"]["legion_name"];
  return row;
}

// The level lies from four below the victim's to one above: 26 to 31 for a victim of level 30. The
// draw is repeated while it hits somebody with a post in the victim's clan.
Commander raiderOf(Game& game, Commander& victim) {
  const legion::Clan clan = legion::clanOf(game, victim);
  int64_t id;
  do {
    const int64_t level = victim.level() - 4 + victim.draw(6);
    id = battle::computerHeldOfLevel(level, victim.draw(battle::kComputerHeldOfEachLevel));
  } while (clan.postOf(id));
  return *game.lookUp(id);
}

// The tanks that defend a mine. A client would look up tanks of a commander with a low `kid` in mining_monster, but the
// computer's commanders own ordinary tanks: so they get a high one here.
battle::Side defenceOf(const Game& game, int64_t ownerId) {
  // The owner must be one that lookUp() finds, a player or one of the computer's. A garrison's id
  // doesn't belong here; plunder() builds its squad from the table.
  battle::Side side = battle::sideOf(game, *game.lookUp(ownerId));
  if (ownerId < kFirstPlayerId)
    for (battle::Tank& tank : side.tanks) tank.kid = kBeyondAllPlayers + ownerId;
  return side;
}

battle::Result attack(Game& game, Commander& attacker, int64_t defenderId, const battle::Side& defence, Mine::Kind kind,
                      int64_t silver) {
  // The attacker is on the left, and isWon() is read as his victory throughout.
  battle::Fight fight{.type = FightType::MINE, .left = battle::sideOf(game, attacker), .right = defence};
  // Null if the defender is one of the computer's or a garrison: then nobody is alarmed.
  Commander* victim = game.world.find(defenderId);
  const bool isByPlayer = attacker.id() >= kFirstPlayerId;
  // The computer attacks players only, so there is a victim here to draw the seed from.
  if (!isByPlayer) fight.seed = victim->draw(INT32_MAX);
  const std::string mine = kind == Mine::Rare ? game.say("Rare Mine", "稀有矿") : game.say("Silver Mine", "银矿");
  const battle::Result result =
      isByPlayer ? battle::engage(attacker, fight, Value::record({{"place", mine}, {"silver", silver}}))
                 : battle::play(fight);

  const Value row = Value::record({{"t", worldTime()},
                                   {"mineType", int(kind)},
                                   {"combat_id", battle::keep(game, fight)},
                                   {"is_win", int(result.isWon())},
                                   {"attackId", attacker.id()},
                                   {"howmuch", result.isWon() ? silver : 0}});
  if (victim) alarm(game, *victim, attacker, row);
  if (!isByPlayer) return result;
  note(attacker, row, defenderId, defence.nickname);
  // A victory settles the score, so the defender leaves the revenge list. The deed below is
  // counted for defeats as well, with `is_win` to tell them apart.
  if (result.isWon()) forgive(attacker, defenderId);
  attacker.did(kPlundered, 1, Value::record({{"kind", int(kind)}, {"is_win", row["is_win"]}}));
  return result;
}

void installPlunder(Game& game) {
  onMineMethod(game, "mining.myPlunder", showTargets);
  onMineMethod(game, "mining.refresh", refresh);
  onMineMethod(game, "mining.plunder", plunder);
  // Registered without onMineMethod(), so it opens no mine and refuses nobody: whoever has no log
  // gets an empty list.
  game.onMethod("Mining.combat", [](Commander& commander, const Value&) {
    const Value log = commander["mine"]["log"];
    return Value::record({{"log", log.exists() ? log : Value::list()}});
  });

  // Every so often, mines that are at least half full are raided. A player whose messages pile up is left alone.
  game.calendar.every(kRaidEvery, [&game] {
    // Half full is enough: 500 of 1,000 qualifies. A successful raid leaves the mine idle, so its
    // owner is passed over until he sends it back to work.
    for (auto& [id, player] : game.world.commanders)
      if (hasMine(player) && !isIdle(player) && storedBy(player) * 2 >= capacityOf(player) &&
          player["messages"]["remind_rare"].size() < kMostUnread)
        raid(game, player, raiderOf(game, player));
  });

  game.onLever("oil COUNT", "he has so much oil to plunder with", [](Commander& commander, const Game::Words& words) {
    // The time is set to now, or the barrels grown since the old time would be added to the count
    // at once.
    setOil(commander, {Value(words[0]).whole(), worldTime()});
    return commander["mine"]["since"].exists() && oilOf(commander).count >= 0;
  });
  game.onLever("raided LEVEL", "one of the computer's commanders of that level attacks his mine, once he has seen it",
               [&game](Commander& commander, const Game::Words& words) {
                 // Taking the first of that level, not a random one, gives the same raider each
                 // time. The raid then happens however little the mine holds.
                 const auto raider = game.lookUp(battle::computerHeldOfLevel(Value(words[0]).whole(), 0));
                 if (!hasMine(commander) || !raider) return false;
                 raid(game, commander, *raider);
                 return true;
               });
}

}  // namespace mine
