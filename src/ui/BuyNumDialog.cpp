/*
 * Fills the layout's nodes once, in the constructor; a tap on purchase closes the dialog, then
 * calls `onConfirm`.
 */
#include "ui/BuyNumDialog.h"

#include "base/Text.h"
#include "engine/Label.h"

BuyNumDialog::BuyNumDialog(int64_t count, std::function<void()> onConfirm, std::optional<int64_t> price)
    : BaseDialog("widget/BuyNumDialog") {
  isCanceledOnTouchOutside = true;
  auto& remaining = InjectView<Label>("remaining");
  remaining.setText(fillIn(remaining.text(), count));
  // With a price the node `unpriced` is hidden, without one `priced`.
  InjectView(price ? "unpriced" : "priced").setVisible(false);
  InjectView<Label>("price").setText(std::to_string(price.value_or(0)));
  OnClose("closeBtn", {}, kUsualTap);
  OnClick("purchaseBtn", [this, onConfirm] {
    dismiss();
    onConfirm();
  });
}
