#include "standin/Game.h"

#include <algorithm>
#include <cmath>

#include "base/Files.h"
#include "base/Log.h"
#include "base/Text.h"
#include "standin/Clock.h"
#include "standin/Tables.h"

namespace {
constexpr int kLoginLapsed = 907, kTooFewDiamonds = 1802, kOther = 1;
constexpr double kHighestNumber = 1e12;
constexpr size_t kLongestCall = 64 << 10;
constexpr size_t kCallsRemembered = 100;

Value refusal(int code, const std::string& words) {
  return Value::record({{"error_code", code}, {"error_msg", words}});
}

bool isRefusal(const Value& reply) { return reply["error_code"].exists(); }

// An honest client never sends a number below zero, nor one that a price could not be multiplied with.
bool isPossible(const Value& parameters) {
  if (parameters.isNumber()) return parameters.number() >= 0 && parameters.number() <= kHighestNumber;
  for (const auto& [name, field] : parameters.fields())
    if (!isPossible(field)) return false;
  return std::ranges::all_of(parameters.items(), isPossible);
}
}  // namespace

Game::Game(const std::string& language, World world, std::filesystem::path worldFile)
    : world(std::move(world)), language_(language), worldFile_(std::move(worldFile)) {
  server.onPath("/game", [this](auto&, const std::string& body) { return answerCall(body); });
  server.onPath("/user/?r=", [this](auto& method, const std::string& body) { return answerCall(body, method); });
  server.onPath("/lever", [this](auto&, const std::string& line) { return pullLever(line); });
  addLevers();
  installFeatures(*this);
}

// --- Calls

WebAnswer Game::answerCall(const std::string& body, std::string method) {
  const auto request = Value::parse(body.substr(0, kLongestCall));
  if (!request || !request->isRecord()) return {"a call is a short JSON record", 400};
  if (method.empty()) method = (*request)["m"].text();
  const WebAnswer answer = this->answer(method, body, [&] { return written(method, call(method, *request)); });
  Commander* const commander = answer.isDropped ? loggedIn(*request) : nullptr;
  if (commander) commander->tellAllAgain();
  return answer;
}

WebAnswer Game::answer(const std::string& name, const std::string& request, const std::function<WebAnswer()>& usual) {
  lastRequests_.push_front({name, request});
  if (lastRequests_.size() > kCallsRemembered) lastRequests_.pop_back();
  const auto found = obstacles_.extract(name);
  const Obstacle obstacle = found ? found.mapped() : Obstacle();
  WebAnswer answer = obstacle.instead ? obstacle.instead() : usual();
  answer.delay = obstacle.delay;
  answer.isDropped = obstacle.isDropped;
  return answer;
}

Value Game::call(const std::string& name, const Value& request) {
  const auto method = methods_.find(name);
  if (method == methods_.end()) {
    logWarning("nobody answers {}", name);
    return refuse("Not open yet.", "尚未开放。");
  }
  Value reply;
  const bool isDone = change([&] {
    reply = method->second(request);
    return !isRefusal(reply);
  });
  return isDone || isRefusal(reply) ? reply : refuse("The server's disk is full.", "服务器磁盘已满。");
}

bool Game::change(const std::function<bool()>& deed) {
  const World before = world;
  bool isDone = false;
  try {
    isDone = deed() && (world == before || save());
  } catch (...) {
    world = before;
    throw;
  }
  if (!isDone) world = before;
  return isDone;
}

bool Game::save() const { return worldFile_.empty() || writeFile(worldFile_, world.json()); }

void Game::onMethod(const std::string& name, Order order) {
  onMethod(name, [this, order = std::move(order)](const Value& request) {
    Commander* commander = loggedIn(request);
    if (!commander) return refuse(kLoginLapsed);
    if (!isPossible(request["p"])) return refuse("That can't be done.", "无法执行该操作。");
    Value reply = order(*commander, request["p"]);
    if (isRefusal(reply)) return reply;
    if (const int currency = commander->lacks())
      return currency == AwardType::DIAMOND ? refuse(kTooFewDiamonds) : refuse("You can't afford that.", "资源不足。");
    commander->tellNews(reply);
    return reply;
  });
}

Commander* Game::loggedIn(const Value& request) {
  return world.loggedIn(request["cid"].text(), request["sign"].text());
}

// The account platform has a form of reply of its own.
WebAnswer Game::written(const std::string& method, Value reply) const {
  if (!method.starts_with("torvo/")) {
    reply["server_time"] = worldTime();
    return {reply.json()};
  }
  if (isRefusal(reply)) return {Value::record({{"code", reply["error_code"]}, {"data", reply["error_msg"]}}).json()};
  return {Value::record({{"code", 200}, {"data", reply}}).json()};
}

// --- Words and records

std::string Game::say(const std::string& english, const std::string& chinese) const {
  return language_ == "cn" ? chinese : english;
}

Value Game::refuse(int code) const {
  const Value& row = table("langpack")[code];
  return refusal(code, say(row["langmsg"].text(), row["langmsg_cn"].text()));
}

Value Game::refuse(const std::string& english, const std::string& chinese) const {
  return refusal(kOther, say(english, chinese));
}

Value Game::record(const std::string& name, Commander& commander) const {
  Value record = Value::record();
  const auto parts = parts_.find(name);
  if (parts != parts_.end())
    for (const Part& add : parts->second) add(commander, record);
  return record;
}

// --- Levers

void Game::onLever(const std::string& form, Lever lever) {
  Words words = split(form, " ");
  const std::string name = words[0];
  words.erase(words.begin());
  levers_[name] = {words, std::move(lever)};
}

void Game::onLever(const std::string& form, CommanderLever lever) {
  onLever(form, [this, lever = std::move(lever)](const Words& words) {
    Commander* commander = world.latest();
    return commander && lever(*commander, words);
  });
}

WebAnswer Game::pullLever(const std::string& line) {
  const std::string name = line.substr(0, line.find(' '));
  const auto lever = levers_.find(name);
  if (lever == levers_.end()) {
    Words names;
    for (const auto& [known, _] : levers_) names.push_back(known);
    return {"there is no such lever; there are " + join(names, ", "), 404};
  }
  const auto& [form, pull] = lever->second;
  std::string rest = line.substr(std::min(name.size() + 1, line.size()));
  Words words;
  for (const std::string& word : form) {
    const bool isLast = words.size() + 1 == form.size();
    const size_t end = isLast ? rest.npos : rest.find(' ');
    words.push_back(rest.substr(0, end));
    rest = end == rest.npos ? "" : rest.substr(end + 1);
    const bool isMissing = words.back().empty() && word[0] != '[';
    if (isMissing || std::abs(Value(words.back()).number()) > kHighestNumber)
      return {"write " + name + ' ' + join(form, " "), 400};
  }
  return change([&] { return pull(words); }) ? WebAnswer{} : WebAnswer{"it did not work", 400};
}

void Game::addLevers() {
  onLever("refuse METHOD CODE WORDS", [this](const Words& words) {
    const Value reply = refusal(int(Value(words[1]).whole()), words[2]);
    obstacles_[words[0]].instead = [=, this] { return written(words[0], reply); };
    return true;
  });
  onLever("answer METHOD STATUS [BODY]", [this](const Words& words) {
    const int64_t status = Value(words[1]).whole();
    if (status < 200 || status > 599) return false;
    obstacles_[words[0]].instead = [=] { return WebAnswer{words[2], int(status)}; };
    return true;
  });
  onLever("delay METHOD SECONDS", [this](const Words& words) {
    obstacles_[words[0]].delay = std::min(Value(words[1]).number(), 3600.0);
    return true;
  });
  onLever("drop METHOD", [this](const Words& words) { return obstacles_[words[0]].isDropped = true; });
  onLever("asked METHOD [TEXT]", [this](const Words& words) {
    const auto last = std::ranges::find(lastRequests_, words[0], &NamedRequest::first);
    return last != lastRequests_.end() && last->second.find(words[1]) != std::string::npos;
  });
}
