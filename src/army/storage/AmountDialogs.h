// Dialogs in which the player chooses how many of an item he uses or sells. The caller sends the request.
#pragma once
#include <functional>
#include <memory>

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
    TextId hint;  // shown to a player who tries to choose more
  };
  AmountDialog(std::string_view layout, Size size, std::shared_ptr<PropsEntity> item, Confirm confirm);
  void refresh() override;
  virtual Cap cap() const = 0;
  virtual void showAmount() = 0;
  void confirm();  // calls `confirm_` with the chosen amount, and closes the dialog

  const std::shared_ptr<PropsEntity> item_;
  int64_t amount_ = 1;

 private:
  void step(int64_t by);

  const Confirm confirm_;
};

class PropUseDialog : public AmountDialog {
 public:
  PropUseDialog(std::shared_ptr<PropsEntity> item, Confirm use);

 private:
  Cap cap() const override;
  void showAmount() override;
};

class PropSaleDialog : public AmountDialog {
 public:
  PropSaleDialog(std::shared_ptr<PropsEntity> item, Confirm sell);

 private:
  Cap cap() const override;
  void showAmount() override;
  void askAgain();
};

}  // namespace storage
