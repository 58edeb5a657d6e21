/*
 * Sends registration, login, binding and visitor login to the account platform through one
 * function, post, which sorts out the failures. An accepted account goes to enter, which stores it
 * in the LoginModel and then either reports success or passes the answer on to the request for the
 * server list. The account is stored even if the caller has closed meanwhile; only the caller's
 * callbacks are skipped then.
 */
#include "entrance/DRUSDK.h"

#include <memory>
#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/Analytics.h"
#include "core/Dru.h"
#include "core/InternationalUtil.h"
#include "core/Spinner.h"
#include "core/TextUtil.h"
#include "engine/net/Fetcher.h"
#include "entrance/LoginPlan.h"
#include "entrance/LoginService.h"
#include "rules/Signing.h"

namespace entrance {

namespace {
constexpr TextId kServerFault = 70028_text, kServerFaultEnd = 70029_text, kNoConnection = 70030_text;
constexpr InternationalUtil::Words kVisitorName{"Visitor", "游客"};

// Every callback in this file goes through here: it may be unset, and its owner may have ended
// while the request was under way.
template <class Callback, class... Arguments>
void tell(const Answer& answer, const Callback& callback, const Arguments&... arguments) {
  if (callback && !answer.owner.ended()) callback(arguments...);
}

void fail(const Answer& answer, const std::string& why) {
  hint(why);
  tell(answer, answer.onError, Value());
}

// The account must be in the model before the server list is requested or success is told, since
// callers read it there.
void enter(const Value& account, account::AccountKind kind, const Answer& answer) {
  model<account::LoginModel>().saveRegisterData(account);
  model<account::LoginModel>().updateVisitorStatus(kind);
  if (isLoggedIn()) return tell(answer, answer.onSuccess, Value());  // a player in the game has a server already
  LoginService::getDistrictList(answer);
}

// Posts to the account platform. Neither request nor reply may be logged: they hold passwords and tokens.
void post(const std::string& action, const Value& p, std::function<void(const Value& account)> accepted,
          const Answer& answer) {
  const std::string url = dru.ACCOUNT_PLATFORM + "/user/?r=torvo/" + action;
  // This spinner stays until the request for the server list shows its own, so the player can't send anything twice.
  auto finish = [=, spinner = std::make_shared<Spinner>(), begun = steadyTime()](const WebAnswer& web) {
    if (dru.DEBUG) logInfo("{}: {} after {} s {}", url, web.status, steadyTime() - begun, web.fault);
    // Three layers can fail: the HTTP status, the form of the reply, and the platform's own code
    // in it. A 503 goes to onError with the status in the message, while a 404 or a lost
    // connection goes to ioError.
    if (web.status >= 500) return fail(answer, text(kServerFault) + std::to_string(web.status) + text(kServerFaultEnd));
    if (web.status != 200) {
      hint(text(kNoConnection));
      return tell(answer, answer.ioError);
    }
    // A body that isn't JSON becomes an empty value, which has no code and so counts as garbled.
    const Value reply = Value::parse(web.body).value_or(Value());
    if (!reply["code"].exists()) return fail(answer, text(kAnswerGarbled));
    // In a refusal `data` is the reason as text; in an acceptance it is the account.
    if (reply["code"].whole() != 200) return fail(answer, reply["data"].text());
    const Value& account = reply["data"];
    if (account["platform_user_id"].text().empty() || account["session_token"].text().empty())
      return fail(answer, text(kAnswerGarbled));
    accepted(account);
  };
  // Bound to the life of the client and not to the caller's, so that a reply still gets stored
  // after the dialog has closed.
  dru.fetcher->send({url, Value::record({{"p", p}}).json()}, dru.life, std::move(finish));
}

// Registers, logs in or binds, each with a name and a password.
void postAccount(const char* event, const std::string& action, const account::SavedAccount& account, Value p,
                 const Answer& answer) {
  Analytics::onEvent(event);
  p["username"] = account.username;
  p["password"] = account.password;
  const auto accepted = [=](const Value& data) {
    // Reached only after the platform has accepted, so a mistyped password is never saved.
    model<account::LoginModel>().saveAccountData(account);
    if (action == "bind") model<account::LoginModel>().forgetVisitor();
    enter(data, account::AccountKind::Named, answer);
  };
  post(action, p, accepted, answer);
}

// The fields by which the platform knows this device's visitor.
Value visitor(const char* passwordField) {
  return Value::record({{"mac", account::deviceId()},
                        {"app_id", Signing::APP_ID},
                        {passwordField, Signing::visitorPassword(account::deviceId())}});
}
}  // namespace

void DRUSDK::registerAccount(const account::SavedAccount& account, const Answer& answer) {
  postAccount("DRU_REGISTER", "register", account, {}, answer);
}

void DRUSDK::logIn(const account::SavedAccount& account, const Answer& answer) {
  postAccount("DRU_LOGIN", "login", account, {}, answer);
}

void DRUSDK::bindAccount(const account::SavedAccount& account, const Answer& answer) {
  // The visitor's own password travels as password2, because postAccount writes the new one into
  // the field `password`.
  postAccount("DRU_BIND_ACCOUNT", "bind", account, visitor("password2"), answer);
}

void DRUSDK::visitorLogin(const Answer& answer) {
  Analytics::onEvent("VISITOR_LOGIN");
  const auto accepted = [=](const Value& account) { enter(account, account::AccountKind::Visitor, answer); };
  // Where the plan makes visitors itself, nothing is sent. The record below has the fields that
  // post demands of a reply, so enter treats both alike.
  if (!loginPlan().makesVisitors) return post("visitorlogin", visitor("password"), accepted, answer);
  accepted(Value::record({{"platform_user_id", account::deviceId()},
                          {"session_token", account::deviceId()},
                          {"nickname", kVisitorName()}}));
}

}  // namespace entrance
