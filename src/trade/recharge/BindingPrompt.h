// A visitor would lose what he has paid for together with his device, so after a purchase he is asked to bind his
// account.
#pragma once
#include "core/Http.h"

namespace recharge {

void offerBinding();  // in the city or a screen above it, once the thanks for the purchase have been read

// Binds the visitor's account to a partner's. Filled in by the entrance, which stands above this feature.
inline std::function<void(const Answer& answer)> bindAccount;

}  // namespace recharge
