// The game that is served. A feature is a folder: its install function, named in features.cpp, adds what the feature
// answers.
//
//   namespace boots {
//   void install(Game& game) {
//     game.onMethod("boots.buy", [&game](Commander& commander, const Value& p) {
//       if (commander["boots"].flag()) return game.refuse("You have boots already.", "您已有军靴。");
//       commander.pay(AwardType::SILVER, 500);
//       commander["boots"] = true;
//       commander.did(kBoughtBoots);
//       return Value::record({{"boots", 1}});
//     });
//   }
//   }
//
// A call takes effect as a whole or not at all: a refusal undoes all its changes to the world, and the world is saved
// before the reply and the call's pushes leave.
#pragma once
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <string>
#include <vector>

#include "standin/Calendar.h"
#include "standin/Goods.h"
#include "standin/Pushes.h"
#include "standin/Refusal.h"
#include "standin/Server.h"
#include "standin/World.h"
#include "standin/WorldFile.h"

class Game {
 public:
  // Continues the world in the file, if there is one; without a file name, nothing is saved. Throws when the file holds
  // no world, or when two features claim one name. A process can have only one Game at a time.
  // `language` is for clients that name none, and for the texts that the world keeps. If it is empty, the world keeps
  // them in both languages, and each client reads its own.
  explicit Game(const std::string& language = "en", const std::string& worldFile = "");
  Game(const Game&) = delete;

  Server server;
  World world;
  Calendar calendar{world, [this](const Calendar::Work& work) { perform(work); }};
  Pushes pushes{*this};

  // --- Methods

  // Registers a method for commanders who are logged in; all other callers are refused. `p` holds the call's
  // parameters.
  using Order = std::function<Value(Commander& commander, const Value& p)>;
  void onMethod(const std::string& name, Order order);
  // Registers a method for commanders who are logged in, whose order also needs the game.
  void onMethod(const std::string& name, std::function<Value(Game& game, Commander& commander, const Value& p)> order);
  // Registers a method that anybody may call, logged in or not. The request holds `p` and whatever else was sent.
  using Method = std::function<Value(const Value& request)>;
  void onMethod(const std::string& name, Method method);
  // Registers what callers who aren't logged in get from a method that is otherwise for commanders. If `method` returns
  // an empty reply, they are refused as usual.
  void onStranger(const std::string& name, Method method);

  std::vector<std::string> methods() const;

  // The reply to a method, as if the commander's client had called it.
  Value call(Commander& commander, const std::string& method, const Value& p = Value::record());

  // Refusals, whose words the player reads: from the table langpack, from Refusal.h, or the feature's own.
  Value refuse(int code) const;
  Value refuse(Refusal::Words words) const { return refuse(words.english, words.chinese); }
  Value refuse(const std::string& english, const std::string& chinese) const;
  Value refuse(int code, const std::string& english, const std::string& chinese) const;
  std::string say(const std::string& english, const std::string& chinese) const;
  const std::string& language() const { return language_; }    // of the client that has called last
  bool isFromDevelopers() const { return isFromDevelopers_; }  // whether that client is a developers' edition

  // Gives the `usual` answer, unless a lever replaces, delays or drops it. Methods are answered this way by themselves;
  // whoever serves something else, such as files, calls this with a name for it.
  Served answer(const std::string& name, const std::string& request, const std::function<Served()>& usual);

  // --- How features meet

  // Records to which several features add their part: "main", the whole state that a login tells; "reply", every reply
  // to a commander; "red_point", the red dots; "unclaimed", what a commander has earned and not taken when a day ends;
  // "holdings", what he has, for drives to compare with what his client shows. Features have more of their own, such as
  // those that events/Event.cpp lists.
  using Part = std::function<void(Commander& commander, Value& record)>;
  void onRecord(const std::string& name, Part part) { parts_[name].push_back(std::move(part)); }
  Value record(const std::string& name, Commander& commander, Value record = Value::record()) const;

  // Brings the commander's "baseinfo" up to date with all that he has; his fight power, for one, follows from his
  // tanks. The game does so itself after each call and lever, and for each commander who is enlisted or looked up.
  void reckon(Commander& commander) const;

  // The listener is called at each deed of that name, within the call in which the commander did it.
  using Listener = std::function<void(Commander& commander, const Deed& deed)>;
  void onDeed(std::string_view name, Listener listener);
  void onEveryDeed(Listener listener) { listeners_.push_back(std::move(listener)); }

  // How the awards of this type are credited and paid with.
  void onGoods(int type, Goods goods);

  // --- Commanders

  // How new commanders begin from now on.
  struct {
    int64_t level = 1;
    bool isGuided = true;
    bool hasInvested = true;  // in technology, crews and the tank manual's stars, as most have at that level
  } newcomers;
  // Registers what a new commander begins with. It includes what his level has opened: he starts at that level without
  // having risen to it, so no deed kRose tells of it.
  using Welcome = std::function<void(Commander& commander)>;
  void onNewcomer(Welcome welcome) { welcomes_.push_back(std::move(welcome)); }
  Commander& enlist(const std::string& nickname = "", int64_t server = 1);  // makes a new player's commander

  // Any commander, to be looked at: a player's, or one of the computer's, which are derived and never stored.
  std::optional<Commander> lookUp(int64_t id) const;
  std::function<std::optional<Commander>(int64_t id)> computerHeld;

  // --- Levers: lines with which tests and drives change what happens next

  struct Pulled {
    Pulled(bool isDone, std::string words = "") : isDone(isDone), words(std::move(words)) {}
    explicit operator bool() const { return isDone; }
    bool isDone;
    std::string words;  // what came of it, or why it cannot be done
  };
  // `form` names the lever and its words, the last of which takes the rest of the line; those in brackets may be
  // missing: "answer METHOD STATUS [BODY]". The help is one line.
  using Words = std::vector<std::string>;
  using Lever = std::function<Pulled(const Words& words)>;
  void onLever(const std::string& form, const std::string& help, Lever lever);
  // A lever that acts on the commander who logged in last.
  using CommanderLever = std::function<Pulled(Commander& commander, const Words& words)>;
  void onLever(const std::string& form, const std::string& help, CommanderLever lever);

  Pulled pull(const std::string& line);
  std::string leverHelp() const;

 private:
  friend Commander;
  friend Pushes;

  struct Answerer {  // a method has one of the two, or both
    Method forAnybody;
    Order forCommander;
  };
  struct KnownLever {
    std::string form, help;
    Lever pull;
  };
  // What a lever does to the next answer of a method.
  struct Obstacle {
    std::function<Served()> instead;
    double delay = 0;
    bool isDropped = false;
  };

  void installFeatures();  // features.cpp
  void installLevers();    // Levers.cpp
  void installObstacles();
  // Answers in the client's language. The method's name is read from the body, unless the address has told it.
  Served answerCall(const std::string& language, const std::string& body, std::string method = "");
  Value dispatch(const std::string& method, const Value& request, Commander* commander);
  Value refuseStranger(const std::string& cid) const;
  Value obey(const Order& order, Commander& commander, const Value& p);
  Served written(const std::string& method, Value reply) const;
  void catchUp();
  void perform(const Calendar::Work& work);                 // undone when it fails
  Value transact(const std::function<Value()>& makeReply);  // undone when it is a refusal
  bool change(const std::function<bool()>& work);           // of the world; undone when it fails

  const bool speaksBoth_;
  std::string language_;
  bool isFromDevelopers_ = false;
  WorldFile worldFile_;
  bool isChanging_ = false;
  std::map<std::string, Answerer> methods_;
  std::map<std::string, std::vector<Part>> parts_;
  std::vector<Listener> listeners_;
  std::map<int, Goods> goods_;
  std::vector<Welcome> welcomes_;
  std::map<std::string, KnownLever> levers_;
  std::map<std::string, Obstacle> obstacles_;  // by method
  std::minstd_rand line_;                      // decides which answers the lever `lossy` loses
  uint64_t lostPercent_ = 0;
  std::string nextLost_;  // the kind of call, "act" or "question", whose next answer gets lost
  using NamedRequest = std::pair<std::string, std::string>;
  std::deque<NamedRequest> lastRequests_;  // the latest one first
};

inline bool isRefusal(const Value& reply) { return reply["error_code"].exists(); }
