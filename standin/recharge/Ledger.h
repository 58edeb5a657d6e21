// The one ledger of the diamonds that commanders have bought. The store writes it. Events read it, or hear of each
// entry:
//
//   const bool isReached = recharge::diamondsBought(commander, run.start) >= diamondsFor(row["cash"].number());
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
  int64_t diamonds = 0;      // bought: they count for VIP levels and events
  int64_t bonus = 0;         // diamonds on top, which count for nothing
  std::string product = "";  // the product's id; only its first purchase brings the bonus
  std::string card = "";     // the month card that comes with the product, for `cardDays` days
  int64_t cardDays = 0;
  int64_t time = worldTime();  // of the order: the commander paid for what was on offer then
};
void credit(Commander& commander, const Recharge& recharge);

bool hasBought(const Commander& commander, const std::string& product);
bool hasRecharged(const Commander& commander);  // ever

// The recharges between two times, the oldest first. Single recharges are only remembered for kRemembered; the sum
// since the beginning stands in the commander's record "recharge".
inline constexpr int64_t kRemembered = 90 * kDay, kEver = std::numeric_limits<int64_t>::max();
struct Entry {
  int64_t time, diamonds;
};
std::vector<Entry> rechargesOf(const Commander& commander, int64_t since, int64_t until = kEver);
int64_t diamondsBought(const Commander& commander, int64_t since, int64_t until = kEver);

std::string paymentTableOf(const Commander& commander);  // the name of the table with his store's prices
StoreMoney moneyOf(const Commander& commander);          // in which his client shows what he has paid

// Brings his VIP level, and the money that his client shows as paid, up to date with the diamonds he has bought. He may
// have come from another store, with another currency.
void settle(Commander& commander);
inline int64_t vipLevel(const Commander& commander) { return commander["recharge"]["vip_level"].whole(); }
void setVipLevel(Commander& commander, int64_t level);
VipPrivileges privileges();

}  // namespace recharge
