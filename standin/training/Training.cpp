/*
 * Runs the training slots and the refitting of tanks. installSlots leads each client method to a
 * function of Visit, which is made anew for each request and works on copies of the slot and its
 * tank. keepTank writes the tank back and done writes the slot, while reply_ gathers what the
 * client is told. Experience from trainings, rushes and cards goes through teach, which stops at
 * the tank's level cap. The slot names its tank and the tank names its slot, so start and collect
 * must change both.
 */
#include "standin/training/Training.h"

#include <set>

#include "base/Text.h"
#include "rules/AwardType.h"
#include "rules/Refund.h"
#include "rules/Training.h"
#include "standin/Tables.h"
#include "standin/garage/Lineup.h"
#include "standin/recharge/Ledger.h"
#include "standin/tank/Tanks.h"

namespace training {
using namespace Training;

namespace {
constexpr int kFormerLocked = 1702, kStillLocked = 1703, kBestAlready = 1704, kInTraining = 1705, kNobodyTrains = 1706,
              kAtCap = 1707, kTooFewCards = 1708;
// Slots 1 and 2 are free from the beginning; slotOf takes the later ones as closed until they are
// unlocked.
constexpr int kOpenAtFirst = 2;
constexpr int64_t kFees[kTypes] = {200, 510, 2, 20};
constexpr int64_t kCriticalOdds = 10;  // one rush in this many counts twice
// The name of the daily counter. rush raises it and takes its price from it, and groundsOf tells
// it as `times`.
constexpr char kRushes[] = "training rushes";

Value emptySlot(int status, int64_t slotClass) {
  return Value::record(
      {{"unique_id", 0}, {"status", status}, {"class", slotClass}, {"start_time", 0}, {"end_time", 0}, {"exp", 0}});
}

// A slot that was never used has no record, so one is made up here without being stored. It gets
// stored when a request about it reaches done.
Value slotOf(const Commander& commander, int slot) {
  const Value& kept = commander["train"][positionOf(slot)];
  return kept.exists() ? kept : emptySlot(slot <= kOpenAtFirst ? kFree : kClosed, 1);
}

Value slotsOf(const Commander& commander) {
  Value slots = Value::record();
  for (int slot = 1; slot <= kSlots; ++slot) slots[positionOf(slot)] = slotOf(commander, slot);
  return slots;
}

// Returns a copy, so changes to it count only after keepTank. An empty slot has the id 0, which
// must never belong to a tank: rush and feedCards tell by the missing tank that nobody trains.
Value tankOf(const Commander& commander, const Value& uniqueId) { return commander["tank"][uniqueId.whole()]; }
// After the last stage there is no further row, so the result doesn't exist, and callers have to
// ask for that.
const Value& nextReformOf(const Value& tank) { return table("tank_reform")[tank["reform_stage"].whole() + 1]; }
bool wearsGear(const Value& tank) {
  for (const auto& [component, gear] : tank["equip"].fields())
    if (gear.whole()) return true;
  return false;
}
bool needsReform(const Value& tank) {
  return nextReformOf(tank).exists() && tank["level"].whole() >= nextReformOf(tank)["level"].whole();
}
Value naming(const Value& tank) { return Value::record({{"unique_id", tank["unique_id"]}}); }

// Saves a tank that has changed. The result is its record for the reply.
Value keepTank(const Game& game, Commander& commander, const Value& tank) {
  commander["tank"][tank["unique_id"].text()] = tank;
  return Value::record({{tank["unique_id"].text(), tank::tankRecord(game, commander, tank)}});
}

// A commander's request about one training slot.
class Visit {
 public:
  Visit(const Game& game, Commander& commander, int number)
      : game_(game),
        commander_(commander),
        number_(number),
        slot_(slotOf(commander, number)),
        tank_(tankOf(commander, slot_["unique_id"])) {}

  Value unlock(const Value&) {
    if (status() != kClosed) return game_.refuse("This training slot is already open.", "该训练位已解锁。");
    // Slots open in order: slot 4 stays closed as long as slot 3 is. The first slots are never
    // closed, so there is always one before this.
    if (slotOf(commander_, number_ - 1)["status"].whole() == kClosed) return game_.refuse(kFormerLocked);
    if (lacksVip(recharge::privileges().getTrainAreaOpenVipLevelByIndex(number_)))
      return game_.refuse(Refusal::kVipTooLow);
    commander_.pay(AwardType::DIAMOND, kUnlockCosts[number_ - 1]);
    slot_["status"] = kFree;
    return done();
  }

  // Upgrades the slot. A training that is already running there gains by it, too.
  Value upgrade(const Value&) {
    const int64_t former = slot_["class"].whole();
    if (status() == kClosed) return game_.refuse(kStillLocked);
    if (former == kBestClass) return game_.refuse(kBestAlready);
    if (lacksVip(recharge::privileges().getUpgradeTrainAreaVipLevelByIndex(number_)))
      return game_.refuse(Refusal::kVipTooLow);
    commander_.pay(AwardType::DIAMOND, kUpgradeCosts[former - 1]);
    slot_["class"] = former + 1;
    // Scales the whole yield from the former class to the new one; class 1 has its percentage at
    // index 0. If the percentages were 100 and 120, a yield of 500 would become 600. It multiplies
    // first to round only once. An empty slot has 0 and keeps it.
    slot_["exp"] = slot_["exp"].whole() * kPercents[former] / kPercents[former - 1];
    return done();
  }

  Value start(const Value& p) {
    const int64_t type = p["type"].whole();
    // Replaces the tank found through the slot, which is none for a free slot, by the one that the
    // client names. The checks below and isFull rely on this one.
    tank_ = tankOf(commander_, p["unique_id"]);
    if (status() == kClosed) return game_.refuse(kStillLocked);
    if (!tank_.exists() || type < 1 || type > kTypes)
      return game_.refuse("There is no such training.", "没有这种训练。");
    // Both sides are asked, so that a slot doesn't take a second tank and a tank doesn't train in
    // two slots.
    if (status() == kTraining || tank_["is_train"].flag()) return game_.refuse(kInTraining);
    if (isFull()) return refuseFull();
    commander_.pay(currencyOf(type), feeOf(type, kFees[type - 1], commander_.level()));
    slot_["status"] = kTraining;
    slot_["unique_id"] = tank_["unique_id"].whole();
    slot_["start_time"] = worldTime();
    // The lever `training` may have set a length in seconds; otherwise the hours of the type
    // apply.
    slot_["end_time"] = worldTime() + commander_["training takes"].whole(kHours[type - 1] * kHour);
    // The yield is settled now, by the slot's class and the commander's present level. If he rises
    // while the tank trains, it stays the same; only an upgrade of the slot changes it.
    slot_["exp"] = expOf(int(type), slot_["class"].whole(), commander_.level());
    tank_["is_train"] = 1;
    tank_["train_pos"] = positionOf(number_);
    reply_["tank"] = keepTank(game_, commander_, tank_);
    commander_.did(kBeganTraining, 1, naming(tank_));
    return done();
  }

  // Works before the end, too: the tank then gets what it has earned so far. If the tank is gone,
  // the slot is freed all the same.
  Value collect(const Value&) {
    if (status() != kTraining) return game_.refuse(kNobodyTrains);
    if (tank_.exists()) {
      // The marks are cleared before teach, which saves the tank. The slot must still be intact at
      // that point, because earned() reads its times and yield.
      tank_["is_train"] = 0;
      tank_["train_pos"] = "";
      teach(earned());
    }
    // The slot loses its training but keeps its class, which was paid for.
    slot_ = emptySlot(kFree, slot_["class"].whole());
    return done();
  }

  Value rush(const Value&) {
    if (!tank_.exists()) return game_.refuse(kNobodyTrains);
    if (isFull()) return refuseFull();
    // The price follows from the rushes made before this one, so the count goes up only
    // afterwards.
    commander_.pay(AwardType::DIAMOND, rushCostAfter(commander_.today(kRushes)));
    commander_.countToday(kRushes);
    const int64_t exp = rushExpAt(progress().level);
    // One of the ten possible draws doubles the gain: 50 then become teach(50, 50), and the reply
    // shows the second 50 separately.
    teach(exp, commander_.draw(kCriticalOdds) == 0 ? exp : 0);
    commander_.did(kRushedTraining, 1, naming(tank_));
    return done();
  }

  Value feedCards(const Value& p) {
    if (!tank_.exists()) return game_.refuse(kNobodyTrains);
    if (isFull()) return refuseFull();
    const int64_t cards = cardsOf(p["exp_card"].text());
    const std::vector<std::string> fodder = wordsOf(p["tank"].text());
    // A list of cards that cardsOf rejects counts as 0 cards, so it is refused here unless tanks
    // are offered as well.
    if (cards == 0 && fodder.empty()) return game_.refuse("Choose some XP Cards first.", "请先选择经验卡。");
    if (cards > commander_.balance(AwardType::EXP_CARD)) return game_.refuse(kTooFewCards);
    int64_t exp = cards * kCardExp;
    for (const std::string& uniqueId : fodder) {
      // A copy, since the entry is removed below while its id is still needed for the reply. A
      // tank that is named twice isn't found the second time, so it can't count twice.
      const Value eaten = commander_["tank"][uniqueId];
      if (!eaten.exists()) return game_.refuse(Refusal::kNoSuchTank);
      if (garage::serves(game_, commander_, eaten) || wearsGear(eaten))
        return game_.refuse("This tank is in use or still has gear.", "该战车正在使用中，或仍有装备。");
      exp += Refund(table).expOf(eaten);
      commander_["tank"].remove(uniqueId);
      reply_["eated_tank"].add(eaten["unique_id"]);
    }
    commander_.pay(AwardType::EXP_CARD, cards);
    teach(exp);
    // The deed counts cards alone; tanks that were fed don't show in it.
    if (cards) commander_.did(kFedCards, cards, naming(tank_));
    return done();
  }

 private:
  static std::vector<std::string> wordsOf(const std::string& list) {  // such as "1|3"
    return list.empty() ? std::vector<std::string>() : split(list, "|");
  }

  // How many cards the chosen options stand for: "1|3" are 51. 0 if the list names something else, or an option twice.
  static int64_t cardsOf(const std::string& options) {
    int64_t cards = 0;
    std::set<int64_t> named;
    for (const std::string& word : wordsOf(options)) {
      const int64_t option = Value(word).whole();
      if (option < 1 || option > std::ssize(kCardPacks) || !named.insert(option).second) return 0;
      cards += kCardPacks[option - 1];
    }
    return cards;
  }

  int64_t status() const { return slot_["status"].whole(); }
  Progress progress() const { return {tank_["level"].whole(), tank_["exp"].whole()}; }
  int64_t cap() const { return levelCap(commander_.level(), nextReformOf(tank_)); }
  int64_t earned() const {  // by the training that runs in this slot, so far
    return earnedOf(slot_["exp"].whole(), slot_["start_time"].whole(), slot_["end_time"].whole(), worldTime());
  }
  // Experience that the running training has earned but not yet handed over takes up room, too.
  // With room for 300 and 200 earned, a rush may still add some; with 300 earned the tank is full,
  // or else collecting would bring nothing.
  bool isFull() const { return progress().roomBelow(cap()) <= earned(); }
  bool lacksVip(int64_t level) const { return recharge::vipLevel(commander_) < level; }
  Value refuseFull() const {
    return isCappedByRefit(cap(), nextReformOf(tank_))
               ? game_.refuse("This tank must be refitted first.", "请先改造该战车。")
               : game_.refuse(kAtCap);
  }

  // Gives the tank experience. The reply tells how much it has really gained, which is less when it reaches its cap.
  void teach(int64_t exp, int64_t critical = 0) {
    const Progress before = progress(), after = before.after(exp + critical, cap());
    // Strength and power have to be taken before the tank changes and is saved, because the reply
    // tells the differences.
    const TankAttributes weaker = tank::totalOf(commander_, tank_);
    const int64_t formerPower = tank::fightPower(commander_), gained = before.gainUpTo(after);
    tank_["level"] = after.level;
    tank_["exp"] = after.exp;
    reply_["tank"] = keepTank(game_, commander_, tank_);
    const TankAttributes stronger = tank::totalOf(commander_, tank_);
    // The plain gain is filled first and the critical part gets the rest. With 50 and 50 critical
    // but room for 70, the reply says 50 and `crit_exp` 20; with room for 30 it says 30 and has no
    // `crit_exp`.
    reply_["exp"] = Value::record({{"add_exp", std::min(gained, exp)},
                                   {"upgrade_level", after.level - before.level},
                                   {"attack", stronger.attack - weaker.attack},
                                   {"defense", stronger.defense - weaker.defense},
                                   {"blood", stronger.blood - weaker.blood}});
    if (gained > exp) reply_["crit_exp"] = gained - exp;
    reply_["add_fight_power"] = tank::fightPower(commander_) - formerPower;
    if (after.level > before.level)
      commander_.did(kRaisedTank, after.level - before.level,
                     Value::record({{"unique_id", tank_["unique_id"]}, {"level", after.level}}));
  }

  // Ends each request that succeeds. Commander and reply get the same slot, even if only the tank
  // has changed.
  Value done() {
    commander_["train"][positionOf(number_)] = slot_;
    reply_["train"][positionOf(number_)] = slot_;
    return reply_;
  }

  const Game& game_;
  Commander& commander_;
  const int number_;
  // slot_ has to stay before tank_: members are initialised in the order of their declaration, and
  // tank_ is looked up by the id in slot_.
  Value slot_, tank_, reply_ = Value::record();
};
}  // namespace

Value groundsOf(const Commander& commander) {
  Value reply = Value::record({{"train", slotsOf(commander)}, {"times", commander.today(kRushes)}});
  for (int type = 1; type <= kTypes; ++type)
    reply["fee"][std::to_string(type)] = Value::record({{"num", kFees[type - 1]}});
  return reply;
}

void installSlots(Game& game) {
  // The functions must all have the same signature, as the first pair sets the type for the whole
  // list.
  for (const auto& [method, act] : {std::pair{"train.unlock", &Visit::unlock},
                                    {"train.upgrade", &Visit::upgrade},
                                    {"train.start", &Visit::start},
                                    {"train.draw", &Visit::collect},
                                    {"train.rapid", &Visit::rush},
                                    {"train.massRapid", &Visit::feedCards}})
    game.onMethod(method, [&game, act](Commander& commander, const Value& p) {
      // slotAt gives 0 for a position that it doesn't know, so Visit gets real slot numbers only.
      const int slot = slotAt(p["position"].text());
      if (!slot) return game.refuse("There is no such training slot.", "没有这个训练位。");
      return (Visit(game, commander, slot).*act)(p);
    });
}

Value reform(const Game& game, Commander& commander, const Value& p) {
  Value tank = tankOf(commander, p["id"]);
  if (!needsReform(tank)) return game.refuse("This tank can't be refitted now.", "该战车现在无法改造。");
  if (tank["is_train"].flag()) return game.refuse(kInTraining);
  // A refit trades the level for the next stage: the tank begins again at level 1 without
  // experience. needsReform has made sure that this stage has a row.
  tank["reform_stage"] = tank["reform_stage"].whole() + 1;
  tank["level"] = 1;
  tank["exp"] = 0;
  const Value told = keepTank(game, commander, tank);
  commander.did(kRefitted, 1, naming(tank));
  return Value::record({{"tank", told}});
}

bool isAnyDone(const Commander& commander) {
  // Slots without a record were never used, so looking at the stored ones is enough. A finished
  // training keeps its status until it is collected, and in the very second of its end it isn't
  // reported yet.
  for (const auto& [position, slot] : commander["train"].fields())
    if (slot["status"].whole() == kTraining && slot["end_time"].whole() < worldTime()) return true;
  return false;
}

}  // namespace training
