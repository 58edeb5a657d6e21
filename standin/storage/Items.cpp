/*
 * Lists, uses and sells the items that a commander owns, kept as counts by id in his "items".
 * Using and selling follow one order: check the count and the item's rules, pay the items from
 * storage, hand out the result, then or just before that report the deed with did(). What a used
 * item gives comes from its trigger, either a fixed currency or a draw from a table.
 */
#include "standin/storage/Items.h"

#include "rules/AwardType.h"
#include "rules/Draw.h"
#include "rules/FeatureAwards.h"
#include "standin/Tables.h"
#include "standin/recharge/Ledger.h"

namespace storage {
namespace {
// What an item does, by its `trigger_type`; `trigger_args` says how much, or which row of random_item_award.
constexpr int kOpens = 14;
// It has a name because use() also refuses these items when the commander's energy is full.
constexpr int kRefreshes = 13;
constexpr std::pair<int, int> kPays[] = {{kRefreshes, AwardType::ENERGY},
                                         {16, AwardType::WHISKY},
                                         {17, AwardType::EXP_CARD},
                                         {18, AwardType::ADVANCE_MATERAIL}};

// Gives the fixed awards and, if there are candidates, one of them drawn at random.
Value drawContents(Commander& commander, const Value& row) {
  Value awards = row["award"];
  const Value& candidates = row["rand_award"];
  if (!candidates.size()) return awards;
  Value drawn = candidates[commander.draw(int64_t(candidates.size()))];
  const int64_t least = row["min"].whole(), most = row["max"].whole();
  // A candidate without a number of its own gets one from `min` to `max`, both included: with 2
  // and 5, draw(4) gives 0 to 3, so the result is 2 to 5.
  if (!drawn["num"].whole()) drawn["num"] = least + commander.draw(most - least + 1);
  awards.add(drawn);
  return awards;
}

// Called once for each item used, so every chest of a pile is drawn separately. An item with
// another trigger gives an empty list.
Value contentsOf(Commander& commander, const Value& item) {
  const int64_t trigger = item["trigger_type"].whole();
  if (trigger == kOpens) return drawContents(commander, table("random_item_award")[item["trigger_args"].text()]);
  for (const auto& [type, currency] : kPays)
    if (type == trigger) return Value::list({awardOf(currency, 0, item["trigger_args"].whole())});
  return Value::list();
}

// The lower bound matters: a count of zero or less would pass the comparison with the stock.
bool owns(const Commander& commander, int64_t id, int64_t count) {
  return count >= 1 && count <= commander["items"][id].whole();
}
Value refuseTooMany(const Game& game) { return game.refuse("You don't have that many.", "物品数量不足，请减少数量。"); }
}  // namespace

// Type 1 is a chest, 3 a material, and everything else goes under props. The three groups are
// there even when empty, while items with a count of 0 are left out.
Value itemsOf(const Commander& commander) {
  Value items = Value::record({{"chest", Value::record()}, {"props", Value::record()}, {"material", Value::record()}});
  for (const auto& [id, count] : commander["items"].fields()) {
    const int64_t type = table("props")[id]["type"].whole();
    const char* kind = type == 1 ? "chest" : type == 3 ? "material" : "props";
    if (count.whole() > 0) items[kind][id] = Value::record({{"id", Value(id).whole()}, {"num", count}});
  }
  return items;
}

Value getPropsList(Commander& commander, const Value&) {
  // The list already holds items that tests have given with a lever. If the reply also told them as awards, the client
  // would count them twice.
  for (const Value gifts = std::exchange(commander.gifts, {}); const Value& gift : gifts.items())
    if (gift["type"].whole() != AwardType::STORAGE) commander.gifts.add(gift);
  return Value::record({{"list", itemsOf(commander)}});
}

// All refusals come before the payment, so a refused request costs nothing. A `max_use_limit` of 0
// means no limit on the count.
Value use(const Game& game, Commander& commander, const Value& p) {
  const int64_t id = p["props_id"].whole(), count = p["num"].whole();
  const Value& item = table("props")[id];
  const int64_t limit = item["max_use_limit"].whole();
  if (!owns(commander, id, count)) return refuseTooMany(game);
  // A recruit order can't be used here: only a draw spends it.
  if (!item["is_use"].flag() || id == Draw::kRecruitOrder || (limit && count > limit))
    return game.refuse("This item can't be used like that.", "该道具不能这样使用。");
  // The energy limit depends on the VIP level. It is checked once, before the items are used, and
  // not again for each of them.
  const int64_t full = recharge::privileges().getEnergyLimitByVipLevel(recharge::vipLevel(commander));
  if (item["trigger_type"].whole() == kRefreshes && commander.energy() >= full)
    return game.refuse("Your vitality is full.", "体力已满。");
  commander.pay(AwardType::STORAGE, id, count);
  Value awards = Value::list();
  for (int64_t number = 0; number < count; ++number)
    for (const Value& award : contentsOf(commander, item).items()) awards.add(award);
  commander.did(kUsed, count, Value::record({{"id", id}}));
  // Equal awards are joined, so that twenty items of a kind show one award and not twenty.
  return Value::record({{"change", count}, {"award", commander.receive(summed(awards))}});
}

Value sell(const Game& game, Commander& commander, const Value& p) {
  const int64_t id = p["props_id"].whole(), count = p["num"].whole();
  const Value& item = table("props")[id];
  if (!owns(commander, id, count)) return refuseTooMany(game);
  // Despite its name, `sell_limit` is a flag that must be set for the item to be sold.
  if (!item["sell_limit"].flag()) return game.refuse("This can't be sold.", "该道具无法出售。");
  commander.pay(AwardType::STORAGE, id, count);
  // The price is per item: 3 items at 200 bring 600 silver.
  commander.receive(AwardType::SILVER, 0, count * item["price"].whole());
  commander.did(kSold, count, Value::record({{"id", id}}));
  return Value::record();
}

}  // namespace storage
