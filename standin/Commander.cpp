#include "standin/Commander.h"

#include <algorithm>
#include <limits>
#include <random>
#include <stdexcept>

#include "base/Digest.h"
#include "rules/Energy.h"
#include "rules/Formation.h"
#include "standin/Clock.h"
#include "standin/Goods.h"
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
}  // namespace

int currencyNamed(const std::string& name) {
  for (const Currency& currency : kCurrencies)
    if (name.starts_with(currency.field)) return currency.type;
  return 0;
}

// --- Currencies

int64_t Commander::energy() const {
  const Value& resource = (*this)["resource"];
  return energyAt(worldTime(), resource["energy"].whole(), resource["energy_uptime"].whole(), kEnergyLimit);
}

void Commander::change(int type, int64_t by) {
  const Currency* currency = currencyOf(type);
  if (!currency) throw std::logic_error("this is no currency");
  const Value record = (*this)[currency->record];
  int64_t count = record[currency->field].whole();
  if (type == AwardType::ENERGY) {
    const Stock energy = grown({count, record["energy_uptime"].whole()}, kEnergyPeriod, kEnergyLimit);
    (*this)["resource"]["energy_uptime"] = energy.since;
    count = energy.count;
  }
  (*this)[currency->record][currency->field] = count + by;
}

void Commander::pay(int type, int64_t count) {
  // Only a forged request has a price below zero, and nobody can pay that one.
  change(type, count >= 0 ? -count : std::numeric_limits<int64_t>::min() / 2);
}

int Commander::lacks() const {
  for (const Currency& currency : kCurrencies)
    if ((*this)[currency.record][currency.field].whole() < 0) return currency.type;
  return 0;
}

Value Commander::receive(const Value& awards) {
  Value received = Value::list();
  for (const Value& award : awards.items()) {
    const int type = int(award["type"].whole());
    if (!currencyOf(type)) {
      for (const Value& piece : receiveGoods(*this, award).items()) received.add(piece);
      continue;
    }
    const bool isForEachLevel =
        award["id"].whole() == 1 && (type == AwardType::SILVER || type == AwardType::TECHNOLOGY_HAMMER);
    change(type, award["num"].whole() * (isForEachLevel ? level() : 1));
    received.add(award);
  }
  return received;
}

// --- Experience

void Commander::learn(int64_t experience) {
  Value gain = news["user_exp"];  // what is still untold adds up
  if (!gain.exists())
    gain = Value::record({{"add_exp", 0},
                          {"upgrade_level", 0},
                          {"open_formation", Value::list()},
                          {"upgrade_level_list", Value::record()}});
  gain["add_exp"] = gain["add_exp"].whole() + experience;

  const auto need = [this] { return table("level")[level()]["exp"].whole(); };  // 0 at the last level
  int64_t exp = (*this)["baseinfo"]["exp"].whole() + experience;
  while (need() > 0 && exp >= need()) {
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
  (*this)["baseinfo"]["exp"] = exp;
  news["user_exp"] = gain;
}

int64_t Commander::draw(int64_t count) {
  if (count < 1) throw std::logic_error("there is no lot to draw");
  std::minstd_rand lots(uint32_t((*this)["lots"].whole(id())));
  (*this)["lots"] = int64_t(lots());
  return (*this)["lots"].whole() % count;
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
