// The ways in which a player can log in on this channel (by whom the game is sold), and the kind of account to which a
// visitor can bind his commander. Once bound, the player must be able to log in with that account: where neither of the
// two login buttons does so, a third one appears. After a logout the login screen shows all these buttons.
#pragma once
#include <string_view>

#include "account/LoginModel.h"

namespace entrance {

enum class Way {
  None,
  Visitor,  // at once, without a name
  Account,  // with a name and a password of our own platform
  Partner,  // with an account of the store or of a partner
};

struct LoginPlan {
  Way quickStart, logIn;  // what the two buttons do
  Way boundLogIn;         // what the third button does, if there is one
  Way binding;            // what a visitor binds to within the game: in the settings, after a purchase, for a reward
  Way bindingHere;        // what a visitor binds to on the login screen
  bool hasQuickStart;     // otherwise the Login button stands alone
  bool makesVisitors;     // the client makes up the visitor's id: the platform doesn't know this channel's visitors
  bool hasFacebookView;   // Facebook's own view lies over the game until it is hidden

  // How to log the player in without a tap when the login screen opens.
  Way atStart(account::AccountKind last, bool wasPartner, bool hasSavedAccount) const;
};

LoginPlan loginPlan(std::string_view product, std::string_view language, std::string_view channel);
// For this build's product, language and channel. The third button also appears for an account that has been used on
// this device and suits neither of the other two.
LoginPlan loginPlan();

}  // namespace entrance
