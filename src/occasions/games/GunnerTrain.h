// Gunner training: prizes stand on a range. The player sets the sight wandering and fires; a hit claims that prize.
// The server counts the shots, and a miss costs none.
#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/Effect.h"
#include "ui/BaseDialog.h"

namespace games {

struct Target {
  int64_t id;
  Point centre;
  Size box;
};
// The target that a shot hits: only the nearest one can be hit, and of two equally near the first.
std::optional<Target> targetAt(Point sight, const std::vector<Target>& standing);
int slotOf(int64_t targetId);  // the target's place on the range, from 1 to 8

// These two functions change the event's stored record, for the screens of modules. The dialog below needs neither: the
// reply to a claim brings a whole record.
void setGunnerTrainStatusById(const Value& id, const Value& status);
void updateGunnerTrainUptime(int64_t shotsLeft);

class GunnerTrainDialog : public BaseDialog {
 public:
  GunnerTrainDialog();

 private:
  void refresh() override;
  void addItem(int64_t id);
  void showFireBtnOrNot(bool isAiming);

  void move();
  void wanderFrom(Point control);
  void fire();
  void claim(int64_t id);
  Node& item(int slot) { return InjectView("item" + std::to_string(slot)); }

  Node &cannon = InjectView("cannon"), &areaBg = InjectView("areaBg");
  Node &aimingBtn = InjectView("aimingBtn"), &fireBtn = InjectView("fireBtn");
  Ref<Effect> explosion_;
  std::vector<Target> targets_;  // all that have stood since the dialog opened, in the order in which they came
  std::map<int64_t, Ref<>> icons_;
};

}  // namespace games
