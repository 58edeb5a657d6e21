// The gifts that winners of the cross-server war have sent to everybody. One button claims them all.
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
  static void showIfDue();  // each time the player comes home
  explicit Welfare(const std::vector<Value>& gifts);

 private:
  void refresh() override;
};

}  // namespace arena
