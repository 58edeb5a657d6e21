#include "standin/Commander.h"

#include <algorithm>
#include <random>
#include <stdexcept>

#include "base/Digest.h"
#include "rules/Energy.h"
#include "rules/Formation.h"
#include "rules/Vip.h"
#include "standin/Game.h"
#include "standin/Tables.h"

namespace {
constexpr int64_t kEnergyForLevel = 10;

struct Currency {
  int type;
  const char *record, *field;
};
constexpr Currency kCurrencies[] = {
    {AwardType::DIAMOND, "recharge", "diamond"},
    {AwardType::ENERGY, "resource", "energy"},
    {AwardType::SILVER, "resource", "silver"},
    {AwardType::EXP_CARD, "resource", "exp_card"},
    {AwardType::TECHNOLOGY_HAMMER, "resource", "technology_hammer"},
    {AwardType::BLUE_IRON, "resource", "blue_iron"},
    {AwardType::PURPLE_IRON, "resource", "purple_iron"},
    {AwardType::ORANGE_IRON, "resource", "orange_iron"},
    {AwardType::EXPEDITION_COINS, "resource", "expedition_coins"},
    {AwardType::WHISKY, "resource", "whisky"},
    {AwardType::ADVANCE_MATERAIL, "resource", "advance_material"},
    {AwardType::PRESTIGE, "resource", "prestige"},
    {AwardType::TYPE_SOUL_FRAGMENT, "resource", "soul_fragment"},
    {AwardType::RAFFLE_TICKET, "resource", "ticket"},
    {AwardType::REPUTATION, "resource", "reputation"},
    {AwardType::ARENA_COIN, "resource", "arena_coin"},
    {AwardType::MILITARY_EXPLOIT, "resource", "military_exploit"},
    {AwardType::BATTLE_ACHIEVEMENT, "scores", "duels"},
    {AwardType::BEAT_ENEMY_SOURE, "scores", "beat_enemy"},
};

const Currency* currencyOf(int type) {
  const auto found = std::ranges::find(kCurrencies, type, &Currency::type);
  return found == std::end(kCurrencies) ? nullptr : found;
}

int64_t energyLimit(const Commander& commander) {
  return VipPrivileges(table("vip_privilege")).getEnergyLimitByVipLevel(commander["recharge"]["vip_level"].whole());
}
}  // namespace

int currencyNamed(const std::string& name) {
  for (const Currency& currency : kCurrencies)
    if (name.starts_with(currency.field)) return currency.type;
  return 0;
}

// --- Paying and receiving

int64_t Commander::energy() const {
  const Value& resource = (*this)["resource"];
  return energyAt(worldTime(), resource["energy"].whole(), resource["energy_uptime"].whole(), energyLimit(*this));
}

int64_t Commander::balance(int type) const {
  const Currency* currency = currencyOf(type);
  if (!currency) throw std::logic_error("this is no currency");
  return type == AwardType::ENERGY ? energy() : (*this)[currency->record][currency->field].whole();
}

void Commander::change(int type, int64_t by) {
  const Currency* currency = currencyOf(type);
  const Value record = (*this)[currency->record];
  int64_t count = record[currency->field].whole();
  if (type == AwardType::ENERGY) {
    const Stock energy = grown({count, record["energy_uptime"].whole()}, kEnergyPeriod, energyLimit(*this));
    (*this)["resource"]["energy_uptime"] = energy.since;
    count = energy.count;
  }
  (*this)[currency->record][currency->field] = count + by;
}

void Commander::pay(int type, int64_t id, int64_t count) {
  if (count == 0) return;
  if (count < 0) {  // only a forged request has such a price, and nobody can pay it
    lacked_ = type;
    return;
  }
  if (currencyOf(type)) {
    if (balance(type) < count) lacked_ = type;  // what the same call pays out doesn't make up for it
    change(type, -count);
  } else {
    const auto goods = game_->goods_.find(type);
    if (goods == game_->goods_.end() || !goods->second.take) throw std::logic_error("nobody can pay in this");
    if (!goods->second.take(*this, id, count)) lacked_ = type;
  }
  did(Deed::kPaid, count, Value::record({{"type", type}, {"id", id}}));
}

void Commander::pay(const Value& awards) {
  for (const Value& award : awards.items()) pay(int(award["type"].whole()), award["id"].whole(), award["num"].whole());
}

int Commander::lacks() const {
  for (const Currency& currency : kCurrencies)
    if ((*this)[currency.record][currency.field].whole() < 0) return currency.type;
  return lacked_;
}

Value Commander::receive(const Value& awards) {
  Value received = Value::list();
  for (const Value& award : awards.items()) {
    const int type = int(award["type"].whole());
    int64_t id = award["id"].whole(), count = award["num"].whole();
    if (currencyOf(type)) {
      const bool isForEachLevel =
          std::exchange(id, 0) == 1 && (type == AwardType::SILVER || type == AwardType::TECHNOLOGY_HAMMER);
      if (isForEachLevel) count *= level();
      change(type, count);
      received.add(award);
    } else if (const auto goods = game_->goods_.find(type); goods != game_->goods_.end()) {
      for (const Value& piece : goods->second.credit(*this, award).items()) received.add(piece);
    } else {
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
  Value gain = news["user_exp"];  // what is still untold adds up
  if (!gain.exists())
    gain = Value::record({{"add_exp", 0},
                          {"upgrade_level", 0},
                          {"open_formation", Value::list()},
                          {"upgrade_level_list", Value::record()}});
  gain["add_exp"] = gain["add_exp"].whole() + experience;

  const int64_t before = level();
  const auto need = [this] { return table("level")[level()]["exp"].whole(); };
  int64_t exp = (*this)["baseinfo"]["exp"].whole() + experience;
  while (exp >= need() && table("level")[level() + 1].exists()) {
    exp -= need();
    const int64_t risen = level() + 1;
    (*this)["baseinfo"]["level"] = risen;
    change(AwardType::ENERGY, kEnergyForLevel);
    gain["upgrade_level"] = gain["upgrade_level"].whole() + 1;
    gain["upgrade_level_list"][std::to_string(risen)] =
        Value::record({{"award", receive(table("level")[risen]["award"])}});
    for (size_t position = 0; position < kPositionLevels.size(); ++position)
      if (kPositionLevels[position] == risen) gain["open_formation"].add("p_" + std::to_string(position + 1));
  }
  (*this)["baseinfo"]["exp"] = std::min(exp, need());  // at the last level the bar stays full
  news["user_exp"] = gain;
  for (int64_t risen = before + 1, last = level(); risen <= last; ++risen)
    did(Deed::kRose, 1, Value::record({{"level", risen}}));
}

void Commander::did(std::string_view deed, int64_t count, const Value& details) {
  for (const Game::Listener& hear : game_->listeners_) hear(*this, {deed, count, details});
}

// --- Lots

int64_t Commander::draw(int64_t count) {
  if (count < 1) throw std::logic_error("there is no lot to draw");
  std::minstd_rand lots(uint32_t((*this)["lots"].whole(id())));
  (*this)["lots"] = int64_t(lots());
  return (*this)["lots"].whole() % count;
}

Value Commander::drawRow(const Value& rows, std::string_view weight) {
  std::vector<Value> candidates(rows.items().begin(), rows.items().end());
  for (const auto& [id, row] : rows.fields()) candidates.push_back(row);
  int64_t total = 0;
  for (const Value& row : candidates) total += row[weight].whole();
  int64_t lot = draw(total);
  return *std::ranges::find_if(candidates, [&](const Value& row) { return (lot -= row[weight].whole()) < 0; });
}

// --- While he is logged in

void Commander::logIn() {
  cid = randomToken();
  sign = randomToken();
  news = gifts = told_ = {};
}

void Commander::tellNews(Value& reply) {
  for (const char* name : {"baseinfo", "recharge", "resource"}) {
    const Value record = (*this)[name];
    if (record != told_[name]) reply[name] = record;
    told_[name] = record;
  }
  for (const auto& [name, field] : news.fields()) reply[name] = field;
  news = {};
  if (!reply["award"].exists()) return;
  for (const Value& award : gifts.items()) reply["award"].add(award);
  gifts = {};
}
