// A cell of 210 x 125 for one position of a formation: the tank that stands there, or that the position is empty or
// locked. Each render hides the cell's red dot and its `light`, the glowing frame of the chosen cell.
#pragma once
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "tank/TankEntity.h"
#include "ui/BaseView.h"

namespace garage {

class GarageTankCell : public BaseView {
 public:
  GarageTankCell() : BaseView("view/garage/GarageTankCell") { renderEmpty(); }

  void render(const tank::TankEntity& tank);
  void renderEmpty();
  void renderLocked(int position);  // shows the level that opens the position

  void setShowLevel(bool isShown) { tankLevel.setVisible(isShown); }
  // Shows or hides the badge of refits until the next render.
  void setShowLevelBg(bool isShown) { reform_bg.setVisible(isShown); }

  Node& light = InjectView("light");
  Node& redDot = InjectView("redDot");

 private:
  Sprite& bg = InjectView<Sprite>("bg");
  Sprite& tankImg = InjectView<Sprite>("tankImg");
  Label& tankName = InjectView<Label>("tankName");
  Label& tankLevel = InjectView<Label>("tankLevel");
  Node& reform_bg = InjectView("reform_bg");
};

}  // namespace garage
