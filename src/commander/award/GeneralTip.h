// A tip with an award's name and description.
#pragma once
#include "award/AwardItem.h"
#include "ui/BaseView.h"

namespace award {

struct GeneralTip : BaseView {
  explicit GeneralTip(const ItemData& item);
};

}  // namespace award
