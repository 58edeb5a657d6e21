// The stars of one achievement: what each brings and costs, and the step to the next.
#pragma once
#include "achievement/AchievementModel.h"
#include "ui/BaseDialog.h"

namespace achievement {

struct AttributeListDialog : BaseDialog {
  explicit AttributeListDialog(const AchievementEntity& achievement);
};

// Raises the stars of an achievement that is reached. It stays open for further stars.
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
