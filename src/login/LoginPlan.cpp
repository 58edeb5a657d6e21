/*
 * Decides which ways of logging in a channel offers and which one is taken at the start. loginPlan
 * finds the channel's row and combines it with product and language; atStart then applies that
 * plan to the account used last.
 */
#include "login/LoginPlan.h"

#include <algorithm>

#include "core/Dru.h"
#include "core/SDK.h"

namespace {
using entrance::LoginPlan;
using enum entrance::Way;

struct Channel {
  std::string_view name;
  entrance::Way quickStart, logIn, binding;
  bool makesVisitors = false, hasFacebookView = false;
};
// The row with the empty name matches any channel. It must stay last, since the first match wins,
// and it must not be removed, since the search result is used without a check for the end.
constexpr Channel kChannels[] = {
    {"torvi", Visitor, Account, Account},         {"google", Visitor, Partner, Partner, true, true},
    {"appstore", Visitor, Partner, Account},      {"overseauc", Visitor, Partner, Account, false, true},
    {"overseahuawei", Visitor, Partner, Account}, {"msdk", Partner, Partner, Account},  // WeChat and QQ
    {"oversea", None, Partner, Account, true},    {"", None, Partner, Account},         // any other
};
}  // namespace

LoginPlan entrance::loginPlan(std::string_view product, std::string_view language, std::string_view name) {
  const Channel& channel =
      *std::ranges::find_if(kChannels, [&](const Channel& row) { return row.name == name || row.name.empty(); });
  // Only visitors' quick start depends on the product: "appstore" loses it for "lumo", while
  // "msdk" keeps its partner quick start.
  const bool hasQuickStart = channel.quickStart == Partner || (channel.quickStart == Visitor && product != "lumo");
  return {channel.quickStart, channel.logIn,         channel.binding,        hasQuickStart,
          language == "en",   channel.makesVisitors, channel.hasFacebookView};
}

LoginPlan entrance::loginPlan() { return loginPlan(dru.product, dru.language, SDK::channel()); }

// For "google", a last visitor gives Visitor, no last account gives None, and another kind gives
// Partner. For "torvi", anyone but a last visitor gets Account or None, depending on a saved
// account.
entrance::Way LoginPlan::atStart(AccountKind last, bool hasSavedAccount) const {
  if (quickStart == Visitor && last == AccountKind::Visitor) return Visitor;
  if (logIn == Account) return hasSavedAccount ? Account : None;
  return quickStart == Visitor && last == AccountKind::None ? None : Partner;
}
