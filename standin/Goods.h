// Awards, and goods: whatever can be awarded and is no currency. Each kind belongs to a feature:
//
//   game.onGoods(AwardType::STORAGE, countedGoods("items"));
#pragma once
#include <functional>
#include <string>

#include "standin/Commander.h"

inline Value awardOf(int64_t type, int64_t id, int64_t count) {
  return Value::record({{"type", type}, {"id", id}, {"num", count}});
}

Value summed(const Value& awards);  // one for each thing

struct Goods {
  // The result is the list of awards that a reply tells for it.
  std::function<Value(Commander& commander, const Value& award)> credit;
  // For those that one can pay in. False when he has too few.
  std::function<bool(Commander& commander, int64_t id, int64_t count)> take;
};

// Goods that are merely counted: in commander[pile], by the ids of their table.
Goods countedGoods(const std::string& pile);

// Goods of which each piece has a record: in commander[store], by its `unique_id`, which is filled in. Each is told in
// an award of its own, under the store's name.
Goods pieceGoods(const std::string& store, std::function<Value(int64_t id)> newRecord);
Value piecesOf(const Commander& commander, const std::string& store);  // as a list
// By their ids and with these fields only, for the record "holdings".
Value holdingsOf(const Commander& commander, const std::string& store, std::initializer_list<const char*> fields);
