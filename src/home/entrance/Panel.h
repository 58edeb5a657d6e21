// What can be asked of the login screen.
#pragma once
#include <functional>

namespace entrance {

enum class Panel {
  Entrance,  // the ways to log in
  Account,   // who is logged in, and the server: from here the game is entered
  Hidden,    // none, while a dialog stands alone
  AccountForm,
  // What the buttons lead to: the visitor's question, the account form, or a partner's own.
  QuickStart,
  LogIn,
  BoundLogIn,
  ChangeAccount,
};
using ShowPanel = std::function<void(Panel)>;

}  // namespace entrance
