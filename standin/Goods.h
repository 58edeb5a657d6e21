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

Value summed(const Value& awards);  // equal things joined into one award

struct Goods {
  // Credits an award. The result is the list of awards that the reply tells.
  std::function<Value(Commander& commander, const Value& award)> credit;
  // Takes a price, for goods that one can pay with. False when the commander has too few.
  std::function<bool(Commander& commander, int64_t id, int64_t count)> take;
};

// Goods that are merely counted: in commander[pile], by the ids of their table.
Goods countedGoods(const std::string& pile);

// Goods of which each piece has a record of its own, in commander[store] under a new `unique_id`. A reply tells each
// piece in an award of its own, with the record in the field `store` names.
Goods pieceGoods(const std::string& store, std::function<Value(int64_t id)> newRecord);
Value piecesOf(const Commander& commander, const std::string& store);  // all in a store, as a list
// The pieces in a store by their unique ids, each with these fields only. This is for the record "holdings", by which
// drives compare what server and client hold.
Value holdingsOf(const Commander& commander, const std::string& store, std::initializer_list<const char*> fields);
