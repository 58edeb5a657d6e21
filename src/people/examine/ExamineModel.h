// The commander whom the player has looked at last, ready to be shown. Ids that the tables don't have are left out.
#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "equip/EquipEntity.h"
#include "tank/TankEntity.h"

namespace examine {

using OtherTank = std::shared_ptr<const tank::OtherTankEntity>;

struct ExamineTechItem {
  int64_t id;
  std::string name, attr, value;  // "Sloped Armor", "Defense Bonus", "2.5%"
};

struct ExamineAchieveItem {
  struct Bonus {
    std::string name, value;  // both empty in a slot that isn't used
  };
  int64_t id, level;
  std::string name;
  std::vector<Bonus> attr;
};

class ExamineModel : public BaseModel {
 public:
  void init(const Value& reply);

  std::string headIcon, nickname;
  int64_t level = 0, fight_power = 0;
  Value pvp_rank;                                        // his arena rank; empty if he has none
  std::vector<OtherTank> tankList;                       // in the order of the formation
  std::map<int64_t, std::vector<ExamineTechItem>> tech;  // by their `template` in the table technology_type
  std::vector<ExamineAchieveItem> achieve;               // sorted by id
};

using Loadout = std::array<equip::EquipPtr, Gear::kSlots>;  // null in an empty slot
Loadout getOtherEquipEntity(const tank::TankEntity& tank);

namespace ExamineService {
void show(int64_t kid, Answer answer);
}

}  // namespace examine
