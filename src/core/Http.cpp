#include "core/Http.h"

#include <algorithm>
#include <memory>
#include <set>
#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/BaseModel.h"
#include "core/Dnspod.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/LoginSteps.h"
#include "core/Masked.h"
#include "core/Registry.h"
#include "core/ReplySteps.h"
#include "core/SDK.h"
#include "core/Spinner.h"
#include "core/TextUtil.h"
#include "engine/Attempt.h"
#include "engine/Stage.h"
#include "engine/net/Fetcher.h"
#include "engine/net/Storage.h"
#include "rules/ErrorCode.h"

namespace {
constexpr int kAttempts = 3;  // how often a question is sent at most
// Seconds. After a wait longer than `kPatience` a question isn't sent again; `kBreath` is the pause between attempts.
constexpr double kPatience = 5, kBreath = 0.5;
constexpr int kClientTooOld = 9528;
constexpr TextId kServerFault = 70019_text, kServerFaultEnd = 70020_text, kNoConnection = 70021_text;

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
  if (code != ErrorCode::PAYMENT_NOT_CREDITED) showMessage(reply);
}

std::string complaint(int status) {
  if (status == 200) return text(kAnswerGarbled);
  if (status >= 500) return text(kServerFault) + std::to_string(status) + text(kServerFaultEnd);
  return text(kNoConnection) + std::to_string(status);
}

struct Request {
  std::string method;
  Value p;
  Take modelPart;
  Http::Options options;
  Answer answer;
  bool isQuestion;
  std::optional<Life::Watch> login;  // the login that the request belongs to; nothing when nobody was logged in

  void finish(const WebAnswer& web) const;
  bool isWhole(const Value& reply) const;
  void succeed(const Value& reply) const;
  void refuse(const Value& reply) const;
  void raiseDoubt(Http::Reason why) const;

  template <class Callback, class... Arguments>
  void tell(const Callback& callback, const Arguments&... arguments) const {
    if (callback && !answer.owner.ended()) callback(arguments...);
  }
};

// The requests since the login: how many, which acts have lost their answers, and which questions the renewal repeats.
struct Conversation : BaseModel {
  Http::Traffic traffic;
  int actsUnderWay = 0;
  std::set<std::string> lostActs;  // the methods of acts whose answers were lost
  bool isAllowed = false;          // whether such acts may be sent once more
  bool holds(const std::string& act) const { return !isAllowed && lostActs.contains(act); }

  struct Question {
    std::string method;
    Value p;
    Take modelPart;
    Http::Options options;
    Value reply;
  };
  std::vector<Question> questions;  // the latest of each method, the last answered at the end
  std::set<std::string> current;    // methods of questions whose latest answers still hold

  void note(Question question) {
    question.reply.remove("server_time");
    traffic.news += std::ranges::none_of(questions, [&](const Question& former) {
      return former.method == question.method && former.reply == question.reply;
    });
    std::erase_if(questions, [&](const Question& former) { return former.method == question.method; });
    current.insert(question.method);
    questions.push_back(std::move(question));
  }
  // Notes a question whose answer was lost, so that the renewal repeats it: an open screen may be waiting. If the same
  // method was answered before, its question is noted already.
  void noteLost(Question question) {
    const auto former = std::ranges::find(questions, question.method, &Question::method);
    if (former == questions.end()) questions.push_back(std::move(question));
  }
};

void Request::finish(const WebAnswer& web) const {
  if (login && login->ended()) return;
  // When two acts were under way at once, the answer to the first may come last and bring older figures.
  if (login && !isQuestion && --model<Conversation>().actsUnderWay) raiseDoubt(Http::Outdated);
  if (login) --model<Conversation>().traffic.underWay;
  auto reply = web.status == 200 ? Value::parse(web.body) : std::nullopt;
  if (!reply) Dnspod::forget();  // another server may have that address by now
  // Some servers write `false` for these where there was no fight and nothing was gained.
  if (reply)
    for (const char* field : {"fight_result", "combat", "award", "user_exp"})
      if ((*reply)[field] == Value(false)) reply->remove(field);
  if (!reply || !isWhole(*reply)) {
    if (!options.isSilent) attempt([&] { hint(complaint(web.status)); });
    if (isQuestion && login && options.isRepeated) model<Conversation>().noteLost({method, p, modelPart, options, {}});
    raiseDoubt(Http::LostAnswer);
    return web.status == 200 || web.status >= 500 ? tell(answer.onError, Value()) : tell(answer.ioError);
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
  return reply.isRecord() && (has("error_code") || std::ranges::all_of(options.essentials, has));
}

void Request::succeed(const Value& reply) const {
  if (method == "System.login")
    startLogin(reply["cid"].text(), reply["sign"].text(),
               p["s"].text() + ' ' + reply["main"]["baseinfo"]["kid"].text());
  // The player's whole state has fields of the same names as other replies' news but of another form. So the steps that
  // take the news (ReplySteps.h) get only the clock from it.
  const bool isState = method == "user.main" && isWholeState(reply);
  bool isTaken = passReply(isState ? Value::record({{"server_time", reply["server_time"]}}) : reply, method);
  if (modelPart) isTaken &= attempt([&] { modelPart(reply); });
  if (!isQuestion && login && model<Conversation>().isAllowed) model<Conversation>().lostActs.erase(method);
  if (isQuestion && login && options.isRepeated) model<Conversation>().note({method, p, modelPart, options, reply});
  if (!isTaken) raiseDoubt(Http::Outdated);  // a step or the model has failed, so a renewal must bring the news again
  tell(answer.onSuccess, reply);
}

void Request::raiseDoubt(Http::Reason why) const {
  if (!login || login->ended() || (isQuestion && why != Http::LostAnswer)) return;
  if (!isQuestion && why == Http::LostAnswer) {
    model<Conversation>().lostActs.insert(method);
    model<Conversation>().isAllowed = false;
  }
  EventUtil::dispatch(Http::DOUBT, int(why));
}

void Request::refuse(const Value& reply) const {
  const int code = int(reply["error_code"].whole());
  if (code != ErrorCode::LOGIN_LAPSED && code != ErrorCode::PAYMENT_NOT_CREDITED) raiseDoubt(Http::Outdated);
  // Even a silent request shows refusals whose code has a handling of its own: these are news, not complaints.
  if (!options.isSilent || code == ErrorCode::LOGIN_LAPSED || errorHandlers.find(code))
    attempt([&] {
      dru.hint ? handleError(code, reply) : EventUtil::dispatch(EventUtil::ERROR_MESSAGE, reply["error_msg"]);
    });
  if (code == ErrorCode::LOGIN_LAPSED && isLoggedIn()) {
    endLogin();
    EventUtil::dispatch(EventUtil::LOGIN_LAPSED, reply["error_msg"]);
  }
  tell(answer.onError, reply);
}

Value envelope(const std::string& method, const Value& p, const Value& own) {
  Value envelope = Value::record({{"m", method}, {"cid", login().cid}, {"sign", login().sign}});
  for (const auto& [name, value] : own.fields()) envelope[name] = value;
  if (p.exists()) envelope["p"] = Value::record();
  for (const auto& [name, value] : p.fields())
    if (value.exists()) envelope["p"][name] = value;
  return envelope;
}

// Sends the request. A question without an answer is asked again in a moment, unless the player has waited long enough.
void transmit(const std::shared_ptr<const Request>& request, const std::optional<std::string>& body,
              std::shared_ptr<Spinner> spinner, int attempt = 1) {
  const auto finish = [=, begun = wakingTime()](const WebAnswer& web) mutable {
    const double seconds = wakingTime() - begun;
    if (!web.status) Dnspod::forget();
    if (dru.DEBUG) logInfo("{}: {} after {} s {}", request->method, web.status, seconds, web.fault);
    if (request->isQuestion && !web.status && attempt < kAttempts && seconds <= kPatience) {
      if (attempt == 1) request->raiseDoubt(Http::LostAnswer);
      const auto again = [=] { transmit(request, body, spinner, attempt + 1); };
      Stage::current().realClock.after(dru.life, kBreath, again);
      return;
    }
    spinner.reset();
    if (!request->options.isSilent) EventUtil::dispatch(EventUtil::SCENE_TRANSITION_HIDE);
    request->finish(web);
  };
  dru.fetcher->send({Http::url(), body, request->options.timeLimit}, dru.life, finish);
}

// Doesn't send an act, because the answer to an earlier act of the same method was lost. The caller's `ioError` is
// called a moment later, as after a request.
void hold(const Request& request) {
  EventUtil::dispatch(Http::DOUBT, int(Http::HeldAct));
  Stage::current().realClock.after(login().life, 0, [request] { request.tell(request.answer.ioError); });
}

void post(Request request) {
  if (isLoggedIn() && request.method != "System.login") {
    if (!request.isQuestion && model<Conversation>().holds(request.method)) return hold(request);
    request.login = login().life.watch();
    if (!request.isQuestion) ++model<Conversation>().actsUnderWay;
    ++model<Conversation>().traffic.underWay, ++model<Conversation>().traffic.sent;
  }
  const Value asked = envelope(request.method, request.p, request.options.envelope);
  if (dru.DEBUG) logInfo("{} {}", Http::url(), masked(asked));
  const auto spinner = request.options.showLoading ? std::make_shared<Spinner>() : nullptr;
  const auto body = request.options.method == Http::GET ? std::nullopt : std::optional(asked.json());
  transmit(std::make_shared<Request>(std::move(request)), body, spinner);
}
}  // namespace

void Http::send(const std::string& method, const Value& p, Take modelPart, Answer answer, Options options) {
  post({method, p, std::move(modelPart), std::move(options), std::move(answer), false});
}

void Http::ask(const std::string& method, const Value& p, Take modelPart, Answer answer, Options options) {
  post({method, p, std::move(modelPart), std::move(options), std::move(answer), true});
}

Http::Traffic Http::traffic() { return model<Conversation>().traffic; }

void Http::repeatQuestions(Questions which, std::function<void(bool isAnswered)> done) {
  auto questions = model<Conversation>().questions;
  if (which == Shared) std::erase_if(questions, [](const auto& question) { return !question.options.isShared; });
  if (which == All) model<Conversation>().current.clear();
  if (questions.empty()) return done(true);
  struct Round {
    size_t left;
    bool isAnswered = true;
  };
  const auto round = std::shared_ptr<Round>(new Round{questions.size()});
  const auto count = [=](bool isAnswered) {
    round->isAnswered &= isAnswered;
    if (!--round->left) done(round->isAnswered);
  };
  const Answer answer(
      login().life, [=](const Value&) { count(true); }, [=](const Value&) { count(true); }, [=] { count(false); });
  for (auto question : questions) {
    question.options.showLoading = false;
    question.options.isSilent = true;
    ask(question.method, question.p, question.modelPart, answer, question.options);
  }
}

void Http::trustActs() { model<Conversation>().lostActs.clear(); }
void Http::allowActs() { model<Conversation>().isAllowed = true; }

void Http::forgetQuestions() { model<Conversation>().questions.clear(); }

bool Http::isCurrent(const std::string& method) { return model<Conversation>().current.contains(method); }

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
