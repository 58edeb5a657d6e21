/*
 * Runs the login screen's main panel, which has two faces: the login buttons, or the account and
 * server with the button to enter. The LoginPlan decides in the constructor which login buttons
 * exist and how they look. Other panels are reached through showPanel_, while screens such as the
 * server list open by module type and report back through a callback. Texts are read from the
 * LoginModel at each show, so whoever changes the account must have this panel shown again.
 */
#include "entrance/EnterGameCell.h"

#include "core/Dru.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/SDK.h"
#include "core/TextUtil.h"
#include "entrance/LoginService.h"
#include "rules/modules/Home.h"

namespace entrance {

namespace {
constexpr InternationalUtil::Words kNotBound{"Facebook account bind failed", "Facebook账号绑定失败"};
constexpr InternationalUtil::Words kBindInSettings{"Enter, then bind your account in the settings.",
                                                   "请进入游戏后在设置中绑定账号。"};
constexpr TextId kBindAccount = 18006_text, kChangeAccount = 18007_text, kChooseServer = 18008_text;

bool isVisitor() { return model<account::LoginModel>().getPlayerInfoEntity().isVisitor(); }

// Each look is a pair of files: _1 at rest and _2 while pressed.
void showPictures(Button& button, const std::string& name) {
  button.setPicture("Resources/login/" + name + "_1.png");
  button.setPressedPicture("Resources/login/" + name + "_2.png");
}
}  // namespace

EnterGameCell::EnterGameCell(ShowPanel showPanel)
    : BaseView("view/login/EnterGameCell"), showPanel_(std::move(showPanel)) {
  Button &quickStart = InjectView<Button>("QuickStartBtn"), &logIn = InjectView<Button>("loginBtn");
  quickStart.setVisible(plan_.hasQuickStart);
  // Alone, the login button moves to the middle and keeps its height.
  if (!plan_.hasQuickStart) logIn.setPosition({0, logIn.position().y});
  if (plan_.quickStart == Way::Partner) {  // this channel has two partners, one for each button
    quickStart.setPicture("login_weixin.png");
    logIn.setPicture("login_qq.png");
    // quickStart moves 25 to the left and logIn 25 to the right.
    for (Button* button : {&quickStart, &logIn}) {
      button->setPressedPicture("");
      // The new pictures are wider.
      button->setPosition(button->position() + Point{button == &logIn ? 25.0f : -25.0f, 0});
    }
  }
  Button& boundLogIn = InjectView<Button>("boundLoginBtn");
  boundLogIn.setVisible(plan_.boundLogIn != Way::None);
  showPictures(boundLogIn, plan_.boundLogIn == Way::Partner ? "partner_btn" : "account_btn");

  OnClick(quickStart, [this] { showPanel_(Panel::QuickStart); }, {.isScale = false});
  OnClick(logIn, [this] { showPanel_(Panel::LogIn); }, {.isScale = false});
  OnClick(boundLogIn, [this] { showPanel_(Panel::BoundLogIn); }, {.isScale = false});
  OnClick("changeAccountBtn", [this] { changeAccount(); }, {.isScale = false});
  OnClick("changeDistrictBtn", [this] { changeDistrict(); }, {.isScale = false});
  OnClick(EnterBtn, [this] { enter(); }, {.isScale = false});
  OnClick(logout_btn, [this] { logOut(); });
}

// The texts are filled in both cases, even while their nodes are hidden.
void EnterGameCell::show(bool isLoggedIn) {
  for (Node* node : {&cell_1, &cell_2, &EnterBtn}) node->setVisible(isLoggedIn);
  loginNode.setVisible(!isLoggedIn);
  accountTxt.setText(model<account::LoginModel>().getPlayerInfoEntity().nickname);
  NodeUtil::shrinkToFit(accountTxt, accountTxt.parent()->size().width);
  accountLabel.setText(text(isVisitor() ? kBindAccount : kChangeAccount));
  showPictures(logout_btn, isVisitor() ? "visitor_logout_btn" : "logout_btn");
  updateDistrict();
}

// Also called after the server dialog and after a new server list, so it must cope with no server
// being chosen.
void EnterGameCell::updateDistrict() {
  const account::DistrictEntity* district = model<account::LoginModel>().getLastDistrictEntity();
  districtTxt.setText(district ? district->s_name + "-" + district->name : text(kChooseServer));
  districtBtn.setVisible(!dru.isAudit);
}

// A named account is simply exchanged for another. A visitor is led to binding instead, in the way
// the plan allows: not here, through the partner, or by the registration screen.
void EnterGameCell::changeAccount() {
  if (!isVisitor()) return showPanel_(Panel::ChangeAccount);
  if (plan_.bindingHere == Way::None) return hint(kBindInSettings());
  const auto comeBack = [this] { showPanel_(Panel::Account); };
  const auto fail = [comeBack](const Value&) {
    hint(kNotBound());
    comeBack();
  };
  // After success the panel returns first and the servers are fetched again. A refusal adds a
  // hint, and the last handler, for a failed connection, just returns to the panel.
  if (plan_.bindingHere == Way::Partner)
    return LoginService::bindPartnerAccount({life(),
                                             [comeBack](const Value&) {
                                               comeBack();
                                               LoginService::getDistrictList();  // the game servers of the new account
                                             },
                                             fail, comeBack});
  // This panel makes room for the registration screen. comeBack is the only way it returns, so it
  // has to run whether or not the player has bound his account.
  showPanel_(Panel::Hidden);
  MainCommand::viewRedirectByModuleType(ModuleType::REGISTER, Value::record({{"isBinding", true}}),
                                        [comeBack](const Value&) { comeBack(); });
}

void EnterGameCell::changeDistrict() {
  if (dru.isAudit) return;
  const auto choose = [this] {
    MainCommand::viewRedirectByModuleType(ModuleType::DISTRICT, {}, [this](const Value&) { updateDistrict(); });
  };
  // A chosen server means that the list is there already. Otherwise it is fetched first, and the
  // dialog opens when it has come.
  if (model<account::LoginModel>().getLastDistrictEntity()) return choose();
  LoginService::getDistrictList({life(), [choose](const Value&) { choose(); }});
}

void EnterGameCell::enter() {
  // Without a server the player can't enter: he is told so and gets the chooser, or during an
  // audit, when changeDistrict does nothing, just a fresh list. He then has to tap again.
  if (model<account::LoginModel>().getLastDistrictEntity())
    return MainCommand::viewRedirectByModuleType(ModuleType::ENTER_GAME);
  hint(text(kChooseServer));
  if (!dru.isAudit) return changeDistrict();
  LoginService::getDistrictList({life(), [this](const Value&) { updateDistrict(); }});  // this also chooses a server
}

// Only the panel changes face here. The account stays in the LoginModel, and show still reads the
// name from it.
void EnterGameCell::logOut() {
  show(false);
  if (!isVisitor()) SDK::logoutFacebook();
}

}  // namespace entrance
