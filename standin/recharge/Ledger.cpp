/*
 * Records purchased diamonds twice: as dated entries, which answer questions about a span of time,
 * and as a running total, from which the VIP level and the money shown follow. A purchase enters
 * through credit, which updates both records before it hands out the diamonds and announces the
 * deed.
 */
#include "standin/recharge/Ledger.h"

#include <algorithm>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/events/Event.h"

namespace recharge {
namespace {
int64_t bought(const Commander& commander) { return commander["recharge"]["payment_diamond_added"].whole(); }

// Takes the highest level whose price is met, so the order of the rows doesn't matter. If level 1
// cost 100 and level 2 cost 500, 300 diamonds would give 1, and 50 would give 0.
int64_t levelFor(int64_t diamonds) {
  int64_t level = 0;
  for (const auto& [id, price] : table("vip_price").fields())
    if (diamonds >= price["diamond"].whole()) level = std::max(level, price["vip_level"].whole());
  return level;
}

void enter(Commander& commander, const Recharge& recharge) {
  std::vector<Value> entries;
  for (const Value& entry : commander["recharges"].items())
    if (entry["time"].whole() >= worldTime() - kRemembered) entries.push_back(entry);
  entries.push_back(Value::record({{"time", recharge.time}, {"diamonds", recharge.diamonds}}));
  // An order can be credited after a later one, so the new entry doesn't always belong at the end.
  std::ranges::stable_sort(entries, {}, [](const Value& entry) { return entry["time"].whole(); });
  Value ledger = Value::list();
  for (const Value& entry : entries) ledger.add(entry);
  commander["recharges"] = ledger;
}
}  // namespace

void credit(Commander& commander, const Recharge& recharge) {
  enter(commander, recharge);
  Value totals = commander["recharge"];
  totals["payment_diamond_added"] = totals["payment_diamond_added"].whole() + recharge.diamonds;
  if (!recharge.product.empty() && !hasBought(commander, recharge.product))
    totals["payment_diamond_added_first"].add(recharge.product);
  // This replaces the whole record, so it must come before settle, whose `amount` and `vip_level`
  // it would otherwise overwrite. From here on hasBought is true for the product: callers have to
  // work out the bonus before they call credit.
  commander["recharge"] = totals;
  settle(commander);
  commander.receive(AwardType::DIAMOND, 0, recharge.diamonds + recharge.bonus);
  commander.did(kRecharged, recharge.diamonds,
                Value::record({{"card", recharge.card}, {"cardDays", recharge.cardDays}, {"time", recharge.time}}));
}

bool hasBought(const Commander& commander, const std::string& product) {
  return std::ranges::count(commander["recharge"]["payment_diamond_added_first"].items(), Value(product)) > 0;
}

bool hasRecharged(const Commander& commander) { return bought(commander) > 0; }

// `since` is included and `until` is not. Of a run from 100 to 200, a recharge at 100 counts and
// one at 200 doesn't, so runs that adjoin never share one.
std::vector<Entry> rechargesOf(const Commander& commander, int64_t since, int64_t until) {
  std::vector<Entry> entries;
  for (const Value& entry : commander["recharges"].items())
    if (const int64_t time = entry["time"].whole(); time >= since && time < until)
      entries.push_back({time, entry["diamonds"].whole()});
  return entries;
}

int64_t diamondsBought(const Commander& commander, int64_t since, int64_t until) {
  int64_t diamonds = 0;
  for (const Entry& entry : rechargesOf(commander, since, until)) diamonds += entry.diamonds;
  return diamonds;
}

std::string paymentTableOf(const Commander& commander) {
  const Value& client = commander["client"];
  return std::string(paymentTable(client["channel"].text(), client["edition"].text(), client["language"].text()));
}

StoreMoney moneyOf(const Commander& commander) { return storeMoney(paymentTableOf(commander)); }

void settle(Commander& commander) {
  const int64_t diamonds = bought(commander);
  commander["recharge"]["amount"] = moneyFor(diamonds, moneyOf(commander));
  // The level only rises here. A commander who was set to level 5 keeps it, even if his diamonds
  // are enough for just 3.
  if (const int64_t level = levelFor(diamonds); level > vipLevel(commander)) setVipLevel(commander, level);
}

void setVipLevel(Commander& commander, int64_t level) {
  commander.receive(AwardType::ENERGY, 0, 0);  // settles the energy that has come back under the former limit
  commander["recharge"]["vip_level"] = level;
}

VipPrivileges privileges() { return VipPrivileges(table("vip_privilege")); }

}  // namespace recharge
