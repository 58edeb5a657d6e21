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

#include "base/Value.h"
#include "rules/AwardType.h"

class Commander : public Value {
 public:
  explicit Commander(Value record = Value::record()) : Value(std::move(record)) {}

  int64_t id() const { return (*this)["baseinfo"]["kid"].whole(); }
  int64_t level() const { return (*this)["baseinfo"]["level"].whole(); }
  int64_t energy() const;  // with what has come back by now

  // A currency, by its award type. Nobody needs to look first: whoever pays more than he has is refused in the end, and
  // nothing that his request did has happened.
  void pay(int currency, int64_t count);
  int lacks() const;  // the award type of a currency that he has overspent; 0 for none

  // Credits a list of awards. The result is the same list for the reply: with the records of the new goods.
  Value receive(const Value& awards);

  void learn(int64_t experience);  // he may rise several levels by it

  // A lot from 0 to count - 1. In the same world the same commander draws the same lots.
  int64_t draw(int64_t count);

  // --- While he is logged in

  std::string cid, sign;  // what his requests carry
  Value news;             // fields that join the next reply, whatever it answers
  Value gifts;            // awards that join the next reply that pays any
  void logIn();
  void tellNews(Value& reply);
  void tellAllAgain() { told_ = {}; }  // with the next reply, for the last one was lost

 private:
  void change(int currency, int64_t by);

  Value told_;  // what the client knows of his baseinfo, recharge and resource
};

// "diamonds", "silver", "blue_iron": the award type of a currency by its name; 0 for none.
int currencyNamed(const std::string& name);
