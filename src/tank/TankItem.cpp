#include "tank/TankItem.h"

#include "core/InternationalUtil.h"

namespace tank {
using namespace award;

TankItem::TankItem(const ItemData& item) : AwardView("view/common/TankItem") {
  params_ = item;
  fatherSprite.setPicture(item.bg);
  childSprite.setPicture(item.icon);
  if (item.callback) OnClickForBuilding(fatherSprite, item.callback);
  name.setText(item.name);
  name.setColor(item.nameTextColor);
  name.setFont("", InternationalUtil::getTankFontSize());
  setTitlePosition(1);
}

void TankItem::setTitlePosition(int position) {
  name.setVisible(true);
  name.setAnchor(position == 2 ? Point{1, 0.5f} : Point{0.5f, 0.5f});
  if (position == 1) name.setPosition({97, -15});
  if (position == 2) name.setPosition({185, 20});
}

}  // namespace tank
