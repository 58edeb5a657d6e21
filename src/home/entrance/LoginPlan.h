// How a player can log in, and to what a visitor can bind his commander. Whatever binds him also leads back to him:
// what neither of the two buttons does, a third one does. From each account LOGOUT leads to all of them.
#pragma once
#include <string_view>

#include "account/LoginModel.h"

namespace entrance {

enum class Way {
  None,
  Visitor,  // at once, without a name
  Account,  // with a name and a password of our own platform
  Partner,  // with an account at the store's or partner's
};

struct LoginPlan {
  Way quickStart, logIn;  // what the two buttons do
  Way boundLogIn;         // what the third one does
  Way binding;            // what a visitor can bind to in the city: in the settings, after a purchase, for a reward
  Way bindingHere;        // and on the login screen
  bool hasQuickStart;     // or Login stands alone
  bool makesVisitors;     // the platform doesn't know this channel's visitors
  bool hasFacebookView;   // which lies over the game until it is told to leave

  // What is tried by itself when the screen opens.
  Way atStart(account::AccountKind last, bool wasPartner, bool hasSavedAccount) const;
};

LoginPlan loginPlan(std::string_view product, std::string_view language, std::string_view channel);
LoginPlan loginPlan();  // of this build

}  // namespace entrance
