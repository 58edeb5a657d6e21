// What the parts of the login screen can ask it to show.
#pragma once
#include <functional>

namespace entrance {

enum class Panel {
  Entrance,  // the ways to log in
  Account,   // the account and the game server, with the button that enters the game
  Hidden,    // no panel, while a dialog stands alone
  AccountForm,
  // Buttons. LoginPlan.h tells what they lead to on this channel: to a panel above, to the question whether to play as
  // a visitor, or to a partner's own form.
  QuickStart,
  LogIn,
  BoundLogIn,
  ChangeAccount,
};
using ShowPanel = std::function<void(Panel)>;

}  // namespace entrance
