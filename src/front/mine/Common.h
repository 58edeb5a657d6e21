// What the screens of the mines share: the oil gauge, the offer of a higher grade, and the showing of silver.
#pragma once
#include <array>

#include "core/TextUtil.h"
#include "engine/Label.h"
#include "rules/Mine.h"
#include "rules/Vip.h"
#include "ui/BaseView.h"

namespace mine {

inline constexpr float kOutcomeDelay = 0.3f;  // seconds after a battle until its loot is shown

// Shows the player's oil and the time until the next unit, and adds that unit when it is due.
class OilList : public BaseView {
 public:
  enum Form { CountdownBeside = 1, CountdownBelow };
  explicit OilList(Form form);
  void onEnter() override;

 private:
  void refresh() override;
  void updateRemainTime();
};

// The grades of a mine's output, or of the share that plunder takes.
struct Grades {
  std::string percent(int grade) const { return std::to_string(percents[grade - 1]) + "%"; }
  // Asks the player whether he will pay for the next grade, or tells him why he can't have one.
  void offerUpgrade(int grade, std::function<void()> upgrade) const;

  const int64_t (&percents)[Mine::kTopGrade];
  std::array<TextId, Mine::kTopGrade> names;
  int64_t (VipPrivileges::*vipLevelFor)(int64_t grade) const;
  TextId title, becomes, cancel, confirm, needsVip, isAtTop;
};

void showSilver(const Value& count);  // shows silver as an award; nothing if there is none

}  // namespace mine
