/*
 * Runs the form for logging in with a name and password. The cell never switches panels itself: it
 * calls showPanel_ and leaves that to whoever created it. The text boxes hold the input, which
 * updateData fills from the account in LoginModel and logIn reads.
 */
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
    : BaseView("view/login/LoginCell"), showPanel_(std::move(showPanel)) {
  accountTxt.setPlaceholder(text(kName), kPlaceholder);
  passwordTxt.setPlaceholder(text(kPassword), kPlaceholder);
  OnClick("loginBtn", [this] { logIn(); }, {.isScale = false});
  OnClick("registerBtn", [this] { registerAccount(); }, {.isScale = false});
  OnClick("accountBtn", [this] { openAccountList(); }, {.isScale = false});
  OnClick("returnBtn", [this] { showPanel_(Panel::Entrance); });
}

void entrance::LoginCell::updateData() {
  const SavedAccount& account = model<LoginModel>().getPlayerInfoEntity().typed;
  // Without a stored name the boxes stay as they are, so typed words aren't wiped out.
  if (account.username.empty()) return;
  accountTxt.setText(account.username);
  passwordTxt.setText(account.password);
}

// If both boxes are empty, only the hint about the name appears. The panel changes with the
// answer, not with the tap.
void entrance::LoginCell::logIn() {
  if (accountTxt.text().empty()) return hint(text(kNoName));
  if (passwordTxt.text().empty()) return hint(text(kNoPassword));
  DRUSDK::logIn({accountTxt.text(), passwordTxt.text()},
                {life(), [this](const Value&) { showPanel_(Panel::Account); }});
}

// The cell's panel stays hidden until the registration calls back, so REGISTER has to do so even
// when the player gives up; a false flag then brings back the login form.
void entrance::LoginCell::registerAccount() {
  showPanel_(Panel::Hidden);
  MainCommand::viewRedirectByModuleType(ModuleType::REGISTER, {}, [this](const Value& isDone) {
    showPanel_(isDone.flag() ? Panel::Account : Panel::LogIn);
  });
}

void entrance::LoginCell::openAccountList() {
  if (model<LoginModel>().getUserAccountData().empty()) return hint(text(kNoSavedAccount));
  addViewTo<AccountList>(InjectView("aList"), [this] { updateData(); });
}
