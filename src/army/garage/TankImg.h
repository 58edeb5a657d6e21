// A tank on a position of the formation, seen from above, with its name over it. In modes where tanks stay damaged it
// also shows its bars, or that it is dead.
#pragma once
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "garage/FormationContext.h"
#include "tank/Avatar.h"
#include "tank/Bars.h"
#include "tank/TankEntity.h"

namespace garage {

// The bars for a tank's hit points and morale, one above the other. Their position is the lower left corner.
class ConditionBars : public BaseView {
 public:
  ConditionBars() { blood.node().setPosition({0, 10}); }
  void show(const Condition& condition);  // hides the bars of a dead tank

 private:
  tank::BattleBloodBar& blood = addView<tank::BattleBloodBar>();
  tank::BattleMoraleBar& morale = addView<tank::BattleMoraleBar>();
};

class TankImg : public BaseView {
 public:
  static constexpr int kOwnSide = 1, kEnemySide = 2;
  TankImg(const tank::TankEntity& tank, int direction, int position);

  void showCondition(const std::optional<Condition>& condition);  // without a condition it shows the name alone
  void setWrecked(bool isWrecked);

  Sprite& body = InjectView<Sprite>("body");

 private:
  void showFrames();

  const tank::Avatar avatar_;
  const float height_;  // how far above the tank its name stands

  Sprite& barrel = InjectView<Sprite>("barrel");
  Label& name = InjectView<Label>("name");
  Label& dead = InjectView<Label>("dead");
  ConditionBars& bars = addViewTo<ConditionBars>(InjectView("bars"));
};

}  // namespace garage
