// Where the player chooses how many of an item to use or to sell. They only choose: the request is their opener's.
#pragma once
#include <functional>

#include "core/TextUtil.h"
#include "engine/Label.h"
#include "storage/PropsEntity.h"
#include "ui/BaseDialog.h"

namespace storage {

class AmountDialog : public BaseDialog {
 public:
  using Confirm = std::function<void(int64_t amount)>;

 protected:
  struct Cap {
    int64_t amount;
    TextId hint;  // for one who wants more
  };
  AmountDialog(std::string_view layout, Size size, const PropsEntity& item, Cap cap, Confirm confirm);
  virtual void showAmount() = 0;
  void confirm();  // and closes at once

  int64_t amount_ = 1;

 private:
  void step(int64_t by);

  const Cap cap_;
  const Confirm confirm_;
};

class PropUseDialog : public AmountDialog {
 public:
  PropUseDialog(const PropsEntity& item, Confirm use);

 private:
  static Cap capOf(const PropsEntity& item);
  void showAmount() override;
};

class PropSaleDialog : public AmountDialog {
 public:
  PropSaleDialog(const PropsEntity& item, Confirm sell);

 private:
  void showAmount() override;
  void askAgain();

  const std::string name_;
  const int64_t price_;
};

}  // namespace storage
