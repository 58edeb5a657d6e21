/*
 * Keeps track of which kinds of messages wait, and tells listeners when that changes. A kind waits
 * because the server flagged it or because fetched messages are kept here; each change goes
 * through setWaiting().
 */
#include "reminder/RemindModel.h"

#include <algorithm>

#include "core/EventUtil.h"

namespace reminder {

namespace {
// In the order of the enum Type, as flagOf() takes the name at type - 1: RareMine, 3, gives
// "remind_rare". The type must be from 1 to 5.
constexpr const char* kFlags[] = {"remind_zbhd", "remind_arena", "remind_rare", "remind_escort", "remind_interservice"};
}

const char* RemindModel::flagOf(int type) { return kFlags[type - 1]; }

void RemindModel::checkMessage(const Value& flags) {
  std::vector<int> types;
  for (int type = Headquarters; type <= ServiceWar; ++type)
    if (flags[flagOf(type)].whole() == 1 || !kept_[type].empty()) types.push_back(type);
  setWaiting(types);
}

// Leaves the kept messages alone; if there were any, the next checkMessage() would bring the kind
// back.
void RemindModel::forget(int type) {
  auto types = waiting_;
  std::erase(types, type);
  setWaiting(types);
}

void RemindModel::keep(int type, std::vector<Value> messages) {
  // Replaces what was kept before, so open() first takes that out and merges it.
  if (messages.empty()) return;
  kept_[type] = std::move(messages);
  auto types = waiting_;
  if (!std::ranges::count(types, type)) types.push_back(type);
  // setWaiting() compares the lists in order, so an unsorted one would pass for a change.
  std::ranges::sort(types);
  setWaiting(types);
}

void RemindModel::setWaiting(std::vector<int> types) {
  if (types == waiting_) return;
  // Stored before the events go out, so a listener that asks waiting() gets the new state.
  waiting_ = std::move(types);
  Value messages = Value::list();
  for (const int type : waiting_) messages.add(type);
  for (int type = Headquarters; type <= ServiceWar; ++type) {
    const bool waits = std::ranges::count(waiting_, type) > 0;
    EventUtil::dispatch(EventUtil::MESSAGE_UPDATE,
                        Value::record({{"mType", type}, {"flag", waits}, {"messages", waits ? messages : Value()}}));
  }
}

}  // namespace reminder
