#include "entrance/AccountForm.h"

namespace entrance {

namespace {
constexpr TextId kNoName = 18002_text, kNoPassword = 18003_text, kNameLength = 18004_text, kPasswordLength = 18005_text;
}

std::optional<TextId> faultOf(const account::SavedAccount& account) {
  const auto fits = [](const std::string& text, size_t least, size_t most) {  // counted in bytes, as the platform does
    return text.size() >= least && text.size() <= most;
  };
  if (account.username.empty()) return kNoName;
  if (account.password.empty()) return kNoPassword;
  if (!fits(account.username, 4, 15)) return kNameLength;
  if (!fits(account.password, 6, 20)) return kPasswordLength;
  return {};
}

}  // namespace entrance
