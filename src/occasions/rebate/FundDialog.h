// Where the player buys the growth fund, and claims its diamonds as he rises in level.
#pragma once
#include <map>

#include "core/Pending.h"
#include "engine/TableView.h"
#include "rebate/FundModel.h"
#include "ui/BaseDialog.h"

namespace rebate {

class FundDialog : public BaseDialog {
 public:
  FundDialog();

 private:
  void refresh() override;
  void buy();
  void onReward(const UpFundEntity& row);

  TableView& list = InjectView<TableView>("List");
  std::map<int64_t, Pending> claiming_;  // the claims under way, by the level of their rows
};

}  // namespace rebate
