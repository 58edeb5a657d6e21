/*
 * Fills the commander's record from a reply and watches a few of its values. Recharge is taken
 * over before resources, because the energy limit depends on the VIP level. The observers are
 * attached after the first fill, so the values of the login don't count as rises or falls.
 */
#include "player/UserInfoEntity.h"

#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "rules/Energy.h"

namespace player {

namespace {
constexpr TextId kNoLegion = 90019_text;
}

UserInfoEntity::UserInfoEntity(const Value& main) {
  // Creates an amount for each currency in the table before the reply is bound, including those
  // without a member of their own.
  for (const auto& [type, currency] : config("currency").fields()) held(currency["key"].text());
  updateBaseInfo(main["baseinfo"]);
  updateRecharge(main["recharge"]);
  updateResource(main["resource"]);
  setLegion(main["legion"]);

  auto note = [this](ResourceType type) {
    return [this, type](int64_t old, int64_t now) {
      if (now != old) (now > old ? risen : fallen).push_back(type);
    };
  };
  diamond.observe(note(ResourceType::DIAMOND));
  silver.observe(note(ResourceType::SILVER));
  energy.observe([noteEnergy = note(ResourceType::ENERGY)](int64_t old, int64_t now) {
    EventUtil::dispatch(EventUtil::CLIENT_ENERGY_UPDATE);
    noteEnergy(old, now);
  });
  level.observe([](int64_t old, int64_t now) {
    if (now != old) EventUtil::dispatch(LEVEL_CHANGED);
  });
}

UserInfoEntity::Amount& UserInfoEntity::held(const std::string& key) {
  const auto [place, isNew] = held_.try_emplace(key);
  // The key is taken from the map's own entry, which doesn't move when others are added, so the
  // pointer stays valid.
  if (isNew) place->second = std::make_unique<Amount>(this, place->first.c_str());
  return *place->second;
}

void UserInfoEntity::setLegion(const Value& legion) {
  legionName = legion["legion_name"].text(text(kNoLegion));
  legionId = legion["legion_id"].whole();
}

// When the commander has no VIP gifts or no arena coins, the server leaves out their fields `gift` and `arena_coin`. So
// both are also set if they are missing.
void UserInfoEntity::updateRecharge(const Value& recharge) {
  bindAll(recharge);
  gift = recharge["gift"];
}

void UserInfoEntity::updateResource(const Value& resource) {
  bindAll(resource);
  arena_coin = resource["arena_coin"].whole();
  // Has to follow the binding, as it computes from the server's amount and its time.
  growEnergy();
}

void UserInfoEntity::growEnergy() {
  // The VIP level is passed along because the model doesn't hold this record yet while it is being
  // constructed, and would use level 0.
  energy =
      energyAt(serverTime(), energy_server, energy_uptime, model<UserInfoModel>().getEnergyLimitByVipLevel(vipLevel));
}

}  // namespace player
