/*
 * Draws a cell of the tank list as taken, empty or locked. render and renderLocked both start from
 * renderEmpty, which wipes what the cell showed before, so the list can use a cell again for
 * another position.
 */
#include "garage/GarageTankCell.h"

#include "core/InternationalUtil.h"
#include "tank/GarageModel.h"
#include "tank/Marks.h"
#include "ui/Attribute.h"

namespace garage {
using namespace tank;

void GarageTankCell::render(const TankEntity& tank) {
  renderEmpty();
  bg.setPicture(tank.getIconBg());
  tankImg.setPicture(tank.getIcon());
  InjectView("nameGround").setVisible(true);
  tankName.setText(tank.nameWithAdvance());
  tankName.setColor(tank.getFontColor());
  tankLevel.setText("LV." + std::to_string(tank.level));
  showRefits(*this, tank.reform_stage);
}

void GarageTankCell::renderEmpty() {
  // render turns the ground of the name on again; the light and the red dot are left to the
  // caller.
  for (Node* mark : {&light, &redDot, &reform_bg, &InjectView("nameGround")}) mark->setVisible(false);
  bg.setPicture("tank/bg/bg1.png");
  // Takes away the opening level that renderLocked has added to this picture, which would
  // otherwise stay on top of the next tank.
  tankImg.removeChildren();
  tankImg.setPicture("Resources/garage/c_14.png");
  tankName.setText("");
  tankLevel.setText("");
}

void GarageTankCell::renderLocked(int position) {
  renderEmpty();
  tankImg.setPicture("Resources/common/icon/c_8.png");
  constexpr InternationalUtil::Number kDigitsX{68, 5};
  const Attribute::Params opensAt{.attributeImg = "Resources/garage/c_16.png",
                                  .unitImg = "Resources/garage/c_16_unit.png",
                                  .numType = 16,
                                  .value = GarageModel::getUnlockLevelByIndex(position)};
  addViewTo<Attribute>(tankImg, opensAt).node().setPosition({kDigitsX(), -5});
}

}  // namespace garage
