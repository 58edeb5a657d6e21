// The game that is served. A feature is a file of its own: its install function, named in features.cpp, adds what the
// feature answers.
//
//   void installBoots(Game& game) {
//     game.onMethod("boots.buy", [&game](Commander& commander, const Value& p) {
//       if (commander["boots"].flag()) return game.refuse("You have boots already.", "您已有军靴。");
//       commander.pay(AwardType::SILVER, 500);
//       commander["boots"] = true;
//       return Value::record({{"boots", 1}});
//     });
//   }
//
// A call happens as a whole or not at all: after a refusal the world is as it was, and what a reply tells stands in the
// world's file before the reply leaves.
//
// Tests and drives have levers: lines posted to /lever, such as "refuse boots.buy 1 Come back later".
// docs/local-server.md lists them.
#pragma once
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "standin/Server.h"
#include "standin/World.h"

class Game {
 public:
  // Without a file the world is forgotten at the end.
  Game(const std::string& language, World world, std::filesystem::path worldFile);

  Server server;
  World world;

  // Answers a method for the commander who is logged in; anybody else is refused before. `p` are its parameters.
  using Order = std::function<Value(Commander& commander, const Value& p)>;
  void onMethod(const std::string& name, Order order);
  // For anybody. The request holds `p` and whatever else was sent.
  using Method = std::function<Value(const Value& request)>;
  void onMethod(const std::string& name, Method method) { methods_[name] = std::move(method); }

  // A reply that the player gets to read: with the words of the table langpack, or with words for this one case.
  Value refuse(int code) const;
  Value refuse(const std::string& english, const std::string& chinese) const;
  std::string say(const std::string& english, const std::string& chinese) const;

  // Records to which several features add their part: "main", the whole state that a login tells; "red_point", the red
  // dots; "activity_list", the events by the number of their list; and such as "info of quiz", how that event stands.
  using Part = std::function<void(Commander& commander, Value& record)>;
  void onRecord(const std::string& name, Part part) { parts_[name].push_back(std::move(part)); }
  Value record(const std::string& name, Commander& commander) const;

  // Gives the usual answer, unless a lever has put something in its way. Methods are answered so by themselves; other
  // things that are served, such as files, have a name of their own for it.
  WebAnswer answer(const std::string& name, const std::string& request, const std::function<WebAnswer()>& usual);

  // The form tells its words, the last of which takes the rest of the line; those in brackets may be missing:
  // "answer METHOD STATUS [BODY]". False when it cannot be done.
  using Words = std::vector<std::string>;
  using Lever = std::function<bool(const Words& words)>;
  void onLever(const std::string& form, Lever lever);
  // For the commander who logged in last.
  using CommanderLever = std::function<bool(Commander& commander, const Words& words)>;
  void onLever(const std::string& form, CommanderLever lever);

 private:
  // What a lever has put in the way of the next answer.
  struct Obstacle {
    std::function<WebAnswer()> instead;
    double delay = 0;
    bool isDropped = false;
  };
  void addLevers();
  WebAnswer answerCall(const std::string& body, std::string method = "");  // which stands in the body otherwise
  Value call(const std::string& method, const Value& request);
  Commander* loggedIn(const Value& request);
  WebAnswer written(const std::string& method, Value reply) const;
  WebAnswer pullLever(const std::string& line);
  bool change(const std::function<bool()>& deed);  // of the world; undone when it fails
  bool save() const;

  const std::string language_;
  const std::filesystem::path worldFile_;
  std::map<std::string, Method> methods_;
  std::map<std::string, std::vector<Part>> parts_;
  std::map<std::string, std::pair<Words, Lever>> levers_;
  std::map<std::string, Obstacle> obstacles_;  // by method
  using NamedRequest = std::pair<std::string, std::string>;
  std::deque<NamedRequest> lastRequests_;  // the latest one first
};

void installFeatures(Game& game);  // features.cpp lists them
