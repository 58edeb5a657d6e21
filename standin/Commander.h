// A commander: one record that holds all that is known of him, in which every feature keeps its own part.
//
//   commander.pay(AwardType::SILVER, 500);
//   reply["award"] = commander.receive(awards);
//   commander["supply"]["left"] = 9;
//
// Changes of a commander's `baseinfo` (name, level), `recharge` (diamonds) and `resource` (nearly all other currencies)
// reach his client by themselves, with the next reply. A commander may be older than a feature: where his record lacks
// the feature's part, the feature treats him as a newcomer.
#pragma once
#include <string>
#include <string_view>

#include "base/Value.h"

class Game;

// A deed: something that a commander did. The feature that lets him do it reports it with Commander::did; the feature's
// header holds the deed's name and its details. Tasks, events and others listen with Game::onDeed.
struct Deed {
  std::string_view name;
  int64_t count;
  Value details;

  static constexpr std::string_view kLoggedIn = "logged in";
  static constexpr std::string_view kMissedDays = "missed days";  // `count` days, told when the commander comes back
  static constexpr std::string_view kRose = "rose a level";  // once for each level; the details hold the new `level`
  static constexpr std::string_view kPaid = "paid";          // `count` of the award `type` and `id`
  static constexpr std::string_view kReceived = "received";  // `count` of the award `type` and `id`
};

class Commander : public Value {
 public:
  explicit Commander(const Game& game, Value record = Value::record()) : Value(std::move(record)), game_(&game) {}

  int64_t id() const { return (*this)["baseinfo"]["kid"].whole(); }
  std::string nickname() const { return (*this)["baseinfo"]["nickname"].text(); }
  int64_t level() const { return (*this)["baseinfo"]["level"].whole(); }
  int64_t energy() const;               // including what has grown back by now
  int64_t balance(int currency) const;  // `currency` is an award type

  // Features needn't check the balance before `pay`: if the commander pays more than he has, the whole call is refused
  // and undone.
  void pay(int currency, int64_t count) { pay(currency, 0, count); }
  void pay(int type, int64_t id, int64_t count);  // also in items and other counted goods
  void pay(const Value& awards);                  // a price in the form of a list of awards
  int lacks() const;                              // the award type of what he has overspent; 0 for none

  // Credits a list of awards. The result is the list for the reply, in which new goods come with their records.
  Value receive(const Value& awards);
  Value receive(int type, int64_t id, int64_t count);

  void learn(int64_t experience);  // the commander may rise several levels by it
  void did(std::string_view deed, int64_t count = 1, const Value& details = {});

  // Counters that begin anew each day: countToday("arena attacks"). They lie in commander["today"], which the calendar
  // empties at midnight, with whatever else a feature keeps there.
  int64_t today(std::string_view counter) const { return (*this)["today"][counter].whole(); }
  void countToday(std::string_view counter, int64_t by = 1) { (*this)["today"][counter] = today(counter) + by; }

  // A random number from 0 to count - 1. It follows from the commander's record, so the same world gives the same
  // numbers.
  int64_t draw(int64_t count);
  // A random row of a table, or item of a list; its column `weight` tells how likely it is.
  Value drawRow(const Value& rows, std::string_view weight = "weight");

  // --- While the commander is logged in

  std::string cid, sign;  // the tokens of this login, which the client's requests carry
  std::string formerCid;  // `cid` of the device that the present one has replaced
  std::string language;   // the client's
  Value news;             // fields that join the next reply, whatever it answers
  Value gifts;            // awards that tests have credited: the next reply that pays any tells them, too
  Value seen;             // what lists have shown the player, for calls that refer to an entry by its place
  void logIn();
  void arrive();  // at each call; if he was away for whole days, reports the deed kMissedDays
  void tellNews(Value& reply);
  int64_t untoldLevels() const;  // gained since his latest call, as by prizes that came at midnight while he was away
  void tellAllAgain() { told_ = {}; }  // with the next reply, for an earlier one may have been lost

 private:
  void change(int currency, int64_t by);

  const Game* game_;
  int lacked_ = 0;
  Value told_;  // the baseinfo, recharge and resource that the client has been told
};

// "diamonds", "silver", "blue_iron": the award type of a currency by its name; 0 for none.
int currencyNamed(const std::string& name);

bool goesByLevel(const Value& award);  // whether its number is multiplied by the commander's level
