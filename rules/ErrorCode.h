// Codes of refusals on which the client acts, beside showing the words.
#pragma once

namespace ErrorCode {
inline constexpr int LOGIN_LAPSED = 907, TOO_FEW_DIAMONDS = 1802, PAYMENT_NOT_CREDITED = 1827;
}
