// Tells what a piece of gear is, and what its suit would give.
#pragma once
#include "equip/EquipEntity.h"
#include "ui/BaseView.h"

namespace equip {

struct EquipTip : BaseView {
  EquipTip(const EquipEntity& gear, const std::string& name);  // the name of fragments says that they are some
};

}  // namespace equip
