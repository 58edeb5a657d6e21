#include "standin/recharge/Ledger.h"

#include <algorithm>
#include <cmath>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/events/Event.h"

namespace recharge {
namespace {
// Rounds to the cent, or prices like 0.99 would add up to a hair less than a threshold.
double sum(double money, double more) { return std::round((money + more) * 100) / 100; }

// The VIP level that the commander has paid for. It goes by what the screens show as the way to the next level: money
// in English, diamonds in Chinese.
int64_t levelReached(const Game& game, const Commander& commander) {
  const Value& totals = commander["recharge"];
  const auto isReached = [&](const Value& price) {
    if (game.language() == "cn") return totals["payment_diamond_added"].whole() >= price["diamond"].whole();
    return totals["amount"].number() >= sumIn(moneyOf(commander), price["amount"].number());
  };
  int64_t level = 0;
  for (const auto& [id, price] : table("vip_price").fields())
    if (isReached(price)) level = std::max(level, price["vip_level"].whole());
  return level;
}

void enter(Commander& commander, const Recharge& recharge) {
  std::vector<Value> entries;
  for (const Value& entry : commander["recharges"].items())
    if (entry["time"].whole() >= worldTime() - kRemembered) entries.push_back(entry);
  entries.push_back(
      Value::record({{"time", recharge.time}, {"money", recharge.money}, {"diamonds", recharge.diamonds}}));
  std::ranges::stable_sort(entries, {}, [](const Value& entry) { return entry["time"].whole(); });
  Value ledger = Value::list();
  for (const Value& entry : entries) ledger.add(entry);
  commander["recharges"] = ledger;
}
}  // namespace

void credit(const Game& game, Commander& commander, const Recharge& recharge) {
  enter(commander, recharge);
  Value totals = commander["recharge"];
  totals["amount"] = sum(totals["amount"].number(), recharge.money);
  totals["payment_diamond_added"] = totals["payment_diamond_added"].whole() + recharge.diamonds;
  if (!recharge.product.empty() && !hasBought(commander, recharge.product))
    totals["payment_diamond_added_first"].add(recharge.product);
  commander["recharge"] = totals;
  setVipLevel(commander, std::max(vipLevel(commander), levelReached(game, commander)));
  commander.receive(AwardType::DIAMOND, 0, recharge.diamonds + recharge.bonus);
  commander.did(kRecharged, recharge.diamonds,
                Value::record({{"card", recharge.card}, {"cardDays", recharge.cardDays}, {"time", recharge.time}}));
}

bool hasBought(const Commander& commander, const std::string& product) {
  return std::ranges::count(commander["recharge"]["payment_diamond_added_first"].items(), Value(product)) > 0;
}

bool hasRecharged(const Commander& commander) { return commander["recharge"]["amount"].number() > 0; }

std::vector<Entry> rechargesOf(const Commander& commander, int64_t since, int64_t until) {
  std::vector<Entry> entries;
  for (const Value& entry : commander["recharges"].items())
    if (const int64_t time = entry["time"].whole(); time >= since && time < until)
      entries.push_back({time, entry["money"].number(), entry["diamonds"].whole()});
  return entries;
}

Total totalOf(const Commander& commander, int64_t since, int64_t until) {
  Total total;
  for (const Entry& entry : rechargesOf(commander, since, until))
    total = {sum(total.money, entry.money), total.diamonds + entry.diamonds};
  return total;
}

std::string paymentTableOf(const Commander& commander) {
  const Value& client = commander["client"];
  return std::string(paymentTable(client["channel"].text(), client["edition"].text(), client["language"].text()));
}

StoreMoney moneyOf(const Commander& commander) { return storeMoney(paymentTableOf(commander)); }

void setVipLevel(Commander& commander, int64_t level) {
  commander.receive(AwardType::ENERGY, 0, 0);  // settles the energy that has come back under the former limit
  commander["recharge"]["vip_level"] = level;
}

VipPrivileges privileges() { return VipPrivileges(table("vip_privilege")); }

}  // namespace recharge
