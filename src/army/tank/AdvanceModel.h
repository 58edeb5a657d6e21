// The rules of advancement (rules/Advancement.h) for a given tank. This client has no screens to advance tanks; what
// AdvanceModel adds to the rules is for such screens.
#pragma once
#include "core/BaseModel.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "tank/TankEntity.h"
#include "ui/Attribute.h"

namespace tank {

class AdvanceModel : public LaunchModel, public Advancement {
 public:
  AdvanceModel() : Advancement(config) {}

  bool testGrowUpEnable(const TankEntity& tank) const { return atGrowUp(tank.tank_id).exists(); }
  bool testMax(const TankEntity& tank) const { return tank.advance_level >= std::ssize(atScepcailList(tank.tank_id)); }

  // The special bonus of the tank's next level of advancement; at the highest level, that level's own.
  Value atSpecailAttr(const TankEntity& tank) const { return atSpecailByLevel(tank.tank_id, tank.advance_level + 1); }

  // Whether the level of advancement that the tank has just reached brought a special bonus other than the star-up,
  // which turns the tank into a better kind.
  bool testAddStar(const TankEntity& tank) const {
    const Value special = atSpecailByLevel(tank.tank_id, tank.advance_level);
    return special.exists() && Special(special["type"].whole()) != Special::StarUp;
  }

  // What showSomeImageToast shows after an advancement: of all changes only that of the battle rating, which has the
  // key "100".
  static std::vector<Attribute::Params> getAddAttribute(const Value& changes) {
    const int64_t change = changes["100"].whole();
    if (!change) return {};
    return {{.attributeImg = "Resources/toast/battle_rating.png", .numType = 21, .value = change}};
  }

  // The word for a special bonus, by its `type`.
  static std::string attrTypes(int64_t type) {
    constexpr TextId words[] = {3008_text, 3009_text, 3010_text, 3011_text, 3012_text, 3013_text, 3014_text, 3015_text,
                                3016_text, 3017_text, 3018_text, 3019_text, 3020_text, 3021_text, 3022_text};
    constexpr TextId other = 3023_text;
    return text(type >= 1 && type <= std::ssize(words) ? words[type - 1] : other);
  }
};

}  // namespace tank
