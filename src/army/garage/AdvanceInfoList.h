// A tank in the screens of advancement: its card, statistics, talent and skills, without gear or any other bonus. The
// view's upper edge is at its position.
#pragma once
#include "tank/TankEntity.h"
#include "ui/BaseView.h"

namespace garage {

class AdvanceInfoList : public BaseView {
 public:
  static constexpr float kWidth = 300;

  // What the list tells of the tank's next level of advancement. The preview tells nothing; the other two are for
  // screens that this client doesn't have.
  enum class Next {
    Nothing,
    Gains,    // beside each statistic, what is added to it
    Outcome,  // the statistics as they will be
  };
  explicit AdvanceInfoList(const tank::TankEntity& tank, Next next = Next::Nothing);

  float height() const { return height_; }

 private:
  void showIdentity(const tank::TankEntity& tank);
  void showStatistics(const tank::TankEntity& tank, Next next);
  float showTalent(const tank::TalentEntity& talent);  // returns the height of this part
  float showSkills(const tank::TankEntity& tank);      // returns the height of this part

  float height_ = 0;
};

}  // namespace garage
