// Tips about a tank, the player's or any other: its figures without any bonus, its talent and its story.
//
//   alert().showTip(create<TankTip>(*tank));  // until the next tap beside it
//   showDialog<TankTip2>(*tank);              // until it is closed; leads on to what players say of the tank
#pragma once
#include "tank/TankEntity.h"
#include "ui/BaseDialog.h"

namespace tank {

struct TankTip : BaseView {
  explicit TankTip(const TankEntity& tank);
};

struct TankTip2 : BaseDialog {
  explicit TankTip2(const TankEntity& tank);
};

}  // namespace tank
