/*
 * Builds a drop-down with one row for each saved account and unrolls it. A tap on a row saves that
 * account through the LoginModel and then closes the list by the same path as a tap beside it. The
 * callback isn't told which of the two happened, so its owner has to look in the model.
 */
#include "entrance/AccountList.h"

#include "account/LoginModel.h"
#include "engine/Button.h"
#include "engine/Motion.h"
#include "engine/TableView.h"

namespace entrance {

namespace {
constexpr Size kAccount{440, 52};
constexpr float kUnroll = 0.15f;

class AccountCell : public BaseView {
 public:
  explicit AccountCell(std::function<void()> chosen) : BaseView("view/login/AccountCell") {
    OnClick(selectBtn,
            [this, chosen] {
              model<account::LoginModel>().saveAccountData(account_);
              chosen();
            },
            {.isScale = false});
  }
  void show(int index) {
    // A copy, so that a tap saves the account this row shows. Each call replaces it when the row
    // is filled for another index.
    account_ = model<account::LoginModel>().getUserAccountData()[index];
    selectBtn.caption().setText(account_.username);
    bg.setOpacity(index % 2 ? 64 : 255);
  }

 private:
  account::SavedAccount account_;
  Button& selectBtn = InjectView<Button>("selectBtn");
  Node& bg = InjectView("bg");
};
}  // namespace

AccountList::AccountList(std::function<void()> closed) : BaseView("view/login/AccountList") {
  const auto close = [this, closed] {
    closed();
    dismiss();
  };
  OnClick("panel", close, {.isScale = false});

  const int count = int(model<account::LoginModel>().getUserAccountData().size());
  // The list is as tall as all its rows together: three accounts give 156, and a frame of 173.
  const float height = kAccount.height * count;
  Node& frame = InjectView("bg");
  frame.setSize({458, height + 17});
  frame.setScale(1, 0.1f);
  frame.run(ScaleTo(kUnroll, 1, 1));
  auto& list = frame.add(make<TableView>(Size{460, height}));
  list.setAnchor({0, 0});
  list.setPosition({3, 9});
  list.show({.count = [count] { return count; },
             .size = kAccount,
             .make = [close] { return create<AccountCell>(close); },
             .fill = [](Node& row, int index) { viewOf<AccountCell>(row).show(index); }});
}

}  // namespace entrance
