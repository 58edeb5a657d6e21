#include "entrance/LoginPlan.h"

#include <algorithm>

#include "core/Dru.h"
#include "core/SDK.h"

namespace entrance {

namespace {
using enum Way;

struct Channel {
  std::string_view name;
  Way quickStart, logIn, binding;
  bool makesVisitors, hasFacebookView;
};
// clang-format off
constexpr Channel kChannels[] = {
    // sold by         Quick Start  Login    a visitor  makes his   has a
    //                 button       button   binds to   id itself   Facebook view
    {"torvi",          Visitor,     Account, Account,   false,      false},
    {"google",         Visitor,     Partner, Partner,   true,       true},
    {"appstore",       Visitor,     Partner, Account,   false,      false},
    {"overseauc",      Visitor,     Partner, Account,   false,      true},
    {"overseahuawei",  Visitor,     Partner, Account,   false,      false},
    {"msdk",           Partner,     Partner, Account,   false,      false},  // two partners
    {"oversea",        None,        Partner, Account,   true,       false},
    {"",               None,        Partner, Account,   false,      false},  // anybody else
};
// clang-format on
}  // namespace

LoginPlan loginPlan(std::string_view product, std::string_view language, std::string_view name) {
  const Channel& channel =
      *std::ranges::find_if(kChannels, [&](const Channel& row) { return row.name == name || row.name.empty(); });
  const bool hasQuickStart = channel.quickStart == Partner || (channel.quickStart == Visitor && product != "lumo");
  return {.quickStart = channel.quickStart,
          .logIn = channel.logIn,
          .binding = channel.binding,
          .hasQuickStart = hasQuickStart,
          .hasLogout = language == "en",
          .makesVisitors = channel.makesVisitors,
          .hasFacebookView = channel.hasFacebookView};
}

LoginPlan loginPlan() { return loginPlan(dru.product, dru.language, SDK::channel()); }

Way LoginPlan::atStart(account::AccountKind last, bool wasPartner, bool hasSavedAccount) const {
  if (quickStart == Visitor && last == account::AccountKind::Visitor) return Visitor;
  // Where a partner has the accounts, a saved one is the name that this device's visitor has taken.
  if (hasSavedAccount && (logIn == Account || (last == account::AccountKind::Named && !wasPartner))) return Account;
  if (logIn == Account) return None;
  return quickStart == Visitor && last == account::AccountKind::None ? None : Partner;
}

}  // namespace entrance
