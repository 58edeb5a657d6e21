// The commander who is logged in, and what follows from his level and VIP level.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/BaseModel.h"
#include "player/UserInfoEntity.h"

namespace player {

// The event that the commander's level has changed.
inline constexpr char LEVEL_CHANGED[] = "levelChanged";

class UserInfoModel : public BaseModel {
 public:
  // The commander's record; null before the login. Screens may keep the pointer: the next login makes a new record.
  std::shared_ptr<UserInfoEntity> userInfoEntity;

  void init(const Value& main);
  void updateUserInfo(const Value& reply);  // takes baseinfo, recharge and resource, as far as the reply has them

  int64_t toNextLevelNeedExp(std::optional<int64_t> level = {}) const;
  double getUserExpPercent() const;  // experience within the level, with one decimal; 100 at the highest level
  // The highest levels that tanks, gear and technologies can have at a commander level.
  int64_t getMaxTankLevelByUserLevel(std::optional<int64_t> level = {}) const { return levelOr(level); }
  int64_t getMaxEquipLevelByUserLevel(std::optional<int64_t> level = {}) const { return 2 * levelOr(level); }
  int64_t getMaxTechnologyLevelByUserLevel(std::optional<int64_t> level = {}) const { return levelOr(level); }
  int64_t getEnergyLimitByVipLevel(std::optional<int64_t> vipLevel = {}) const;
  std::string getRoleIcon() const;

 private:
  int64_t levelOr(std::optional<int64_t> level) const {
    return level.value_or(userInfoEntity ? int64_t(userInfoEntity->level) : 1);
  }
};

// The record of the player's own commander. Call this only after a login.
UserInfoEntity& commander();

}  // namespace player
