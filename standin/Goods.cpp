/*
 * Joins equal awards into one and builds the two kinds of goods: counted ones, which are a number
 * under an id, and pieces, which are records under unique ids. The lambdas in a `Goods` hold the
 * store's name by value, so they still work after the builder has returned, and what they change
 * lies in the commander they are given. The functions at the end read a store of pieces back for
 * replies.
 */
#include "standin/Goods.h"

#include <algorithm>
#include <vector>

Value summed(const Value& awards) {
  std::vector<Value> sums;
  for (const Value& award : awards.items()) {
    // The counts are made equal before comparing, so two awards match when they agree in
    // everything else. Of the same type and id, 2 and 3 become one award of 5.
    const auto sum = std::ranges::find_if(sums, [&award](Value other) {
      other["num"] = award["num"];
      return other == award;
    });
    if (sum == sums.end())
      sums.push_back(award);
    else
      (*sum)["num"] = (*sum)["num"].whole() + award["num"].whole();
  }
  Value list = Value::list();
  for (Value& sum : sums) list.add(std::move(sum));
  return list;
}

Goods countedGoods(const std::string& pile) {
  const auto change = [pile](Commander& commander, int64_t id, int64_t by) {
    const int64_t count = commander[pile][id].whole() + by;
    // A count below zero isn't written: with 5 in the pile, taking 7 gives -2, leaves the 5 and
    // returns false.
    if (count >= 0) commander[pile][std::to_string(id)] = count;
    return count >= 0;
  };
  return {.credit =
              [change](Commander& commander, const Value& award) {
                return change(commander, award["id"].whole(), award["num"].whole()) ? Value::list({award})
                                                                                    : Value::list();
              },
          .take = [change](Commander& commander, int64_t id, int64_t count) { return change(commander, id, -count); }};
}

Goods pieceGoods(const std::string& store, std::function<Value(int64_t id)> newRecord) {
  return {.credit = [store, newRecord](Commander& commander, const Value& award) {
    Value awards = Value::list();
    for (int64_t number = 0; number < award["num"].whole(); ++number) {
      // The counter belongs to the commander and not to the store, so pieces in two stores don't
      // share a unique id.
      const int64_t uniqueId = commander["pieces"].whole() + 1;
      commander["pieces"] = uniqueId;
      Value record = newRecord(award["id"].whole());
      record["unique_id"] = uniqueId;
      commander[store][std::to_string(uniqueId)] = record;
      Value told = awardOf(award["type"].whole(), award["id"].whole(), 1);
      told[store] = record;
      awards.add(told);
    }
    return awards;
  }};
}

Value piecesOf(const Commander& commander, const std::string& store) {
  Value list = Value::list();
  for (const auto& [uniqueId, record] : commander[store].fields()) list.add(record);
  return list;
}

Value holdingsOf(const Commander& commander, const std::string& store, std::initializer_list<const char*> fields) {
  Value held = Value::record();
  for (const auto& [id, piece] : commander[store].fields())
    for (const char* field : fields) held[id][field] = piece[field];
  return held;
}
