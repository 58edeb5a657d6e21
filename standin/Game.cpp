/*
 * Turns clients' calls into all-or-nothing changes of the world and answers in the client's
 * language. A call goes from answerCall through answer, where a lever may have put an obstacle, to
 * dispatch, which runs the registered method within transact; change then keeps and saves the
 * world or puts it back. Features join in by registering methods, record parts, deed listeners,
 * goods and levers in maps and lists that later calls consult. The world, the waiting pushes and
 * the flag isChanging_ are shared by these steps, so a method that calls another one must do so
 * through the same path.
 */
#include "standin/Game.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "base/Text.h"
#include "rules/AwardType.h"
#include "rules/ErrorCode.h"
#include "standin/Once.h"
#include "standin/Tables.h"
#include "standin/Tongues.h"

namespace {
// The code of refusals that bring their own words but no code.
constexpr int kOther = 1;
// Bounds the numbers in commanders' calls and, regardless of sign, those in the words of levers.
// Exactly 1e12 still passes.
constexpr double kHighestNumber = 1e12;
constexpr size_t kCallsRemembered = 100;

// The field error_code is what marks a refusal: isRefusal looks at nothing else, and transact
// undoes the work when it finds it. An ordinary reply must therefore have no field of that name at
// its top.
Value refusal(int code, const std::string& words) {
  return Value::record({{"error_code", code}, {"error_msg", words}});
}

// Whether all numbers are such as an honest client sends: none below zero, and none too high to be multiplied with a
// price. Only `ftue`, the player's step in the guide, may be negative: once the guide is over, clients send
// Guide::kOver.
bool isPossible(const Value& parameters) {
  if (parameters.isNumber()) return parameters.number() >= 0 && parameters.number() <= kHighestNumber;
  // Records and lists are searched to any depth, so {"items": [{"num": -1}]} fails because of the
  // inner -1. `ftue` is excepted at every depth, along with whatever it holds.
  for (const auto& [name, field] : parameters.fields())
    if (name != "ftue" && !isPossible(field)) return false;
  return std::ranges::all_of(parameters.items(), isPossible);
}

// Whether a developers' client has called. Its `ver` is the name of a branch ("develop", "1.0.2"), a player's client
// sends the number of its package there.
bool namesBranch(const std::string& query) {
  // The fallback -1 stands for text that is no whole number: "ver=develop" gives true, "ver=105"
  // false. A query without `ver` gives false as well.
  return std::ranges::any_of(split(query, "&"), [](const std::string& part) {
    return part.starts_with("ver=") && Value(part.substr(4)).whole(-1) < 0;
  });
}

// What a commander holds, for a drive's `agree` to compare with what the client shows. The commander is passed as a
// copy, so that asking changes nothing.
Value holdingsOf(const Game& game, Commander commander) {
  const Value &baseinfo = commander["baseinfo"], &recharge = commander["recharge"];
  Value held = Value::record({{"currencies", commander["resource"]}});
  held["currencies"].remove("energy_uptime");
  // Diamonds are kept under "recharge", apart from the other currencies, and join them here.
  held["currencies"]["diamond"] = recharge["diamond"];
  held["level"] = Value::record({{"level", baseinfo["level"]}, {"exp", baseinfo["exp"]}});
  return game.record("holdings", commander, held);
}
}  // namespace

Game::Game(const std::string& language, const std::string& worldFile)
    : speaksBoth_(language.empty()), language_(language.empty() ? "en" : language), worldFile_(worldFile) {
  resetWorldTime();
  worldFile_.read(world, *this);
  calendar.followClock();  // first, for the machine's clock may have gone back since the world was saved
  for (const std::string door : {"", "/en", "/cn"}) {
    // The door "/cn" gives "cn", the empty door the default. The handlers capture this local copy
    // rather than language_, which answerCall changes with each call; otherwise "/game" would
    // answer in the language of whoever called before.
    const std::string language = door.empty() ? language_ : door.substr(1);
    server.onPath(door + "/game", [=, this](const std::string& query, const std::string& body) {
      isFromDevelopers_ = namesBranch(query);
      return answerCall(language, body);
    });
    server.onPath(door + "/user/?r=",
                  [=, this](auto& method, const std::string& body) { return answerCall(language, body, method); });
  }
  server.onPath("/lever", [this](auto&, const std::string& line) {
    const Pulled pulled = pull(line);
    return Served{pulled.words, pulled ? 200 : 400};
  });
  server.onPath("/holdings", [this](auto&, const std::string& body) {
    const Value pass = Value::parse(body).value_or(Value());
    const Commander* commander = world.loggedIn(pass["cid"].text(), pass["sign"].text());
    return commander ? Served{readIn(holdingsOf(*this, *commander).json(), commander->language)}
                     : Served{"this login has lapsed", 403};
  });
  pushes.install();
  installLevers();
  installObstacles();
  installFeatures();
}

// --- Calls

void Game::onMethod(const std::string& name, Order order) {
  registerOnce(methods_, name, {.forCommander = std::move(order)}, "the method " + name);
}

// Binding the game as the first argument leaves a function of commander and parameters, which is
// registered like any other order.
void Game::onMethod(const std::string& name, std::function<Value(Game&, Commander&, const Value&)> order) {
  onMethod(name, Order(std::bind_front(std::move(order), std::ref(*this))));
}

// The commanders' method must be registered before this, for at() throws on an unknown name.
void Game::onStranger(const std::string& name, Method method) { methods_.at(name).forAnybody = std::move(method); }

void Game::onMethod(const std::string& name, Method method) {
  registerOnce(methods_, name, {.forAnybody = std::move(method)}, "the method " + name);
}

Served Game::answerCall(const std::string& language, const std::string& body, std::string method) {
  // A body that is too long isn't even parsed; it becomes an empty value and fails the next check
  // like any other body that is no record.
  const Value request = body.size() <= kLongestCall ? parseSent(body) : Value();
  if (!request.isRecord()) return {"a call is a short JSON record", 400};
  if (method.empty()) method = request["m"].text();
  Commander* const commander = world.loggedIn(request["cid"].text(), request["sign"].text());
  // Has to be set before the method runs, since say chooses the words of refusals by it. The
  // commander remembers it for texts that reach him outside an answer, such as at /holdings.
  language_ = language;
  if (commander) commander->language = language_;
  bool isLost = false;
  Served served = answer(method, body, [&] {
    // Without an awaited loss, or for a caller who isn't logged in, the costly copy and comparison
    // of the world are spared.
    if (nextLost_.empty() || !commander) return written(method, dispatch(method, request, commander));
    // Ends any day that is due before the copy is made. Otherwise transact would do it after the
    // copy, and a mere question would look like an act.
    catchUp();
    const World before = world;
    const Value reply = dispatch(method, request, commander);
    // An unchanged world means a question, a changed one an act. After a refusal or a call of the
    // other kind, nextLost_ stays and waits for the next call.
    isLost = !isRefusal(reply) && nextLost_ == (world == before ? "question" : "act");
    return written(method, reply);
  });
  // At this point isDropped can only come from the lever `drop`, a loss that the server notices.
  // Losses by `lose` and `lossy` are added further down, so that nothing is told again because of
  // them.
  if (served.isDropped && commander) {
    commander->tellAllAgain();
    record("lost reply", *commander);  // for features that tell their news only once
  }
  if (isLost) {
    logWarning("the answer to {} is lost", method);
    nextLost_.clear();
  }
  // The remainder lies between 0 and 99: at 30 percent, 0 to 29 lose the answer, and at 0 none
  // does. When isLost is true, no number is drawn.
  served.isDropped |= isLost || line_() % 100 < lostPercent_;  // the lever `lossy`: the server doesn't notice the loss
  served.body = readIn(served.body, language_);
  return served;
}

Served Game::answer(const std::string& name, const std::string& request, const std::function<Served()>& usual) {
  const bool hasPassword = name.starts_with("torvo/");  // a request to the account platform
  lastRequests_.push_front({name, hasPassword ? "" : request});
  if (lastRequests_.size() > kCallsRemembered) lastRequests_.pop_back();
  // Taking the obstacle out of the map makes it hold for one call only. Delay, drop and
  // replacement for one method share an entry, so they can be combined.
  const auto found = obstacles_.extract(name);
  const Obstacle obstacle = found ? found.mapped() : Obstacle();
  // A replaced answer means that the method doesn't run and the world stays as it is. With a mere
  // delay or drop, it does run.
  Served answer = obstacle.instead ? obstacle.instead() : usual();
  answer.delay = obstacle.delay;
  answer.isDropped = obstacle.isDropped;
  return answer;
}

std::vector<std::string> Game::methods() const {
  std::vector<std::string> names;
  for (const auto& [name, answerer] : methods_) names.push_back(name);
  return names;
}

// When an order uses this, its change is still open, so the called method runs as an inner change:
// its refusal undoes only its own part, and its success is saved with the outer call.
Value Game::call(Commander& commander, const std::string& method, const Value& p) {
  return dispatch(method, Value::record({{"m", method}, {"p", p}}), &commander);
}

Value Game::dispatch(const std::string& method, const Value& request, Commander* commander) {
  const auto found = methods_.find(method);
  if (found == methods_.end()) {
    logWarning("nobody answers {}", method);
    return refuse(Refusal::kNotOpen);
  }
  const Answerer& answerer = found->second;
  return transact([&] {
    // A logged-in commander gets the commanders' version if there is one. The other version serves
    // strangers, and everybody where a method has no commanders' version; an empty reply from it
    // ends in refuseStranger.
    if (commander && answerer.forCommander) return obey(answerer.forCommander, *commander, request["p"]);
    const Value reply = answerer.forAnybody ? answerer.forAnybody(request) : Value();
    return reply.exists() ? reply : refuseStranger(request["cid"].text());
  });
}

Value Game::refuseStranger(const std::string& cid) const {
  // A cid that some commander had before his present one shows that a later login has replaced
  // this one, which deserves clearer words than a login that is simply unknown.
  const bool isReplaced = !cid.empty() && std::ranges::any_of(world.commanders, [&](const auto& entry) {
    return entry.second.formerCid == cid;
  });
  return isReplaced ? refuse(ErrorCode::LOGIN_LAPSED, "Your commander has logged in on another device.",
                             "你的指挥官已在其他设备上登录。")
                    : refuse(ErrorCode::LOGIN_LAPSED);
}

// The steps depend on their order: impossible numbers are turned away before anything changes, and
// a refusal or a lack returns before any feature adds to the reply or news is told. transact
// undoes what the order did until then.
Value Game::obey(const Order& order, Commander& commander, const Value& p) {
  if (!isPossible(p)) return refuse("Something went wrong. Please restart the game.", "出错了，请重启游戏。");
  commander.arrive();
  Value reply = order(commander, p);
  if (isRefusal(reply)) return reply;
  // Orders may pay without checking first. What is missing shows only here, after the order, as
  // the type of the lacking goods, and 0 means that all is paid.
  if (const int type = commander.lacks())
    return type == AwardType::DIAMOND ? refuse(ErrorCode::TOO_FEW_DIAMONDS)
           : type == AwardType::SILVER
               ? refuse("Not enough silver. Supply and battles bring it.", "银币不足，可通过补给和战斗获得。")
               : refuse("You don't have enough to pay for that.", "资源不足。");
  reply = record("reply", commander, std::move(reply));
  reckon(commander);
  commander.tellNews(reply);
  commander["told level"] = commander.level();  // not at logins: if the answer is lost, the next one tells it again
  return reply;
}

// Methods of the account platform, torvo/..., have a form of reply of their own.
Served Game::written(const std::string& method, Value reply) const {
  if (!method.starts_with("torvo/")) {
    reply["server_time"] = worldTime();
    return {reply.json()};
  }
  // Here a refusal's error_code moves to `code` and its words to `data`; success is code 200 with
  // the whole reply as `data`.
  if (isRefusal(reply)) return {Value::record({{"code", reply["error_code"]}, {"data", reply["error_msg"]}}).json()};
  return {Value::record({{"code", 200}, {"data", reply}}).json()};
}

// --- As a whole or not at all

// Catching up is saved apart from the call that caused it: the day has ended, even if the call is refused.
void Game::catchUp() {
  // Within a change nothing is caught up, so a day can't end in the middle of a call.
  if (!isChanging_) change([this] { return calendar.catchUp(), true; });
}

// The calendar's work that throws is left out: it would fail again at each call from now on, and none would ever be
// answered.
void Game::perform(const Calendar::Work& work) {
  try {
    // Usually runs inside the change that catchUp has opened. Work that throws is then undone
    // alone, and what the calendar did before it remains.
    change([&] { return work(), true; });
  } catch (const std::exception& fault) {
    logError("{}", fault.what());
  }
}

Value Game::transact(const std::function<Value()>& makeReply) {
  // The clock is read first, then held, and only then are due days ended, so that the method and
  // its reply see one and the same time.
  calendar.followClock();
  const TimeStandsAt standing(worldTime());  // until the reply, or a day could end after catchUp
  catchUp();
  Value reply;
  const bool isDone = change([&] {
    reply = makeReply();
    return !isRefusal(reply);
  });
  // If change fails although the reply is no refusal, the world could not be written. The reply
  // then promises something that has been undone, so a refusal takes its place.
  return isDone || isRefusal(reply)
             ? reply
             : refuse("The disk is full. Please free some space.", "磁盘空间已满，请清理后再试。");
}

// A change within another one can fail by itself, but is saved only with the outer one.
bool Game::change(const std::function<bool()>& work) {
  // The copy is what a failure returns to. Each nested change makes its own, so an inner failure
  // goes back only to where the inner work began.
  const World before = world;
  const size_t pushesBefore = pushes.waiting_.size();
  const bool isInner = std::exchange(isChanging_, true);
  // Runs on success and on failure alike. Pushes added since the start are cut off on failure:
  // with 2 waiting before and 5 now, 2 remain. An inner change stops before the flush, because the
  // outer one may still fail and nothing may leave until then.
  const auto end = [&](bool isDone) {
    isChanging_ = isInner;
    if (!isDone) {
      world.returnTo(before);
      pushes.waiting_.resize(pushesBefore);
    }
    if (isInner) return isDone;
    worldFile_.setDate(worldTime());  // a server started with --scripted, for drives, goes on at this date
    pushes.flush();
    return isDone;
  };
  try {
    // The order of the conditions matters: failed work is never written, inner work leaves the
    // writing to the outer change, and an unchanged world costs no write. The file is written
    // before end sends the pushes.
    return end(work() && (isInner || world == before || worldFile_.write(world)));
  } catch (...) {
    // Puts the world, the pushes and isChanging_ back before the exception travels on. If the flag
    // stayed set, later changes would count as inner ones and never be saved.
    end(false);
    throw;
  }
}

// --- Words

std::string Game::say(const std::string& english, const std::string& chinese) const {
  // With both languages, the result holds both texts until readIn picks one for the client.
  return speaksBoth_ ? inBoth(english, chinese) : language_ == "cn" ? chinese : english;
}

Value Game::refuse(int code) const {
  const Value& row = table("langpack")[code];
  return refusal(code, say(row["langmsg"].text(), row["langmsg_cn"].text()));
}

Value Game::refuse(const std::string& english, const std::string& chinese) const {
  return refuse(kOther, english, chinese);
}

Value Game::refuse(int code, const std::string& english, const std::string& chinese) const {
  return refusal(code, say(english, chinese));
}

// --- How features meet

Value Game::record(const std::string& name, Commander& commander, Value record) const {
  // Parts run in the order of their registration, each seeing what the earlier ones added. A name
  // without parts returns the record as it came.
  const auto parts = parts_.find(name);
  if (parts != parts_.end())
    for (const Part& add : parts->second) add(commander, record);
  return record;
}

void Game::reckon(Commander& commander) const {
  const Value baseinfo = record("baseinfo", commander, commander["baseinfo"]);
  commander["baseinfo"] = baseinfo;
}

void Game::onDeed(std::string_view name, Listener listener) {
  onEveryDeed([name = std::string(name), listener = std::move(listener)](Commander& commander, const Deed& deed) {
    if (deed.name == name) listener(commander, deed);
  });
}

void Game::onGoods(int type, Goods goods) {
  registerOnce(goods_, type, std::move(goods), "the award type " + std::to_string(type));
}

std::optional<Commander> Game::lookUp(int64_t id) const {
  std::optional<Commander> found;
  if (world.commanders.contains(id))
    found = world.commanders.at(id);
  else if (computerHeld)
    found = computerHeld(id);
  // `found` is a copy, so bringing it up to date leaves the commander in the world as he was.
  if (found) reckon(*found);
  return found;
}

// --- Levers

void Game::onLever(const std::string& form, const std::string& help, Lever lever) {
  const std::string name = form.substr(0, form.find(' '));
  registerOnce(levers_, name, {form, help, std::move(lever)}, "the lever " + name);
}

void Game::onLever(const std::string& form, const std::string& help, CommanderLever lever) {
  // The star refers to the note at the end of leverHelp. A lever that spends more than the
  // commander has fails here, and pull's change then undoes it.
  onLever(form, "* " + help, [this, lever = std::move(lever)](const Words& words) -> Pulled {
    Commander* commander = world.latest();
    if (!commander) return {false, "nobody has logged in"};
    const Pulled pulled = lever(*commander, words);
    reckon(*commander);
    return commander->lacks() ? Pulled(false, "he has too little") : pulled;
  });
}

std::string Game::leverHelp() const {
  size_t width = 0;
  for (const auto& [name, lever] : levers_) width = std::max(width, lever.form.size() + 2);
  std::string help;
  for (const auto& [name, lever] : levers_)
    help += lever.form + std::string(width - lever.form.size(), ' ') + lever.help + '\n';
  return help +
         "\n* For the commander who logged in last. His client hears of it with its next request, be it a poll.\n";
}

Game::Pulled Game::pull(const std::string& line) {
  const std::string name = line.substr(0, line.find(' '));
  if (!levers_.contains(name)) return {false, "there is no such lever; there are\n" + leverHelp()};
  const KnownLever& lever = levers_.at(name);
  // The form without its name says which words to expect. For "answer METHOD STATUS [BODY]", the
  // line "answer user.main 200 a b" gives "user.main", "200" and "a b", as the last word takes the
  // rest with its spaces.
  Words form = split(lever.form, " ");
  form.erase(form.begin());
  std::string rest = line.substr(std::min(name.size() + 1, line.size()));
  Words words;
  for (const std::string& word : form) {
    const bool isLast = words.size() + 1 == form.size();
    const size_t end = isLast ? rest.npos : rest.find(' ');
    words.push_back(rest.substr(0, end));
    rest = end == rest.npos ? "" : rest.substr(end + 1);
    // Words that are left out arrive as empty strings, so a lever can read as many words as its
    // form names. Only those in brackets may be empty.
    const bool isMissing = words.back().empty() && word[0] != '[';
    if (isMissing || std::abs(Value(words.back()).number()) > kHighestNumber) return {false, "write " + lever.form};
  }
  Pulled pulled = false;
  const bool isDone = change([&] { return (pulled = lever.pull(words)).isDone; });
  catchUp();  // after the lever, which may have set the clock
  return {isDone, isDone || !pulled.words.empty() ? pulled.words : "it did not work"};
}

void Game::installObstacles() {
  onLever("refuse METHOD CODE WORDS", "the next call is refused so; the account platform's are called torvo/login ...",
          [this](const Words& words) {
            const Value reply = refusal(int(Value(words[1]).whole()), words[2]);
            // Written only when the call comes, so that server_time is that of the answer.
            obstacles_[words[0]].instead = [=, this] { return written(words[0], reply); };
            return true;
          });
  onLever("answer METHOD STATUS [BODY]", "the next call gets this answer, whatever it is: `user.main 200 <html>`",
          [this](const Words& words) {
            const int64_t status = Value(words[1]).whole();
            if (status < 200 || status > 599) return false;
            obstacles_[words[0]].instead = [=] { return Served{words[2], int(status)}; };
            return true;
          });
  onLever("delay METHOD SECONDS", "the next call is answered late", [this](const Words& words) {
    // Waits at most an hour, however much is asked for.
    obstacles_[words[0]].delay = std::min(Value(words[1]).number(), 3600.0);
    return true;
  });
  onLever("drop METHOD", "the next call is done, but the connection ends without an answer",
          [this](const Words& words) { return obstacles_[words[0]].isDropped = true; });
  onLever(
      "lossy PERCENT SEED",
      "from here on so many calls of 100 are done and their answers lost, which the server doesn't notice; `lossy 0 1` "
      "ends it",
      [this](const Words& words) {
        lostPercent_ = Value(words[0]).whole();
        // The same seed loses the same answers again, provided that the calls come in the same
        // order.
        line_.seed(Value(words[1]).whole());
        return lostPercent_ <= 100;
      });
  onLever("lose KIND", "likewise, but only the next answer to an `act`, which changes the world, or to a `question`",
          [this](const Words& words) {
            nextLost_ = words[0];
            return nextLost_ == "act" || nextLost_ == "question";
          });
  onLever("asked METHOD [TEXT]", "fails unless the method was called, the last time with TEXT in its request",
          [this](const Words& words) {
            // The latest request comes first, so this finds the method's last call, if it is among
            // the latest 100.
            const auto last = std::ranges::find(lastRequests_, words[0], &NamedRequest::first);
            return last != lastRequests_.end() && last->second.find(words[1]) != std::string::npos;
          });
}
