// Codes of refusals that mean something to the client, besides the words that it shows.
#pragma once

namespace ErrorCode {
inline constexpr int LOGIN_LAPSED = 907, TOO_FEW_DIAMONDS = 1802, PAYMENT_NOT_CREDITED = 1827;
}
