// Reports of other commanders' victories at a checkpoint. The player can watch them; his own progress doesn't change.
#pragma once
#include "base/Value.h"
#include "ui/BaseDialog.h"

namespace campaign {

class HowToPlayItem : public BaseView {
 public:
  explicit HowToPlayItem(int64_t checkpointId);
  void update(const Value& report);

 private:
  int64_t kid_ = 0;
};

class HowToPlayDialog : public BaseDialog {
 public:
  HowToPlayDialog(int64_t checkpointId, const Value& reports);
};

}  // namespace campaign
