/*
 * Checks what the player has typed before a login is sent, and tells the login screen through
 * `showPanel_` which panel comes next. The boxes are filled by updateData() from the account that
 * LoginModel keeps as typed, both when the form opens and after a choice in the account list.
 */
#include "entrance/LoginCell.h"

#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "entrance/AccountForm.h"
#include "entrance/AccountList.h"
#include "entrance/DRUSDK.h"
#include "rules/modules/Home.h"

namespace entrance {

namespace {
constexpr TextId kEnterName = 18009_text, kEnterPassword = 18010_text, kNoSavedAccount = 18011_text,
                 kNoName = 18012_text, kNoPassword = 18013_text;
}

LoginCell::LoginCell(ShowPanel showPanel) : BaseView("view/login/LoginCell"), showPanel_(std::move(showPanel)) {
  accountTxt.setPlaceholder(text(kEnterName), kPlaceholder);
  passwordTxt.setPlaceholder(text(kEnterPassword), kPlaceholder);
  OnClick("loginBtn", [this] { logIn(); }, {.isScale = false});
  OnClick("registerBtn", [this] { registerAccount(); }, {.isScale = false});
  OnClick("accountBtn", [this] { openAccountList(); }, {.isScale = false});
  OnClose(
      "returnBtn", [this] { showPanel_(Panel::Entrance); }, kUsualTap);
}

void LoginCell::updateData() {
  const account::SavedAccount& account = model<account::LoginModel>().getPlayerInfoEntity().typed;
  // Without a remembered name both boxes keep what they hold.
  if (account.username.empty()) return;
  accountTxt.propose(account.username);
  passwordTxt.propose(account.password);
}

void LoginCell::logIn() {
  if (accountTxt.text().empty()) return hint(text(kNoName));
  if (passwordTxt.text().empty()) return hint(text(kNoPassword));
  // Only a success is handled here: after a failure the form stays open for another try.
  DRUSDK::logIn({accountTxt.text(), passwordTxt.text()},
                {life(), [this](const Value&) { showPanel_(Panel::Account); }});
}

void LoginCell::registerAccount() {
  // The form makes room for the register dialog, which reports true or false when it closes.
  // Either answer must bring a panel back, or the screen would stay empty.
  showPanel_(Panel::Hidden);
  MainCommand::viewRedirectByModuleType(ModuleType::REGISTER, {}, [this](const Value& isDone) {
    showPanel_(isDone.flag() ? Panel::Account : Panel::AccountForm);
  });
}

void LoginCell::openAccountList() {
  if (model<account::LoginModel>().getUserAccountData().empty()) return hint(text(kNoSavedAccount));
  addViewTo<AccountList>(InjectView("aList"), [this] { updateData(); });
}

}  // namespace entrance
