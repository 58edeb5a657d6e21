#include "entrance/AccountForm.h"

namespace entrance {

int faultOf(const account::SavedAccount& account) {
  const auto fits = [](const std::string& text, size_t least, size_t most) {  // counted in bytes, as the platform does
    return text.size() >= least && text.size() <= most;
  };
  if (account.username.empty()) return 1;
  if (account.password.empty()) return 2;
  if (!fits(account.username, 4, 15)) return 3;
  return fits(account.password, 6, 20) ? 0 : 4;
}

}  // namespace entrance
