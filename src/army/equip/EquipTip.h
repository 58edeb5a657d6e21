// Tells what a piece of gear is, and what its suit would give.
#pragma once
#include "equip/EquipEntity.h"
#include "ui/BaseView.h"

namespace equip {

struct EquipTip : BaseView {
  // `name` is the award's name, which says so if it is only a fragment.
  EquipTip(const EquipEntity& gear, const std::string& name);
};

}  // namespace equip
