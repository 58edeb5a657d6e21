/*
 * One form serves both registering and binding: `isBinding_` chooses the texts and the request,
 * while the check of the input is shared. The two ticks are also the state of their switches, as a
 * tap reads whether the tick is visible and turns it round. Both the return button and a success
 * end in leave(), which reports the result to whoever opened the dialog.
 */
#include "entrance/RegisterDialog.h"

#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "entrance/AccountForm.h"
#include "entrance/DRUSDK.h"
#include "rules/modules/Home.h"

namespace entrance {

namespace {
constexpr TextId kName = 18014_text, kPassword = 18015_text, kClearPassword = 18020_text;
constexpr TextId kRegisterTitle = 18016_text, kRegister = 18017_text, kBindTitle = 18018_text, kBind = 18019_text;
// The order must follow the numbers of faultOf: fault 1 takes the first text, 18021, and fault 4
// the last, 18024. A 0 means no fault and never reaches this table.
constexpr TextId kRefusals[] = {18021_text, 18022_text, 18023_text, 18024_text};  // for the faults 1 to 4 of faultOf
}  // namespace

RegisterDialog::RegisterDialog(bool isBinding, std::function<void(bool)> left)
    : BaseDialog("view/login/RegisterDialog"), isBinding_(isBinding), left_(std::move(left)) {
  setBGOpacity(0);
  InjectView<Label>("title").setText(text(isBinding ? kBindTitle : kRegisterTitle));
  finishBtn.caption().setText(text(isBinding ? kBind : kRegister));
  accountTxt.setPlaceholder(text(kName), kPlaceholder);
  // Sets the tick, the masking and the placeholder together, so that they agree from the start.
  showPassword(false);

  OnClose("returnBtn", [this] { leave(false); }, {.isScale = false});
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
  finishBtn.setOffered(isAgreed);
}

void RegisterDialog::finish() {
  const account::SavedAccount account{accountTxt.text(), passwordTxt.text()};
  if (const int fault = faultOf(account)) return hint(text(kRefusals[fault - 1]));
  // Only a success closes the dialog. After a failure it stays open with what the player has
  // typed.
  const Answer answer(life(), [this](const Value&) { leave(true); });
  isBinding_ ? DRUSDK::bindAccount(account, answer) : DRUSDK::registerAccount(account, answer);
}

void RegisterDialog::leave(bool isDone) {
  // `left_` belongs to this dialog, so it is called before the dialog is dismissed.
  left_(isDone);
  dismiss();
}

}  // namespace entrance
