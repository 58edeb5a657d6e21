// Error codes of the server after which the client does more than show the refusal's words.
#pragma once

namespace ErrorCode {
inline constexpr int LOGIN_LAPSED = 907, TOO_FEW_DIAMONDS = 1802, PAYMENT_NOT_CREDITED = 1827;
}
