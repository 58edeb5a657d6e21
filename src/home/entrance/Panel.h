// What the parts of the login screen can ask it to show.
#pragma once
#include <functional>

namespace entrance {

enum class Panel {
  Entrance,  // the ways to log in
  Account,   // the account and the game server, with the button that enters the game
  Hidden,    // no panel, while a dialog stands alone
  AccountForm,
  // What the login buttons lead to: the question to a visitor, the account form, or a partner's own form.
  QuickStart,
  LogIn,
  BoundLogIn,
  ChangeAccount,
};
using ShowPanel = std::function<void(Panel)>;

}  // namespace entrance
