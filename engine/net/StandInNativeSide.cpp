/*
 * Plays the platform's own code with fixed answers, which a caller can replace by method name.
 * Both ways of calling turn their arguments into a `Call` and their callback into one that takes a
 * single Value, then meet in `act`. That notes the call, looks for a fitting method in the
 * platform's table, and lets a player or the set outcome decide what comes back. Callbacks go
 * through the mailroom and don't run inside the call.
 */
#include "engine/net/StandInNativeSide.h"

#include <sys/utsname.h>

#include <algorithm>
#include <utility>

#include "base/Digest.h"
#include "base/Log.h"
#include "engine/net/Storage.h"

namespace {
struct Method {
  std::string name;
  std::vector<std::string> signatures;  // none where methods take a record
  // Goes to the callback if there is one, else it is returned. It stays empty for a method without
  // a result.
  Value answer;
};

// The tables are static, so the reference, and the iterator that `act` takes from it, stay valid.
// iOS and the desktop share one table.
const std::vector<Method>& methodsOf(NativeSide::Platform platform) {
  // The answer to a login. Callbacks on Android get it as a JSON text, those on other platforms as the values of its
  // fields.
  static const Value login =
      Value::record({{"status", true}, {"uid", "partner-1"}, {"username", "Partner"}, {"token", "partner-token"}});
  static const Value purchase = Value::record({{"status", true}, {"data", "receipt-1"}});
  static const Value none = Value::record({{"status", false}});
  static const Value shared = Value::record({{"status", true}});

  static const std::string text = "Ljava/lang/String;";
  static const std::vector<Method> android = {
      {"ChannelCode", {"()I"}, 2},
      {"Channel", {"()" + text}, "torvi"},
      {"Login", {"(I)V", "(II)V", "(ZI)V"}, login},
      {"Pay", {"(" + text + text + "I)V", "(" + text + text + text + text + "I)V"}, purchase},
      {"UnheardSales", {"(I)V"}, none},
      {"shareToFacebook", {"(I)V"}, shared},
      {"hideFacebookLoginView", {"()V"}},
      {"logoutFacebook", {"()V"}},
      {"openURL", {"(" + text + ")Z"}, true},
      {"getHwGamePayData", {"(I)V"}, Value::record({{"price_currency_code", "CNY"}, {"price_amount", 7}})},
      {"doAction", {"(" + text + ")V"}},
      // Looks up the address of a server's domain. Here it gives the domain back, as a phone does that finds none.
      {"query", {"(" + text + text + text + "I)V"}},
  };
  static const std::vector<Method> others = {
      {"ChannelCode", {}, 1},
      {"Channel", {}, "torvi"},
      {"Login", {}, login},
      {"Pay", {}, purchase},
      {"UnheardSales", {}, none},
      {"Share", {}, shared},
      {"Logout"},
      {"GotoURL", {}, true},
      {"openURL", {}, true},
      {"jumpByUrl"},
      {"SetIsHideBindingTip"},
      {"IDFA", {}, "00000000-0000-0000-0000-000000000000"},
      {"onCrash"},
      {"setInfo"},
  };
  return platform == NativeSide::Platform::Android ? android : others;
}

size_t parameterCount(const std::string& signature) {
  size_t count = 0;
  for (size_t at = 1; at < signature.size() && signature[at] != ')'; ++at, ++count)
    if (signature[at] == 'L') at = signature.find(';', at);
  return count;
}
}  // namespace

StandInNativeSide::StandInNativeSide(Platform platform, Mailroom& mailroom)
    : platform_(platform), mailroom_(mailroom) {}

void StandInNativeSide::describeDevice(Storage& storage) const {
  // Keeps what an earlier run has stored, so the `uuid` stays the same from then on. An empty text
  // counts as missing.
  const auto writeOnce = [&](const char* key, const std::string& value) {
    if (storage.read(key).text().empty()) storage.write(key, value);
  };
  writeOnce("uuid", randomToken());
  writeOnce("version", "1.0");
  writeOnce("package_code", "0");
  // Zeroed, so that the fields are empty texts if `uname` fails. Unlike the values above, these
  // are overwritten each time.
  utsname system{};
  uname(&system);
  storage.write("system_name", std::string(system.sysname));
  storage.write("system_version", std::string(system.release));
  storage.write("device_model", std::string(system.machine));
  storage.save();
}

// Both settings go by name alone, so they hold for all signatures of a method, and until they are
// set again.
void StandInNativeSide::let(const std::string& method, Outcome outcome) { outcomes_[method] = outcome; }
void StandInNativeSide::setAnswer(const std::string& method, Value answer) { answers_[method] = std::move(answer); }

std::optional<Value> StandInNativeSide::callBySignature(const std::string& className, const std::string& method,
                                                        const std::string& signature,
                                                        const std::vector<Value>& arguments, TextCallback callback) {
  Value list = Value::list();
  for (const Value& argument : arguments) list.add(argument);
  if (!callback) return act({className, method, signature, list}, {});
  // An answer that is a record, such as that of a login, reaches the callback as its JSON text.
  return act({className, method, signature, list},
             [callback](const Value& answer) { callback(answer.text(answer.json())); });
}

std::optional<Value> StandInNativeSide::callWithRecord(const std::string& className, const std::string& method,
                                                       const Value& record, ValuesCallback callback) {
  if (!callback) return act({className, method, "", record}, {});
  return act({className, method, "", record}, [callback](const Value& answer) {
    // The names are dropped, so the callback has to know the values by their places. The four
    // fields of a login become four values.
    std::vector<Value> values;
    for (const auto& [name, value] : answer.fields()) values.push_back(value);
    callback(values);
  });
}

std::optional<Value> StandInNativeSide::act(const Call& call, std::function<void(const Value&)> callback) {
  // Noted before the check, so that calls which fit no method are on the list as well.
  calls_.push_back(call);
  // A method without signatures fits only a call without one, whatever the record holds. Otherwise
  // the signature must be listed and the number of arguments right, with the callback counted as
  // one: "(ZI)V" has two parameters, so it takes one argument and a callback.
  const auto fits = [&](const Method& method) {
    if (method.name != call.method) return false;
    if (method.signatures.empty()) return call.signature.empty();
    return std::ranges::count(method.signatures, call.signature) > 0 &&
           parameterCount(call.signature) == call.arguments.size() + (callback ? 1 : 0);
  };
  const auto& methods = methodsOf(platform_);
  const auto method = std::ranges::find_if(methods, fits);
  if (method == methods.end()) {
    logWarning("the platform has no method {}{} for these arguments", call.method, call.signature);
    return std::nullopt;
  }

  // A player comes before any outcome or answer set for the method. It may answer later or not at
  // all, and the function it answers with uses this object, which must still exist then.
  if (const auto player = players_.find(call.method); player != players_.end()) {
    player->second(call, [this, callback](const Value& answer) {
      if (callback) mailroom_.begin().post([=] { callback(answer); });
    });
    return callback ? Value() : method->answer;
  }

  const auto outcome = outcomes_.find(call.method);
  const Outcome what = outcome == outcomes_.end() ? Outcome::Succeeds : outcome->second;
  const auto chosen = answers_.find(call.method);
  Value answer = chosen == answers_.end() ? method->answer : chosen->second;
  // The call itself fails: nothing is returned, and the callback is never run.
  if (what == Outcome::Fails) return std::nullopt;
  if (!callback) return what == Outcome::IsCancelled ? Value(false) : answer;
  if (what == Outcome::IsCancelled) answer = Value::record({{"status", false}});
  // `query` comes here without an answer of its own. Its three texts and the callback make up the
  // four parameters, and the first text is handed back.
  if (!answer.exists()) answer = call.arguments[0];
  // With `StaysSilent` the caller still gets the empty Value of a call that worked, but its
  // callback is dropped.
  if (what != Outcome::StaysSilent) mailroom_.begin().post([callback, answer] { callback(answer); });
  return Value();
}
