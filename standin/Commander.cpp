/*
 * Moves currencies and goods in and out of a commander's record and reports the results as deeds.
 * pay and receive look at each award's type: currencies go through change, other goods through the
 * handlers registered with the game. A payment that he can't afford isn't undone here but leaves a
 * trace that lacks finds. learn turns experience into levels, whose awards go back through
 * receive. tellNews compares the records with the copies last told, which logIn clears so that the
 * next reply carries them whole.
 */
#include "standin/Commander.h"

#include <algorithm>
#include <random>
#include <stdexcept>

#include "base/Digest.h"
#include "rules/AwardType.h"
#include "rules/Energy.h"
#include "rules/Formation.h"
#include "rules/Vip.h"
#include "standin/Game.h"
#include "standin/Tables.h"

namespace {
constexpr int64_t kEnergyForLevel = 10;

const Value& currencyOf(int type) { return table("currency")[type]; }  // nothing for goods

// The part of a commander that holds this currency: `resource`, unless the currency's row names another `record`.
std::string recordOf(const Value& currency) { return currency["record"].text("resource"); }
int64_t countOf(const Commander& commander, const Value& currency) {
  return commander[recordOf(currency)][currency["key"].text()].whole();
}

int64_t energyLimit(const Commander& commander) {
  return VipPrivileges(table("vip_privilege")).getEnergyLimitByVipLevel(commander["recharge"]["vip_level"].whole());
}
}  // namespace

// A name also matches if it is the key with an s added.
int currencyNamed(const std::string& name) {
  for (const auto& [type, currency] : table("currency").fields())
    if (const std::string key = currency["key"].text(); name == key || name == key + "s")
      return int(currency["id"].whole());
  return 0;
}

// For such an award with the number 50, receive credits 600 to a commander at level 12.
bool goesByLevel(const Value& award) {
  return award["id"].whole() == 1 && currencyOf(int(award["type"].whole()))["by_level"].flag();
}

// --- Paying and receiving

int64_t Commander::energy() const {
  const Value& resource = (*this)["resource"];
  return energyAt(worldTime(), resource["energy"].whole(), resource["energy_uptime"].whole(), energyLimit(*this));
}

// Energy is reckoned up to the present, while other currencies are read as stored.
int64_t Commander::balance(int type) const {
  if (!currencyOf(type).exists()) throw std::logic_error("this is no currency");
  return type == AwardType::ENERGY ? energy() : countOf(*this, currencyOf(type));
}

// The count may fall below zero, which is how lacks notices overspending.
void Commander::change(int type, int64_t by) {
  const Value& currency = currencyOf(type);
  int64_t count = countOf(*this, currency);
  if (type == AwardType::ENERGY) {
    const int64_t since = (*this)["resource"]["energy_uptime"].whole();
    // What has grown back is settled first, so the change applies to the present amount: with a
    // limit of 100, 90 stored and 5 grown back, paying 20 leaves 75. At the limit, growth starts
    // anew from now.
    const Stock energy = grown({count, since}, kEnergyPeriod, energyLimit(*this));
    (*this)["resource"]["energy_uptime"] = energy.since;
    count = energy.count;
  }
  (*this)[recordOf(currency)][currency["key"].text()] = count + by;
}

void Commander::pay(int type, int64_t id, int64_t count) {
  if (count == 0) return;
  if (count < 0) {  // only a forged request has such a price, and nobody can pay it
    lacked_ = type;
    return;
  }
  if (currencyOf(type).exists()) {
    if (balance(type) < count) lacked_ = type;  // refuses the call, even if awards follow that would cover the price
    change(type, -count);
  } else {
    const auto goods = game_->goods_.find(type);
    // Goods registered without a take handler can be received but not paid in.
    if (goods == game_->goods_.end() || !goods->second.take) throw std::logic_error("nobody can pay in this");
    if (!goods->second.take(*this, id, count)) lacked_ = type;
  }
  did(Deed::kPaid, count, Value::record({{"type", type}, {"id", id}}));
}

void Commander::pay(const Value& awards) {
  for (const Value& award : awards.items()) pay(int(award["type"].whole()), award["id"].whole(), award["num"].whole());
}

// A currency below zero is reported before the mark that pay has left.
int Commander::lacks() const {
  for (const auto& [type, currency] : table("currency").fields())
    if (countOf(*this, currency) < 0) return int(currency["id"].whole());
  return lacked_;
}

Value Commander::receive(const Value& awards) {
  Value received = Value::list();
  for (const Value& award : awards.items()) {
    const int type = int(award["type"].whole());
    int64_t id = award["id"].whole(), count = award["num"].whole();
    if (const Value& currency = currencyOf(type); currency.exists()) {
      // Deeds name currencies with id 0, so listeners see no difference between awards by level
      // and plain ones.
      id = 0;
      if (goesByLevel(award)) count *= level();
      change(type, count);
      received.add(award);
    } else if (const auto goods = game_->goods_.find(type); goods != game_->goods_.end()) {
      for (const Value& piece : goods->second.credit(*this, award).items()) received.add(piece);
    } else {
      // A type that is neither a currency nor registered goods is dropped: no credit, no entry in
      // the reply and no deed.
      continue;
    }
    if (count > 0) did(Deed::kReceived, count, Value::record({{"type", type}, {"id", id}}));
  }
  return received;
}

Value Commander::receive(int type, int64_t id, int64_t count) {
  return receive(Value::list({awardOf(type, id, count)}));
}

// --- Experience and deeds

void Commander::learn(int64_t experience) {
  Value gain = news["user_exp"];  // experience of which the client hasn't heard yet
  if (!gain.exists())
    gain = Value::record({{"add_exp", 0},
                          {"upgrade_level", 0},
                          {"open_formation", Value::list()},
                          {"upgrade_level_list", Value::record()}});
  gain["add_exp"] = gain["add_exp"].whole() + experience;

  const int64_t before = level();
  // Reads the level at each call, because the loop below raises it.
  const auto need = [this] { return table("level")[level()]["exp"].whole(); };
  int64_t exp = (*this)["baseinfo"]["exp"].whole() + experience;
  // With 80 points, 250 learned and needs of 100, 150 and 200, 330 becomes 230 and then 80: two
  // levels risen, 80 points left. The second condition stops the rise at the table's last level.
  while (exp >= need() && table("level")[level() + 1].exists()) {
    exp -= need();
    // The new level is stored before its award is received, since awards by level are multiplied
    // by it.
    const int64_t risen = level() + 1;
    (*this)["baseinfo"]["level"] = risen;
    change(AwardType::ENERGY, kEnergyForLevel);
    gain["upgrade_level"] = gain["upgrade_level"].whole() + 1;
    gain["upgrade_level_list"][std::to_string(risen)] =
        Value::record({{"award", receive(table("level")[risen]["award"])}});
    // Positions are named from 1, so the level at index 0 opens "p_1".
    for (size_t position = 0; position < kPositionLevels.size(); ++position)
      if (kPositionLevels[position] == risen) gain["open_formation"].add("p_" + std::to_string(position + 1));
  }
  (*this)["baseinfo"]["exp"] = std::min(exp, need());  // at the last level the experience bar stays full
  news["user_exp"] = gain;
  // Listeners run once level, experience and news are stored, as they get the commander and may
  // change him. The last level is fixed beforehand, so levels that a listener adds through learn
  // aren't reported twice.
  for (int64_t risen = before + 1, last = level(); risen <= last; ++risen)
    did(Deed::kRose, 1, Value::record({{"level", risen}}));
}

void Commander::did(std::string_view deed, int64_t count, const Value& details) {
  for (const Game::Listener& hear : game_->listeners_) hear(*this, {deed, count, details});
}

// --- Drawing lots

int64_t Commander::draw(int64_t count) {
  // Also reached from drawRow when there are no rows or their weights add up to 0.
  if (count < 1) throw std::logic_error("there is no lot to draw");
  // The latest number drawn is kept as the next seed; a commander without one starts from his id.
  std::minstd_rand lots(uint32_t((*this)["lots"].whole(id())));
  (*this)["lots"] = int64_t(lots());
  return (*this)["lots"].whole() % count;
}

// Takes the items of a list or the fields of a table.
Value Commander::drawRow(const Value& rows, std::string_view weight) {
  std::vector<Value> candidates(rows.items().begin(), rows.items().end());
  for (const auto& [id, row] : rows.fields()) candidates.push_back(row);
  int64_t total = 0;
  for (const Value& row : candidates) total += row[weight].whole();
  int64_t lot = draw(total);
  // Weights act as widths laid end to end: with 2, 3 and 5, lot 4 goes to 2 and then to -1, which
  // picks the second row. A row of weight 0 is never picked.
  return *std::ranges::find_if(candidates, [&](const Value& row) { return (lot -= row[weight].whole()) < 0; });
}

// --- While the commander is logged in

void Commander::logIn() {
  formerCid = cid;
  language = game_->language();
  cid = randomToken();
  sign = randomToken();
  news = gifts = told_ = {};
  // Must run before the time is noted below, since it counts the missed days from the old one.
  arrive();
  (*this)["last seen"] = worldTime();
}

void Commander::arrive() {
  const Value before = (*this)["last seen"];
  // Counts calendar days, not spans of 24 hours: last seen on day 100 and back on day 103 gives 3,
  // of which 2 were missed.
  const int64_t days = ::today() - dayOf(before.whole());
  if (days == 0) return;
  (*this)["last seen"] = worldTime();
  if (before.exists() && days > 1) did(Deed::kMissedDays, days - 1);
}

// Without a "told level" the present level stands in, which gives 0.
int64_t Commander::untoldLevels() const { return level() - (*this)["told level"].whole(level()); }

void Commander::tellNews(Value& reply) {
  for (const char* name : {"baseinfo", "recharge", "resource"}) {
    const Value record = (*this)[name];
    if (record != told_[name]) reply[name] = record;
    told_[name] = record;
  }
  // Written after the records, so a news field of the same name takes precedence.
  for (const auto& [name, field] : news.fields()) reply[name] = field;
  news = {};
  if (!reply["award"].exists()) return;
  for (const Value& award : gifts.items()) reply["award"].add(award);
  gifts = {};
}
