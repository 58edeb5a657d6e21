/*
 * Owns the commander's record and takes replies over into it. The first login creates the record;
 * later ones update the same object. Each part of a reply is announced by its own event as soon as
 * it is in place, so a listener to an early event still sees the old values of the later parts.
 */
#include "player/UserInfoModel.h"

#include <cassert>
#include <cmath>

#include "core/Config.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "engine/net/Storage.h"
#include "player/UserResUtil.h"
#include "rules/Vip.h"

namespace player {

UserInfoEntity& commander() {
  assert(model<UserInfoModel>().userInfoEntity);
  return *model<UserInfoModel>().userInfoEntity;
}

void UserInfoModel::init(const Value& main) {
  // The object is kept, so references to it and its observers survive another login. The clan is
  // set separately because the general update doesn't touch it.
  if (userInfoEntity) {
    updateUserInfo(main);
    return userInfoEntity->setLegion(main["legion"]);
  }
  dru.storage->write("tank_default_kid", main["baseinfo"]["kid"].whole());
  userInfoEntity = std::make_shared<UserInfoEntity>(main);
}

void UserInfoModel::updateUserInfo(const Value& reply) {
  if (!userInfoEntity) return;
  // Emptied first, so that rises and falls from before this reply aren't counted again.
  userInfoEntity->risen.clear();
  userInfoEntity->fallen.clear();
  if (const Value& baseinfo = reply["baseinfo"]; baseinfo.exists()) {
    userInfoEntity->updateBaseInfo(baseinfo);
    EventUtil::dispatch(EventUtil::USER_BASE_INFO_DATA_UPDATE);
  }
  // Comes before the resources, whose energy is computed with the VIP level set here.
  if (const Value& recharge = reply["recharge"]; recharge.exists()) {
    userInfoEntity->updateRecharge(recharge);
    EventUtil::dispatch(EventUtil::USER_RECHARGE_DATA_UPDATE);
  }
  if (const Value& resource = reply["resource"]; resource.exists()) {
    userInfoEntity->updateResource(resource);
    EventUtil::dispatch(EventUtil::USER_RESOURCE_DATA_UPDATE);
  }
}

int64_t UserInfoModel::toNextLevelNeedExp(std::optional<int64_t> level) const {
  return config("level")[levelOr(level)]["exp"].whole();
}

double UserInfoModel::getUserExpPercent() const {
  int64_t need = toNextLevelNeedExp();
  // Rounds to one decimal: 1234 of 5000 gives 246.8, rounded to 247, so 24.7. A level that needs
  // no experience counts as full.
  return need ? std::floor(userInfoEntity->exp() * 1000.0 / need + 0.5) / 10 : 100;
}

int64_t UserInfoModel::getEnergyLimitByVipLevel(std::optional<int64_t> vipLevel) const {
  return VipPrivileges(config("vip_privilege"))
      .getEnergyLimitByVipLevel(vipLevel.value_or(userInfoEntity ? int64_t(userInfoEntity->vipLevel) : 0));
}

std::string UserInfoModel::getRoleIcon() const {
  return getRoleIconByHeadType(userInfoEntity ? std::string(userInfoEntity->headicon) : "");
}

}  // namespace player
