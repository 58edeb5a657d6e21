// The stars of an achievement: what each of them brings and costs. The player buys the next one here.
#pragma once
#include "achievement/AchievementModel.h"
#include "ui/BaseDialog.h"

namespace achievement {

struct AttributeListDialog : BaseDialog {
  explicit AttributeListDialog(const AchievementEntity& achievement);
};

// Buys the next star of an achievement that the player has reached. The dialog stays open for further stars.
class UpgradeDescDialog : public BaseDialog {
 public:
  explicit UpgradeDescDialog(int64_t achievementId);

 private:
  const AchievementEntity& entity() const { return model<AchievementModel>().achievement(id_); }
  void refresh() override;
  void showColumn(int firstLine, const Value& star);
  void upgrade();
  void celebrate();

  const int64_t id_;
};

}  // namespace achievement
