// A visitor would lose what he has paid for together with his device, so after a purchase he is asked to bind his
// account.
#pragma once
#include "core/Http.h"

namespace recharge {

void offerBinding();  // asks when the player has read the thanks for his purchase and isn't in a fight

// Lets the visitor log in at a partner company, and binds his account to the one that he has there. The feature
// `entrance`, which has the login, fills this in, because this feature can't include it.
inline std::function<void(const Answer& answer)> bindAccount;

}  // namespace recharge
