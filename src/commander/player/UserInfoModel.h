// The commander who is logged in, and what follows from his level and VIP level.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/BaseModel.h"
#include "player/UserInfoEntity.h"

namespace player {

// Event: the commander's level is another one now.
inline constexpr char LEVEL_CHANGED[] = "levelChanged";

class UserInfoModel : public BaseModel {
 public:
  // Nothing before the login. Screens may keep it: the next login brings another.
  std::shared_ptr<UserInfoEntity> userInfoEntity;

  void init(const Value& main);
  void updateUserInfo(const Value& reply);  // baseinfo, recharge and resource, whichever it carries

  int64_t toNextLevelNeedExp(std::optional<int64_t> level = {}) const;
  double getUserExpPercent() const;  // with one decimal; 100 past the last level
  // Caps that follow from the commander's level.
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

// The player's own record, which every screen asks for; only after a login.
UserInfoEntity& commander();

}  // namespace player
