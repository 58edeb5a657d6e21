#include "core/Http.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Masked.h"
#include "core/Registry.h"
#include "core/ReplySteps.h"
#include "core/SDK.h"
#include "core/Spinner.h"
#include "core/TextUtil.h"
#include "engine/net/Fetcher.h"
#include "engine/net/Storage.h"

namespace {
constexpr int kLoginLapsed = 907, kRechargeNotYetCredited = 1827, kClientTooOld = 9528;
constexpr TextId kAnswerGarbled = 70018_text, kServerFault = 70019_text, kServerFaultEnd = 70020_text,
                 kNoConnection = 70021_text;

using Take = std::function<void(const Value& reply)>;

void showMessage(const Value& reply) {
  if (reply["error_msg"].exists()) hint(reply["error_msg"].text());
}

void offerNewClient(const Value& reply) {
  const bool isNewest = dru.storage->read("version").text() == "1.01";
  if (isNewest || !SDK::jumpByUrl(SDK::Download)) showMessage(reply);
}

Registry<int, Take> errorHandlers("error code");

void handleError(int code, const Value& reply) {
  if (const Take* handle = errorHandlers.find(code)) return (*handle)(reply);
  if (code == kClientTooOld) return offerNewClient(reply);
  if (code != kRechargeNotYetCredited) showMessage(reply);
}

struct Request {
  std::string method;
  Take modelPart;
  Answer answer;
  std::vector<std::string> essentials;
  std::optional<Life::Watch> login;  // whose answer it is; nothing when nobody was logged in

  void finish(const WebAnswer& web) const;
  bool isWhole(const Value& reply) const;
  void succeed(const Value& reply) const;
  void refuse(const Value& reply) const;

  template <class Callback, class... Arguments>
  void tell(const Callback& callback, const Arguments&... arguments) const {
    if (callback && !answer.owner.ended()) callback(arguments...);
  }
};

void Request::finish(const WebAnswer& web) const {
  if (login && login->ended()) return;
  if (web.status >= 500) {
    hint(text(kServerFault) + std::to_string(web.status) + text(kServerFaultEnd));
    return tell(answer.onError, Value());
  }
  if (web.status != 200) {
    hint(text(kNoConnection) + std::to_string(web.status));
    return tell(answer.ioError);
  }
  const auto reply = Value::parse(web.body);
  if (!reply || !isWhole(*reply)) {
    hint(text(kAnswerGarbled));
    return tell(answer.onError, Value());
  }
  if (dru.DEBUG) logInfo("{}", masked(*reply));
  (*reply)["error_code"].exists() ? refuse(*reply) : succeed(*reply);
}

bool Request::isWhole(const Value& reply) const {
  const auto has = [&](const std::string& field) {
    const Value* found = &reply;
    for (const std::string& step : split(field, ".")) found = &(*found)[step];
    return found->exists();
  };
  return reply.isRecord() && (has("error_code") || std::ranges::all_of(essentials, has));
}

void Request::succeed(const Value& reply) const {
  if (method == "System.login") startLogin(reply["cid"].text(), reply["sign"].text());
  passReply(reply, method);
  if (modelPart) modelPart(reply);
  tell(answer.onSuccess, reply);
}

void Request::refuse(const Value& reply) const {
  const int code = int(reply["error_code"].whole());
  if (!dru.hint)
    EventUtil::dispatch(EventUtil::ERROR_MESSAGE, reply["error_msg"]);
  else
    handleError(code, reply);
  if (code == kLoginLapsed && isLoggedIn()) {
    endLogin();
    EventUtil::dispatch(EventUtil::LOGIN_LAPSED, reply["error_msg"]);
  }
  tell(answer.onError, reply);
}

Value envelope(const std::string& method, const Value& p) {
  Value envelope = Value::record({{"m", method}, {"cid", login().cid}, {"sign", login().sign}});
  if (p.exists()) envelope["p"] = Value::record();
  for (const auto& [name, value] : p.fields())
    if (value.exists()) envelope["p"][name] = value;
  return envelope;
}
}  // namespace

void Http::send(const std::string& method, const Value& p, Take modelPart, Answer answer, Options options) {
  Request request{method, std::move(modelPart), std::move(answer), std::move(options.essentials)};
  if (isLoggedIn() && method != "System.login") request.login = login().life.watch();
  const Value asked = envelope(method, p);
  if (dru.DEBUG) logInfo("{} {}", url(), masked(asked));

  auto finish = [request, spinner = options.showLoading ? std::make_shared<Spinner>() : nullptr,
                 begun = steadyTime()](const WebAnswer& web) mutable {
    if (dru.DEBUG) logInfo("{}: {} after {} s {}", request.method, web.status, steadyTime() - begun, web.fault);
    spinner.reset();
    EventUtil::dispatch(EventUtil::SCENE_TRANSITION_HIDE);
    request.finish(web);
  };
  dru.fetcher->send({url(), asked.json(), options.timeLimit}, dru.life, std::move(finish));
}

std::string Http::url() {
  const std::string url = urlOf(dru.SERVER_IP.empty() ? dru.SERVER_DOMAIN : dru.SERVER_IP, dru.SERVER_VERSION);
  return dru.isDevelop() && dru.language == "en" ? url + "&config=en" : url;
}

std::string Http::urlOf(const std::string& host, const std::string& branch) {
  const std::string usual = dru.isDevelop() ? "develop" : dru.storage->read("package_code").text("0");
  return fillIn("%s://%s:%s/%s&ver=%s&client_ver=%s", dru.SERVER_SCHEME, host, dru.SERVER_PORT, dru.SERVER_PATH,
                branch.empty() ? usual : branch, dru.storage->read("version").text("1.0"));
}

void Http::onErrorCode(int code, Take handler) { errorHandlers.add(code, std::move(handler)); }
