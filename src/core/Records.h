// The player's records of one kind, by the id that each has of its own: his tanks, his gear.
//
//   model<EquipModel>().totalEquipList.update(award["equip"]);
//
// A record stays the same object for as long as the player has it, so a screen may keep those that it shows.
#pragma once
#include <map>
#include <memory>

#include "base/Value.h"

// Calls `take` for each record that a reply tells: some replies have them in a list, others by their ids.
void forEach(const Value& told, auto take) {
  for (const Value& record : told.items()) take(record);
  for (const auto& [id, record] : told.fields()) take(record);
}

template <class T>
class Records {
 public:
  // Changes the player's record that has the same `unique_id`, or adds a new one.
  T& update(const Value& record) {
    auto& held = all_[record["unique_id"].whole()];
    if (!held) held = std::make_shared<T>();
    held->bindAll(record);
    return *held;
  }
  void updateAll(const Value& records) {
    for (const Value& record : records.items()) update(record);
  }

  void replaceAll(const Value& records) {  // whatever `records` doesn't name is removed
    auto gone = all_;
    for (const Value& record : records.items()) gone.erase(record["unique_id"].whole());
    for (const auto& [uniqueId, record] : gone) remove(uniqueId);
    updateAll(records);
  }

  void remove(int64_t uniqueId) { all_.erase(uniqueId); }

  std::shared_ptr<T> find(int64_t uniqueId) const {  // nothing if the player has no such record
    const auto found = all_.find(uniqueId);
    return found == all_.end() ? nullptr : found->second;
  }
  const std::map<int64_t, std::shared_ptr<T>>& all() const { return all_; }

 private:
  std::map<int64_t, std::shared_ptr<T>> all_;
};
