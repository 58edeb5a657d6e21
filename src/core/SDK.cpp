/*
 * Passes the game's requests to the platform's own code and brings the answers back as an Outcome
 * and a Value. Android is called by method name and Java signature and answers with one text to
 * parse; the other platforms take a record and answer with a bare list, to which `ask` gives
 * names. Both ways end in `finish`, so a caller needn't know which platform replied. The channel,
 * kept in a model, decides on Android which login or payment signature is used.
 */
#include "core/SDK.h"

#include <utility>

#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/InternationalUtil.h"
#include "engine/net/NativeSide.h"
#include "engine/net/Storage.h"

namespace {
constexpr InternationalUtil::Words kNotice{"Notice", "提示"};
constexpr InternationalUtil::Words kNewVersion{"A new version is out! Get it in the App Store.",
                                               "恭喜发现新版本！快去AppStore获取吧！"};
constexpr InternationalUtil::Words kRateUs{
    "Commander, give the game five stars in the App Store and receive 200 diamonds!",
    "指挥官！前往AppStore给予游戏五星好评可获得200钻石"};
constexpr char kAndroidApi[] = "com.torvilabs.sdk.Api", kApi[] = "SDK";

NativeSide::Platform platform() { return dru.native->platform(); }
bool isAndroid() { return platform() == NativeSide::Platform::Android; }
// Without a stored version the client counts as 1.0, which jumpByUrl then takes for an early one.
std::string clientVersion() { return dru.storage->read("version").text("1.0"); }

// --- Questions to the platform's own code, on Android and elsewhere

std::optional<Value> call(const std::string& method, const std::string& signature, const std::vector<Value>& arguments,
                          NativeSide::TextCallback callback = {}) {
  return dru.native->callBySignature(kAndroidApi, method, signature, arguments, std::move(callback));
}

// No answer at all, because the call wasn't made or its text couldn't be parsed, is Failed. An
// answer whose `status` isn't set is Cancelled, and its other fields are withheld: the caller gets
// an empty Value. Only Success passes the answer on, `status` included.
void finish(const SDK::Done& done, const std::optional<Value>& answer) {
  if (!answer) return done(SDK::Failed, {});
  const bool isDone = (*answer)["status"].flag();
  done(isDone ? SDK::Success : SDK::Cancelled, isDone ? *answer : Value());
}

// On platforms other than Android the answer is a list of values without names; `names` are given to them here.
void ask(const std::string& method, const Value& record, const std::vector<std::string>& names, const Life& owner,
         const SDK::Done& done) {
  // `done` and `names` are captured by value, as the answer may come after this function has
  // returned.
  const auto hear = guarded(owner, [done, names](const std::vector<Value>& values) {
    Value answer = Value::record();
    // The shorter of the two lists sets the end. If the names are status, uid, username, token and
    // only one value arrives, the record has `status` and nothing else; values beyond the last
    // name are dropped.
    for (size_t i = 0; i < std::min(names.size(), values.size()); ++i) answer[names[i]] = values[i];
    finish(done, answer);
  });
  // If the call can't be made, `done` is told here, so that the caller isn't left waiting.
  if (!dru.native->callWithRecord(kApi, method, record, hear)) finish(done, std::nullopt);
}

// --- The channel, asked for once

struct Channel : LaunchModel {
  std::string name = "torvi";
  // Name and code start with values that hold if the platform gives none: the constructor passes
  // them as the defaults when it reads the answers.
  int64_t code = isAndroid() ? 2 : 1;

  Channel() {
    if (isAndroid() && clientVersion() == "2.1") return;  // 2.1's native side would name a wrong channel
    // These two questions are answered by the return value, without a callback. A call that fails
    // becomes an empty Value, from which `text` and `whole` fall back to the defaults above.
    const auto ask = [](const char* method, const char* signature) {
      return (isAndroid() ? call(method, signature, {}) : dru.native->callWithRecord(kApi, method)).value_or(Value());
    };
    name = ask("Channel", "()Ljava/lang/String;").text(name);
    code = ask("ChannelCode", "()I").whole(code);
  }
};

// The four calls differ in what they pass on. Elsewhere than on Android, login and binding are the
// same request. On msdk only the button counts, so a binding arrives there as LogIn. The three
// channels of the next case get `isBind` but not the button, and the remaining ones get neither.
void logIn(SDK::LoginButton button, bool isBind, const Life& owner, const SDK::Done& done) {
  if (!isAndroid()) return ask("Login", {}, {"status", "uid", "username", "token"}, owner, done);
  const std::string channel = SDK::channel();
  if (channel == "msdk") return SDK::askAndroid("Login", "(II)V", {int(button)}, owner, done);
  if (channel == "google" || channel == "overseauc" || channel == "overseahuawei")
    return SDK::askAndroid("Login", "(ZI)V", {isBind}, owner, done);
  SDK::askAndroid("Login", "(I)V", {}, owner, done);
}
}  // namespace

// The signature has to end with an `I` for which `arguments` holds no value, as in each call here
// that passes a callback: "(ZI)V" goes with the single value `isBind`, and "(I)V" with an empty
// list.
void SDK::askAndroid(const std::string& method, const std::string& signature, const std::vector<Value>& arguments,
                     const Life& owner, const Done& done) {
  const auto hear = guarded(owner, [done](const std::string& answer) { finish(done, Value::parse(answer)); });
  if (!call(method, signature, arguments, hear)) finish(done, std::nullopt);
}

std::string SDK::channel() { return model<Channel>().name; }
int64_t SDK::channelCode() { return model<Channel>().code; }

void SDK::showLoginView(LoginButton button, const Life& owner, Done done) { logIn(button, false, owner, done); }
void SDK::showBindView(const Life& owner, Done done) { logIn(LogIn, true, owner, done); }

void SDK::hideFacebook() {
  if (isAndroid()) call("hideFacebookLoginView", "()V", {});
}

void SDK::logoutFacebook() {
  isAndroid() ? call("logoutFacebook", "()V", {}) : dru.native->callWithRecord(kApi, "Logout");
}

// Which fields `args` must have depends on the channel: overseauc reads pid, price, token and
// extra, other Android channels amount and extra. Elsewhere the whole record is handed over, and
// the proof is taken out of the answer's `data`, so that the caller gets it without the wrapping.
void SDK::showPayView(const Value& args, const Life& owner, Done done) {
  if (!isAndroid()) {
    return ask("Pay", args, {"status", "data"}, owner,
               [done](Outcome outcome, const Value& answer) { done(outcome, answer["data"]); });
  }
  const auto text = [&args](const char* name) { return args[name].text(); };
  if (channel() == "overseauc") {
    // The texts are matched to the signature by position alone, so both have to be changed
    // together.
    askAndroid("Pay", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V",
               {text("pid"), text("price"), text("token"), text("extra")}, owner, done);
  } else {
    askAndroid("Pay", "(Ljava/lang/String;Ljava/lang/String;I)V", {text("amount"), text("extra")}, owner, done);
  }
}

bool SDK::storeGivesReceipts() { return channel() == "google" || channel() == "appstore"; }

// The outcome is ignored: an answer that is Failed or Cancelled is empty and so gives an empty
// list. `done` therefore can't tell a failed question from one that found no sales.
void SDK::getUnheardSales(const Life& owner, std::function<void(const std::vector<Sale>&)> done) {
  const auto hear = [done](Outcome, const Value& answer) {
    std::vector<Sale> sales;
    for (const Value& sale : answer["sales"].items())
      sales.push_back({sale["product"].text(), isAndroid() ? sale["answer"] : sale["answer"]["data"]});
    done(sales);
  };
  isAndroid() ? askAndroid("UnheardSales", "(I)V", {}, owner, hear)
              : ask("UnheardSales", {}, {"status", "sales"}, owner, hear);
}

void SDK::getHwGamePayData(const Life& owner, std::function<void(const std::string&, double)> callback) {
  if (!isAndroid() || channel() != "overseahuawei") return;
  call("getHwGamePayData", "(I)V", {}, guarded(owner, [callback](const std::string& answer) {
         const Value prices = Value::parse(answer).value_or(Value());
         // The references may point into `prices`, so it has to stay a named local.
         const Value &currency = prices["price_currency_code"], &factor = prices["price_amount"];
         // Without both fields the callback isn't called. A factor that isn't a number counts as
         // 1, which leaves the game's prices as they are.
         if (currency.exists() && factor.exists()) callback(currency.text(), factor.number(1));
       }));
}

void SDK::shareToFacebook(const Life& owner, Done done, const Value& post) {
  isAndroid() ? askAndroid("shareToFacebook", "(I)V", {}, owner, done) : ask("Share", post, {"status"}, owner, done);
}

void SDK::openURL(const std::string& url) {
  if (isAndroid())
    call("openURL", "(Ljava/lang/String;)Z", {url});
  else
    dru.native->callWithRecord(kApi, "GotoURL", Value::record({{"url", url}}));
}

bool SDK::jumpByUrl(StorePage page) {
  // "1.01" reads as a number and is early; "1.0.1" doesn't, gives -1 and so leads to the newer id.
  const bool isEarly = Value(clientVersion()).number(-1) >= 0;  // a version of two parts, like 1.01
  return jumpByUrl(page, isEarly ? dru.appStore.earlyId : dru.appStore.id);
}

// The result true says that the question was handed to the platform, not that the player agreed to
// it.
bool SDK::jumpByUrl(StorePage page, const std::string& app) {
  if (platform() != NativeSide::Platform::Ios || app.empty()) return false;
  const std::string store = "itms-apps://" + dru.appStore.host;
  Value question = Value::record({{"type", 1}, {"title", kNotice()}});  // 1: asks before it leaves the game
  if (page == Download) {
    question["url"] = store + "/app/id" + app;
    question["messages"] = kNewVersion();
    question["btnNum"] = 1;
  } else {
    question["url"] = store + "/review?id=" + app + "&page=0&sort=2";
    question["messages"] = kRateUs();
    question["btnNum"] = 2;
  }
  dru.native->callWithRecord(kApi, "jumpByUrl", question);
  return true;
}
