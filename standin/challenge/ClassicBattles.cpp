// Classic battles. Three are on offer. After a victory the commander claims its prize, for diamonds threefold, and
// three other battles come. If he goes on without claiming it, it is mailed to him.
#include <algorithm>

#include "rules/AwardType.h"
#include "rules/Challenge.h"
#include "rules/modules/Front.h"
#include "standin/challenge/Mode.h"
#include "standin/mail/Mail.h"

namespace challenge {
using namespace battle;

namespace {
// Under this name, a commander's record keeps the ids of the battles on `offer`, and of the one that he has `won`.
constexpr std::string_view kClassic = "classic";
constexpr std::string_view kFights = "classic fights", kRefreshes = "classic refreshes", kTriples = "classic triples";
constexpr int64_t kCards = 3, kPrizeSlots = 7, kAttempts = 10, kFreeRefreshes = 1, kTriplesADay = 3;
constexpr int64_t kRefreshPrice = 5;
constexpr int64_t kWaves = 3, kRoundsToHold = 5, kFirstPicture = 11001;
enum Colour { Green = 1, Yellow, Red };

const Value& battleOf(const Value& id) { return table("classicbattle")[id.whole()]; }

void scale(Side& side, double attack, double defense, double blood) {
  for (Tank& tank : side.tanks) {
    tank.attack *= attack;
    tank.defense *= defense;
    // Full and present blood are set together, so a scaled tank starts undamaged.
    tank.blood = tank.maxBlood *= blood;
  }
}

// The enemy's strength. Each star of the battle adds a sixth of what is usual in its band of levels, whatever tanks the
// enemy has.
double powerOf(const Game& game, const Value& row) {
  // Averages the fight power of the squads in the band, so the band needs at least one battle
  // without a boss, or the division has no divisor.
  double usual = 0, squads = 0;
  for (const auto& [id, other] : rowsOfBand("classicbattle", row["level"].whole()).fields()) {
    if (other["play_type"].whole() == PlayType::BOSS) continue;
    usual += double(squadOf(game, "classicbattle_monster", other).fightPower());
    ++squads;
  }
  // One star gives 0.63 of the usual power, three give 0.95 and five give 1.27.
  return usual / squads * (0.47 + 0.16 * row["battle_star"].number());
}

Side enemyOf(const Game& game, const Value& row) {
  Side enemy = squadOf(game, "classicbattle_monster", row);
  // A boss has only a third of a squad's fight power, but so much blood that it is as hard to beat as a squad.
  const double tanks = row["play_type"].whole() == PlayType::BOSS ? 3 : 1;
  // Attack and blood are stretched by the same factor. A squad of 800 that should have 1000 gets
  // 1.25; a boss of 400 gets 1000 / 400 / 3, about 0.83.
  const double strength = powerOf(game, row) / double(enemy.fightPower()) / tanks;
  scale(enemy, strength, 1, strength);
  return enemy;
}

Value cardOf(const Game& game, const Commander& commander, const Value& row) {
  const auto power = int64_t(powerOf(game, row));
  const int64_t own = commander["baseinfo"]["fight_power"].whole();
  // For a power of 1000, the card is green from 1100 of his own, yellow from 900 and red below.
  const Colour colour = own >= power * 1.1 ? Green : own >= power * 0.9 ? Yellow : Red;
  return Value::record({{"id", row["battle_id"]}, {"rec_power", power}, {"energy", 0}, {"color", int(colour)}});
}

// Draws without putting back, so the three differ; a band with fewer battles offers fewer.
void deal(Commander& commander) {
  std::vector<Value> deck;
  for (const auto& [id, row] : rowsOfBand("classicbattle", commander.level()).fields())
    deck.push_back(row["battle_id"]);
  Value offer = Value::list();
  while (offer.size() < kCards && !deck.empty()) {
    const auto drawn = deck.begin() + commander.draw(std::ssize(deck));
    offer.add(*drawn);
    deck.erase(drawn);
  }
  // This replaces the whole record, `won` included. Callers must hand over or mail a waiting prize
  // before they deal.
  commander[kClassic] = Value::record({{"offer", offer}});
}

int64_t attemptsLeft(const Commander& commander) { return kAttempts - commander.today(kFights); }

Value countersOf(const Commander& commander) {
  // Paid refreshes count too, so the difference can fall below 0.
  return Value::record({{"is_free", std::max<int64_t>(0, kFreeRefreshes - commander.today(kRefreshes))},
                        {"red_heart_num", attemptsLeft(commander)},
                        {"three_experience", kTriplesADay - commander.today(kTriples)}});
}

Value cardsOf(const Game& game, const Commander& commander) {
  Value cards = Value::list();
  for (const Value& id : commander[kClassic]["offer"].items()) cards.add(cardOf(game, commander, battleOf(id)));
  return cards;
}

Value dealAnew(const Game& game, Commander& commander) {
  deal(commander);
  Value reply = countersOf(commander);
  reply["update_list"]["list"] = cardsOf(game, commander);
  return reply;
}

// Draws one of seven numbered award columns by its weight, then multiplies that award: a triple
// prize is the same thing three times, not three draws.
Value drawPrize(Commander& commander, const Value& row, int64_t times) {
  Value slots = Value::list();
  for (int slot = 1; slot <= kPrizeSlots; ++slot) {
    const std::string number = std::to_string(slot);
    slots.add(Value::record({{"award", row["award" + number]}, {"weight", row["weight" + number]}}));
  }
  return timesOver(commander.drawRow(slots)["award"], times);
}

// Mails a victory's prize that the commander has left unclaimed, for the client offers it nowhere else.
void mailUnclaimedPrize(const Game& game, Commander& commander) {
  const Value won = commander[kClassic]["won"];
  if (!won.exists()) return;
  mail::send(game, commander, game.say("Classic Battles", "经典战役"),
             game.say("Here is the prize that you left on the field.", "这是您尚未领取的战役奖励。"),
             drawPrize(commander, battleOf(won), 1));
  // Removed once sent, or the next look at the list would mail it again.
  commander[kClassic].remove("won");
}

Value getList(Game& game, Commander& commander, const Value&) {
  if (!commander[kClassic]["offer"].exists()) deal(commander);
  // Looking at the list again already counts as going on without claiming.
  mailUnclaimedPrize(game, commander);
  Value reply = countersOf(commander);
  reply["fight_power"] = commander["baseinfo"]["fight_power"];
  reply["list"] = cardsOf(game, commander);
  return reply;
}

Value startFight(Game& game, Commander& commander, const Value& p) {
  const Value& row = battleOf(p["fuben_id"]);
  const auto offer = commander[kClassic]["offer"].items();
  // The id comes from the client, so it must be among those on offer, not merely in the table.
  if (!row.exists() || std::ranges::count(offer, row["battle_id"]) == 0) return refuseAsOutOfReach(game);
  if (attemptsLeft(commander) <= 0) return game.refuse(Refusal::kNoChallengesLeft);
  Fight fight = classicFight(game, commander, row);
  if (!fight.left.isAlive()) return refuseAsUnarmed(game);

  // After the checks, so that a refused fight leaves the old prize claimable, and before the
  // fight, whose victory would overwrite it.
  mailUnclaimedPrize(game, commander);
  commander.countToday(kFights);
  const Result result =
      engage(commander, fight, Value::record({{"place", game.say(row["name"].text(), row["name_cn"].text())}}));
  // A defeat leaves the offer as it is, so the same battle can be tried again while attempts last.
  if (result.isWon()) commander[kClassic]["won"] = row["battle_id"];
  // Picture 11001 becomes 1, 11003 becomes 3.
  commander.did(kJoinedClassicBattle, 1, Value::record({{"id", row["battle_img"].whole() - kFirstPicture + 1}}));
  Value reply = countersOf(commander);
  reply["fight_result"] = result.record;
  return reply;
}

Value getRewards(Game& game, Commander& commander, const Value& p) {
  const Value won = commander[kClassic]["won"];
  const int64_t times = p["times"].whole();
  if (!won.exists() || won.whole() != p["fuben_id"].whole() || (times != 1 && times != 3))
    return game.refuse(Refusal::kNothingToClaim);
  if (times == 3) {
    if (commander.today(kTriples) >= kTriplesADay)
      return game.refuse("No triple prizes left today.", "今日三倍领取次数已用完。");
    commander.pay(AwardType::DIAMOND, Challenge::kTriplePrice);
    commander.countToday(kTriples);
  }
  const Value award = commander.receive(drawPrize(commander, battleOf(won), times));
  // Dealing anew also clears `won`, so the prize can't be claimed twice.
  Value reply = dealAnew(game, commander);
  reply["award"] = award;
  return reply;
}

Value refresh(Game& game, Commander& commander, const Value&) {
  // The count is tested before this refresh is added: the first of the day is free, the second
  // costs 5 diamonds.
  if (commander.today(kRefreshes) >= kFreeRefreshes) commander.pay(AwardType::DIAMOND, kRefreshPrice);
  commander.countToday(kRefreshes);
  mailUnclaimedPrize(game, commander);
  return dealAnew(game, commander);
}
}  // namespace

// Turns a battle's play type into rules of the fight. The factors come on top of the scaling in
// enemyOf and shift strength between attack, defense and blood.
Fight classicFight(const Game& game, const Commander& commander, const Value& row) {
  Fight fight{.type = FightType::CLASSIC, .left = sideOf(game, commander), .right = enemyOf(game, row)};
  fight.ext = Value::record({{"type", row["play_type"]}, {"bg_id", row["fighting_img"]}});
  switch (row["play_type"].whole()) {
    case PlayType::BLITZ:
      fight.rounds = row["battle_arg"].whole();
      scale(fight.right, 1.1, 1, 0.54);
      break;
    case PlayType::BREAK_OUT:
      scale(fight.right, 0.8, 1, 0.5);
      // The waves copy the side after it was scaled, so the three together have 1.5 times the
      // blood of an ordinary squad, at half each.
      fight.laterWaves.assign(kWaves - 1, fight.right);
      // Turns the second wave by one place and the third by two, so the same tanks stand in other
      // positions.
      for (int shift = 1; Side & wave : fight.laterWaves) std::ranges::rotate(wave.tanks, wave.tanks.begin() + shift++);
      break;
    case PlayType::DEFENSE:
      fight.rounds = kRoundsToHold;
      // The commander wins by lasting five rounds, so he needn't destroy an enemy whose blood is
      // raised.
      fight.whenTimeIsUp = Verdict::Victory;
      scale(fight.right, 0.78, 1, 1.2);
      break;
    case PlayType::FIRM_SHIELD:
      // Here alone defense changes: it doubles, while attack drops to three quarters.
      scale(fight.right, 0.75, 2, 0.95);
      break;
    case PlayType::BOSS:
      scale(fight.right, 0.7, 1, 2);
      break;
  }
  return fight;
}

void addClassicBattles(Game& game) {
  const auto mark = [](Commander& commander, const events::Run&) { return events::redIf(attemptsLeft(commander) > 0); };
  addMode(game, ModuleType::CLASSIC_BATTLE, {.mark = mark, .attempts = attemptsLeft},
          {{"classicbattle.getlist", getList},
           {"classicbattle.startfight", startFight},
           {"classicbattle.getrewards", getRewards},
           {"classicbattle.manualrefresh", refresh}});
  game.onLever("classic ID ID ID", "these rows of the table classicbattle are on offer",
               [](Commander& commander, const Game::Words& words) {
                 Value offer = Value::list();
                 for (const std::string& id : words) offer.add(battleOf(id)["battle_id"]);
                 // Sets the offer and leaves a waiting prize alone; an id without a row makes the
                 // lever report failure.
                 commander[kClassic]["offer"] = offer;
                 return std::ranges::all_of(offer.items(), &Value::exists);
               });
}

}  // namespace challenge
