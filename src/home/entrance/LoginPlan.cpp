#include "entrance/LoginPlan.h"

#include <algorithm>

#include "core/Dru.h"
#include "core/SDK.h"

namespace entrance {

namespace {
using enum Way;

struct Channel {
  std::string_view name;
  Way quickStart, logIn, bindingHere;
  bool makesVisitors, hasFacebookView;
};
// clang-format off
constexpr Channel kChannels[] = {
    // sold by         Quick Start  Login    Chinese visitors   client     has a
    //                 button       button   can bind here to   makes ids  Facebook view
    {"torvi",          Visitor,     Account, Account,           false,     false},
    {"google",         Visitor,     Partner, Partner,           true,      true},
    {"appstore",       Visitor,     Partner, Account,           false,     false},
    {"overseauc",      Visitor,     Partner, Account,           false,     true},
    {"overseahuawei",  Visitor,     Partner, Account,           false,     false},
    {"msdk",           Partner,     Partner, None,              false,     false},  // a partner for each button
    {"oversea",        None,        Partner, None,              true,      false},
    {"",               None,        Partner, None,              false,     false},  // all other channels
};
// clang-format on
}  // namespace

LoginPlan loginPlan(std::string_view product, std::string_view language, std::string_view name) {
  const Channel& channel =
      *std::ranges::find_if(kChannels, [&](const Channel& row) { return row.name == name || row.name.empty(); });
  const bool isEnglish = language == "en";
  const bool hasVisitors = channel.quickStart == Visitor && product != "lumo";
  const Way binding = isEnglish ? Partner : Account;  // the Chinese game rewards visitors who choose a name
  return {.quickStart = channel.quickStart,
          .logIn = channel.logIn,
          .boundLogIn = hasVisitors && binding != channel.logIn ? binding : None,
          .binding = binding,
          .bindingHere = isEnglish ? None : channel.bindingHere,
          .hasQuickStart = hasVisitors || channel.quickStart == Partner,
          .makesVisitors = channel.makesVisitors,
          .hasFacebookView = channel.hasFacebookView};
}

LoginPlan loginPlan() {
  LoginPlan plan = loginPlan(dru.product, dru.language, SDK::channel());
  // The player may have an account from the game in the other language, or from another channel.
  const auto& accounts = model<account::LoginModel>();
  if (plan.logIn == Account && accounts.hasPartner()) plan.boundLogIn = Partner;
  if (plan.logIn == Partner && !accounts.getUserAccountData().empty()) plan.boundLogIn = Account;
  return plan;
}

Way LoginPlan::atStart(account::AccountKind last, bool wasPartner, bool hasSavedAccount) const {
  if (quickStart == Visitor && last == account::AccountKind::Visitor) return Visitor;
  if (wasPartner) return Partner;
  // On channels whose accounts are a partner's, a saved account belongs to a visitor who has chosen a name.
  if (hasSavedAccount && (logIn == Account || last == account::AccountKind::Named)) return Account;
  if (logIn == Account) return None;
  return quickStart == Visitor && last == account::AccountKind::None ? None : Partner;
}

}  // namespace entrance
