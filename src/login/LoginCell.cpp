#include "login/LoginCell.h"

#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "login/AccountForm.h"
#include "login/AccountList.h"
#include "login/DRUSDK.h"

namespace {
constexpr int kName = 18009, kPassword = 18010, kNoSavedAccount = 18011, kNoName = 18012, kNoPassword = 18013;
}

entrance::LoginCell::LoginCell(ShowPanel showPanel)
    : BaseView("view/login/LoginCell"), showPanel(std::move(showPanel)) {
  accountTxt.setPlaceholder(text(kName), kPlaceholder);
  passwordTxt.setPlaceholder(text(kPassword), kPlaceholder);
  const TapOptions still{.isScale = false};
  OnClick(
      "loginBtn", [this] { logIn(); }, still);
  OnClick(
      "registerBtn", [this] { registerAccount(); }, still);
  OnClick(
      "accountBtn", [this] { openAccountList(); }, still);
  OnClick("returnBtn", [this] { this->showPanel(Panel::Entrance); });
}

void entrance::LoginCell::updateData() {
  const SavedAccount& account = model<LoginModel>().getPlayerInfoEntity().typed;
  if (account.username.empty()) return;
  accountTxt.setText(account.username);
  passwordTxt.setText(account.password);
}

void entrance::LoginCell::logIn() {
  if (accountTxt.text().empty()) return hint(text(kNoName));
  if (passwordTxt.text().empty()) return hint(text(kNoPassword));
  DRUSDK::logIn({accountTxt.text(), passwordTxt.text()}, {life(), [this](const Value&) { showPanel(Panel::Account); }});
}

void entrance::LoginCell::registerAccount() {
  showPanel(Panel::Hidden);
  MainCommand::viewRedirectByModuleType(ModuleType::REGISTER, {}, [this](const Value& isDone) {
    showPanel(isDone.flag() ? Panel::Account : Panel::LogIn);
  });
}

void entrance::LoginCell::openAccountList() {
  if (model<LoginModel>().getUserAccountData().empty()) return hint(text(kNoSavedAccount));
  addViewTo<AccountList>(InjectView("aList"), [this] { updateData(); });
}
