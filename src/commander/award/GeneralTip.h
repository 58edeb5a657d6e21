// Tells what a thing is called and what it is for.
#pragma once
#include "award/AwardItem.h"
#include "ui/BaseView.h"

namespace award {

struct GeneralTip : BaseView {
  explicit GeneralTip(const ItemData& item);
};

}  // namespace award
