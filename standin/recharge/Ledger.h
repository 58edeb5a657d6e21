// The one ledger of what commanders have paid money for. The store writes it. Events read it, or hear of each entry:
//
//   const bool isReached = recharge::totalOf(commander, run.start).money >= row["cash"].number();
//   game.onDeed(recharge::kRecharged, [](Commander& commander, const Deed& deed) { ... });
#pragma once
#include <limits>
#include <string>
#include <vector>

#include "rules/StoreMoney.h"
#include "rules/Vip.h"
#include "standin/Game.h"

namespace recharge {

// A deed: `count` is the diamonds bought, the details hold `card`, `cardDays` and `time`. The ledger and the VIP level
// are already up to date when listeners hear of it.
inline constexpr std::string_view kRecharged = "recharged";

struct Recharge {
  double money = 0;
  int64_t diamonds = 0;      // bought: they count for VIP levels and events
  int64_t bonus = 0;         // diamonds on top, which count for nothing
  std::string product = "";  // the product's id; only its first purchase brings the bonus
  std::string card = "";     // the month card that comes with the product, for `cardDays` days
  int64_t cardDays = 0;
  int64_t time = worldTime();  // of the order: the commander paid for what was on offer then
};
void credit(const Game& game, Commander& commander, const Recharge& recharge);

bool hasBought(const Commander& commander, const std::string& product);
bool hasRecharged(const Commander& commander);  // ever

// The recharges between two times, the oldest first. Single recharges are only remembered for kRemembered; the sums
// since the beginning stand in the commander's record "recharge".
inline constexpr int64_t kRemembered = 90 * kDay, kEver = std::numeric_limits<int64_t>::max();
struct Entry {
  int64_t time;
  double money;
  int64_t diamonds;
};
std::vector<Entry> rechargesOf(const Commander& commander, int64_t since, int64_t until = kEver);
struct Total {
  double money = 0;
  int64_t diamonds = 0;
};
Total totalOf(const Commander& commander, int64_t since, int64_t until = kEver);

std::string paymentTableOf(const Commander& commander);  // the name of the table with his store's prices
// The currency in which the ledger counts the commander's payments. Sums from tables must be converted to it:
// sumIn(moneyOf(commander), row["cash"]).
StoreMoney moneyOf(const Commander& commander);

inline int64_t vipLevel(const Commander& commander) { return commander["recharge"]["vip_level"].whole(); }
void setVipLevel(Commander& commander, int64_t level);
VipPrivileges privileges();

}  // namespace recharge
