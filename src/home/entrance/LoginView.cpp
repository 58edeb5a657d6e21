/*
 * Decides which login panel is visible and starts the login behind each button. Both cells report
 * to showPanel(), which shows a panel or passes a button on to take(), and there `plan_` tells
 * which way the button leads. A partner's login first enters the account in LoginModel, then
 * fetches the game servers, and only then shows the account panel. When the view opens,
 * logInAsLastTime() takes the same ways without a tap.
 */
#include "entrance/LoginView.h"

#include "core/DRUPlaySound.h"
#include "core/MainCommand.h"
#include "entrance/DRUSDK.h"
#include "entrance/LoginService.h"
#include "entrance/ReminderDialog.h"
#include "recharge/StorePrices.h"
#include "rules/modules/Home.h"

namespace entrance {

LoginView::LoginView()
    : enterGameCell(addView<EnterGameCell>([this](Panel panel) { showPanel(panel); })),
      loginCell(addView<LoginCell>([this](Panel panel) { showPanel(panel); })) {
  // No panel shows until logInAsLastTime() has a result or needs the buttons.
  showPanel(Panel::Hidden);
}

void LoginView::onEnter() {
  DRUPlaySound::playMusic(SoundType::M_W_BG_MS);
  MainCommand::viewRedirectByModuleType(ModuleType::LOGIN_ANNOUNCE);
  model<recharge::StorePrices>().getHwPayData();
  logInAsLastTime();
}

void LoginView::showPanel(Panel panel) {
  if (panel == Panel::QuickStart) return take(plan_.quickStart, SDK::QuickStart);
  if (panel == Panel::LogIn) return take(plan_.logIn, SDK::LogIn);
  if (panel == Panel::BoundLogIn) return take(plan_.boundLogIn, SDK::LogIn);
  // Where the Login button means our own account, as on "torvi", this opens the form. On "google",
  // where it means a partner, it goes back to the buttons.
  if (panel == Panel::ChangeAccount) panel = plan_.logIn == Way::Account ? Panel::AccountForm : Panel::Entrance;

  enterGameCell.node().setVisible(panel == Panel::Entrance || panel == Panel::Account);
  enterGameCell.show(panel == Panel::Account);
  loginCell.node().setVisible(panel == Panel::AccountForm);
  if (panel == Panel::AccountForm) loginCell.updateData();
}

void LoginView::take(Way way, SDK::LoginButton button) {
  partnerLogin_.reset();
  if (way == Way::Visitor) return void(showDialog<ReminderDialog>());
  way == Way::Account ? showPanel(Panel::AccountForm) : logInAtPartner(button);
}

void LoginView::logInAsLastTime() {
  const auto& accounts = model<account::LoginModel>();
  const auto& saved = accounts.getUserAccountData();
  // Shows the account after a success, and `otherwise` after a failure.
  const auto answer = [this](Panel otherwise) {
    // A refusal and a failed connection lead to the same panel.
    return Answer(
        life(), [this](const Value&) { showPanel(Panel::Account); },
        [this, otherwise](const Value&) { showPanel(otherwise); }, [this, otherwise] { showPanel(otherwise); });
  };
  // On "google", a first start with no account of any kind gives None, so the buttons appear. If a
  // visitor played last, he is logged in at once.
  const Way way = plan_.atStart(accounts.lastKind(), accounts.wasPartnerLast(), !saved.empty());
  if (way == Way::Visitor) return DRUSDK::visitorLogin(answer(Panel::Entrance));
  // atStart() returns Account only if there is a saved account, so front() has an element.
  if (way == Way::Account) return DRUSDK::logIn(saved.front(), answer(Panel::AccountForm));
  // The buttons are shown before the partner is asked, because logInAtPartner() changes no panel
  // when that login fails.
  showPanel(Panel::Entrance);
  if (way == Way::Partner) logInAtPartner(SDK::NoButton);
}

void LoginView::logInAtPartner(SDK::LoginButton button) {
  // emplace() ends the life of an earlier attempt, so only the newest one can still answer.
  SDK::showLoginView(button, partnerLogin_.emplace(), [this](SDK::Outcome outcome, const Value& partner) {
    if (outcome != SDK::Success) return;
    model<account::LoginModel>().enterPartner(partner);
    // The account must be in the model by now, since this request carries the player's identity.
    LoginService::getDistrictList({life(), [this](const Value&) { showPanel(Panel::Account); }});
  });
}

}  // namespace entrance
