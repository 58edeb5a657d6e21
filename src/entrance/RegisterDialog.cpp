/*
 * Takes a name and a password and either registers a new account or binds one, as `isBinding_`
 * says. The two ticks hold the dialog's state: `tick_1` is visible while the password is readable,
 * `tick_2` while the player agrees, and each click turns its tick over. Both ways out go through
 * `leave`, which tells the opener whether the account was made.
 */
#include "entrance/RegisterDialog.h"

#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "entrance/AccountForm.h"
#include "entrance/DRUSDK.h"

namespace entrance {

namespace {
constexpr int kName = 18014, kPassword = 18015, kClearPassword = 18020;
constexpr int kRegisterTitle = 18016, kRegister = 18017, kBindTitle = 18018, kBind = 18019;
constexpr int kFaults = 18020;  // the texts behind it, in their order
}  // namespace

RegisterDialog::RegisterDialog(bool isBinding, std::function<void(bool)> left)
    : BaseDialog("view/login/RegisterDialog"), isBinding_(isBinding), left_(std::move(left)) {
  setBGOpacity(0);
  InjectView<Label>("title").setText(text(isBinding ? kBindTitle : kRegisterTitle));
  finishBtn.caption().setText(text(isBinding ? kBind : kRegister));
  accountTxt.setPlaceholder(text(kName), kPlaceholder);
  // Sets tick, masking and placeholder together, so that they agree from the start.
  showPassword(false);

  OnClick("returnBtn", [this] { leave(false); }, {.isScale = false});
  OnClick(finishBtn, [this] { finish(); }, {.isScale = false});
  OnClick("showPWBtn", [this] { showPassword(!tick_1.visible()); }, {.isScale = false});
  OnClick("agreeBtn", [this] { agree(!tick_2.visible()); }, {.isScale = false});
  OnClick("agreeText", [] { MainCommand::viewRedirectByModuleType(ModuleType::DRU_AGREE); }, {.isScale = false});
}

void RegisterDialog::showPassword(bool isShown) {
  tick_1.setVisible(isShown);
  passwordTxt.setPassword(!isShown);
  passwordTxt.setPlaceholder(text(isShown ? kClearPassword : kPassword), kPlaceholder);
}

void RegisterDialog::agree(bool isAgreed) {
  tick_2.setVisible(isAgreed);
  finishBtn.setBright(isAgreed);
}

void RegisterDialog::finish() {
  // The tick decides, not the brightness of the button that `agree` sets.
  if (!tick_2.visible()) return;
  const account::SavedAccount account{accountTxt.text(), passwordTxt.text()};
  // 0 means no fault. Fault 1 shows text 18021, since 18020 itself is the password's placeholder.
  if (const int fault = faultOf(account)) return hint(text(kFaults + fault));
  const Answer answer(life(), [this](const Value&) { leave(true); });
  isBinding_ ? DRUSDK::bindAccount(account, answer) : DRUSDK::registerAccount(account, answer);
}

void RegisterDialog::leave(bool isDone) {
  // `left_` is a member, so it is called before the dialog is dismissed.
  left_(isDone);
  dismiss();
}

}  // namespace entrance
