// The payments that the server has refused for good, each with its order's number: the player reports them to support,
// and removes them from the list when that is settled.
#pragma once
#include "core/Http.h"
#include "engine/TableView.h"
#include "recharge/Orders.h"
#include "ui/BaseDialog.h"

namespace recharge {

class RefusedDialog : public BaseDialog {
 public:
  RefusedDialog();

 private:
  void refresh() override;

  std::vector<Order> orders_;
  TableView& list = InjectView<TableView>("list");
};

// Writes a letter to customer service. The mailbox fills this in, because this feature can't include it.
inline std::function<void(const std::string& content, Answer answer)> tellSupport;

}  // namespace recharge
