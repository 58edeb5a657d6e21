// What each VIP level costs, and which privileges and gifts it brings. The commander's own VIP level is in his record
// (player/UserInfoEntity.h).
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/ColorMapUtil.h"
#include "rules/Vip.h"

namespace vip {

// The description of a privilege: texts side by side, each in its colour.
struct VipDescInfo {
  std::string type;  // "1" for a single text, "2" for several
  std::vector<std::string> txt;
  std::vector<std::optional<Color>> color;
};

struct VipPrivilegeEntry {
  int64_t type, param;
  VipDescInfo desc;
};

struct VipLevelRecord {
  int64_t level;
  double price;     // dollars paid in all by which a player reaches the level
  int64_t diamond;  // diamonds bought in all by which he reaches it
  Value daily_award, gift_award;
  std::vector<VipPrivilegeEntry> privilege;  // only privileges that have a description
};

class VipModel : public BaseModel, public VipPrivileges {
 public:
  VipModel();

  std::vector<VipLevelRecord> list;  // from level 1 on

  // The VIP level at which the screen of privileges opens: the highest reached level whose gift the player hasn't taken
  // yet, otherwise the next level to reach.
  int64_t getShowPrivileIndex() const;

  static VipDescInfo getDescInfoByStr(std::string_view markup);
};

}  // namespace vip
