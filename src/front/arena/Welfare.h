// The gifts that winners of the war between servers have sent to all players. One button claims all of them.
#pragma once
#include <vector>

#include "ui/BaseDialog.h"

namespace arena {

class AwardsCell : public BaseView {
 public:
  AwardsCell() : BaseView("view/service_war/AwardsCell") {}
  void setData(const Value& gift);
};

class Welfare : public BaseDialog {
 public:
  static void showIfDue();  // called each time the city opens
  explicit Welfare(const std::vector<Value>& gifts);

 private:
  void refresh() override;
};

}  // namespace arena
