// A commander: one record that holds all that is known of him, in which every feature keeps its own part.
//
//   commander.pay(AwardType::SILVER, 500);
//   reply["award"] = commander.receive(awards);
//   commander["supply"]["left"] = 9;
//
// Changes of his currencies, his level or his name reach the client by themselves, with the next reply. He may be older
// than a feature: what it has not noted of him yet is what a newcomer would have.
#pragma once
#include <string>
#include <string_view>

#include "base/Value.h"

class Game;

// Something that a commander did. The feature in which he does it tells it once, under a name that stands in its
// header together with the details; tasks, events and whoever else cares listen with Game::onDeed.
struct Deed {
  std::string_view name;
  int64_t count;
  Value details;

  static constexpr std::string_view kLoggedIn = "logged in";
  static constexpr std::string_view kMissedDays = "missed days";  // so many, told as he comes back
  static constexpr std::string_view kRose = "rose a level";       // told for each one: `level`
  static constexpr std::string_view kPaid = "paid";               // so many of `type` and `id`
  static constexpr std::string_view kReceived = "received";       // likewise
};

class Commander : public Value {
 public:
  explicit Commander(const Game& game, Value record = Value::record()) : Value(std::move(record)), game_(&game) {}

  int64_t id() const { return (*this)["baseinfo"]["kid"].whole(); }
  std::string nickname() const { return (*this)["baseinfo"]["nickname"].text(); }
  int64_t level() const { return (*this)["baseinfo"]["level"].whole(); }
  int64_t energy() const;               // with what has come back by now
  int64_t balance(int currency) const;  // by its award type

  // Nobody needs to look first: whoever pays more than he has is refused in the end, and nothing that his request did
  // has happened.
  void pay(int currency, int64_t count) { pay(currency, 0, count); }
  void pay(int type, int64_t id, int64_t count);  // also in items and other counted goods
  void pay(const Value& awards);                  // a price in the form of a list of awards
  int lacks() const;                              // the award type of what he has overspent; 0 for none

  // Credits a list of awards. The result is the same list for the reply: with the records of the new goods.
  Value receive(const Value& awards);
  Value receive(int type, int64_t id, int64_t count);

  void learn(int64_t experience);  // he may rise several levels by it
  void did(std::string_view deed, int64_t count = 1, const Value& details = {});

  // Counters that begin anew each day: countToday("arena attacks"). They lie in commander["today"], which the calendar
  // empties at midnight, with whatever else a feature keeps there.
  int64_t today(std::string_view counter) const { return (*this)["today"][counter].whole(); }
  void countToday(std::string_view counter, int64_t by = 1) { (*this)["today"][counter] = today(counter) + by; }

  // A lot from 0 to count - 1. In the same world the same commander draws the same lots.
  int64_t draw(int64_t count);
  // A row of a table or an item of a list, each as likely as that column says.
  Value drawRow(const Value& rows, std::string_view weight = "weight");

  // --- While he is logged in

  std::string cid, sign;  // what his requests carry
  std::string formerCid;  // of the device that the present one has replaced
  std::string language;   // of his client
  Value news;             // fields that join the next reply, whatever it answers
  Value gifts;            // awards that join the next reply that pays any
  Value seen;             // what lists have shown him, where an act means just that
  void logIn();
  void arrive();  // with each call; the first one of a day tells whether he has missed any
  void tellNews(Value& reply);
  void tellAllAgain() { told_ = {}; }  // with the next reply, for an earlier one may have been lost

 private:
  void change(int currency, int64_t by);

  const Game* game_;
  int lacked_ = 0;
  Value told_;  // what the client knows of his baseinfo, recharge and resource
};

// "diamonds", "silver", "blue_iron": the award type of a currency by its name; 0 for none.
int currencyNamed(const std::string& name);

bool goesByLevel(const Value& award);  // it pays so much for each level
