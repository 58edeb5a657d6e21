/*
 * Checks which ways of logging in and binding a player is offered, and which one is taken at the
 * start. The first two tests give loginPlan() its product, language and channel directly and read
 * the plan as tables. The next one calls it without arguments, so that the running game and what
 * its model remembers decide. The last test covers the form for names and passwords.
 */
#include "entrance/LoginPlan.h"

#include <gtest/gtest.h>

#include "entrance/AccountForm.h"
#include "tests/entrance/LoginGame.h"

using namespace account;

namespace {
using namespace entrance;

// The number of the Way picks the word, so the words must stand in the order of the enum.
std::ostream& operator<<(std::ostream& out, Way way) {
  return out << (const char*[]){"nothing", "visitor", "account", "partner"}[int(way)];
}

TEST(LoginPlanTest, EachChannelHasItsButtonsAndBindings) {
  using enum Way;
  struct Case {
    const char *product, *channel, *language;
    Way quickStart, logIn, boundLogIn, bindingHere;  // `quickStart` is None where that button is missing
  };
  for (const Case& c : {
           Case{"release", "torvi", "en", Visitor, Account, Partner, None},
           Case{"release", "torvi", "cn", Visitor, Account, None, Account},
           Case{"release", "google", "en", Visitor, Partner, None, None},
           Case{"release", "google", "cn", Visitor, Partner, Account, Partner},
           Case{"release", "appstore", "en", Visitor, Partner, None, None},
           Case{"release", "appstore", "cn", Visitor, Partner, Account, Account},
           Case{"release", "overseauc", "cn", Visitor, Partner, Account, Account},
           Case{"release", "overseahuawei", "cn", Visitor, Partner, Account, Account},
           Case{"release", "msdk", "cn", Partner, Partner, None, None},
           Case{"release", "oversea", "en", None, Partner, None, None},
           Case{"release", "palan", "cn", None, Partner, None, None},
           Case{"lumo", "torvi", "en", None, Account, None, None},
           Case{"lumo", "google", "en", None, Partner, None, None},
           Case{"lumo", "msdk", "en", Partner, Partner, None, None},
       }) {
    SCOPED_TRACE(std::string(c.product) + " " + c.channel + " " + c.language);
    const LoginPlan plan = loginPlan(c.product, c.language, c.channel);
    // `quickStart` counts only while `hasQuickStart` is set.
    EXPECT_EQ(plan.hasQuickStart ? plan.quickStart : None, c.quickStart);
    EXPECT_EQ(plan.logIn, c.logIn);
    EXPECT_EQ(plan.boundLogIn, c.boundLogIn);
    EXPECT_EQ(plan.bindingHere, c.bindingHere);
    // A visitor can also log in with every kind of account to which he can bind his commander.
    if (c.quickStart != Visitor) continue;
    // `binding` has no column in the table and is checked only here. In the Chinese game on
    // google, for example, `logIn` is Partner and `boundLogIn` is Account, so a visitor may bind
    // to either.
    for (const Way way : {plan.binding, plan.bindingHere})
      EXPECT_TRUE(way == None || way == plan.logIn || way == plan.boundLogIn);
  }
}

TEST(LoginPlanTest, ThePlayerIsLoggedInAsTheLastTime) {
  using enum Way;
  // `wasPartner` stands last here so that most cases can leave it out, but atStart() takes it
  // before `hasSaved`.
  struct Case {
    const char* channel;
    AccountKind last;
    bool hasSaved;
    Way way;
    bool wasPartner = false;
  };
  for (const Case& c : {
           Case{"torvi", AccountKind::None, false, None},
           Case{"torvi", AccountKind::Visitor, true, Visitor},
           Case{"torvi", AccountKind::Named, true, Account},
           Case{"torvi", AccountKind::Named, false, None},
           Case{"torvi", AccountKind::Named, true, Partner, true},
           Case{"google", AccountKind::None, true, None},
           Case{"google", AccountKind::Visitor, false, Visitor},
           Case{"google", AccountKind::Named, false, Partner},
           Case{"google", AccountKind::Named, true, Account},        // his commander is bound to a name and a password
           Case{"google", AccountKind::Named, true, Partner, true},  // a partner's account has been used since then
           Case{"msdk", AccountKind::None, false, Partner},
           Case{"palan", AccountKind::Visitor, false, Partner},
       })
    EXPECT_EQ(loginPlan("release", "en", c.channel).atStart(c.last, c.wasPartner, c.hasSaved), c.way) << c.channel;
  // This plan has no button for a partner's account, but the start goes by what was used last.
  EXPECT_EQ(loginPlan("release", "cn", "torvi").atStart(AccountKind::Named, true, false), Partner)
      << "whoever bound his commander in the English game would meet a new one";
}

// A player binds his commander in the game of one language, then plays in the other one, where visitors bind otherwise.
TEST(LoginPlanTest, AnAccountFromTheOtherLanguageHasAButton) {
  {
    LoginGame game("torvi");
    dru.language = "cn";
    EXPECT_EQ(loginPlan().boundLogIn, Way::None);
    model<LoginModel>().enterPartner({});
    // The last kind is now Visitor, so it no longer tells of the partner's account; the button
    // must come from what the model remembers besides.
    model<LoginModel>().updateVisitorStatus(AccountKind::Visitor);  // since then he has begun a second commander
    EXPECT_EQ(loginPlan().boundLogIn, Way::Partner);
  }
  LoginGame game("google");
  EXPECT_EQ(loginPlan().boundLogIn, Way::None);
  // A saved name and password are enough to bring the button, though this plan had none a line
  // before.
  model<LoginModel>().saveAccountData({"anna", "secret"});
  EXPECT_EQ(loginPlan().boundLogIn, Way::Account);
}

// faultOf() gives 0 for a good form, 1 for no name, 2 for no password, 3 for a name of the wrong
// length and 4 for such a password. A missing password is told before a short name, as "abc" with
// "" shows.
TEST(AccountFormTest, NamesTheFirstFault) {
  struct Case {
    std::string username, password;
    int fault;
  };
  // Lengths count in bytes: 4 to 15 for a name, 6 to 20 for a password. These five characters are
  // exactly 15 bytes and pass, a sixth makes 18 and fails, and a password of two such characters
  // just reaches 6.
  const std::string five = "指挥官你好";  // characters of three bytes each
  for (const Case& c : {
           Case{"", "", 1},
           Case{"abc", "", 2},
           Case{"abc", "12345", 3},
           Case{"abcd", "12345", 4},
           Case{"abcd", "123456", 0},
           Case{std::string(15, 'a'), std::string(20, 'x'), 0},
           Case{std::string(16, 'a'), "123456", 3},
           Case{"abcd", std::string(21, 'x'), 4},
           Case{five, "密码", 0},
           Case{five + "们", "密码", 3},
       })
    EXPECT_EQ(faultOf({c.username, c.password}), c.fault) << c.username << ' ' << c.password;
}
}  // namespace
