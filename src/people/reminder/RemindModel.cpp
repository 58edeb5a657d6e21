#include "reminder/RemindModel.h"

#include "core/EventUtil.h"

namespace reminder {

namespace {
constexpr const char* kFlags[] = {"remind_zbhd", "remind_arena", "remind_rare", "remind_escort", "remind_interservice"};
}

const char* RemindModel::flagOf(int type) { return kFlags[type - 1]; }

void RemindModel::checkMessage(const Value& flags) {
  std::vector<int> types;
  for (int type = Headquarters; type <= ServiceWar; ++type)
    if (flags[flagOf(type)].whole() == 1) types.push_back(type);
  setWaiting(types);
}

void RemindModel::forget(int type) {
  auto types = waiting_;
  std::erase(types, type);
  setWaiting(types);
}

void RemindModel::setWaiting(std::vector<int> types) {
  if (types == waiting_) return;
  waiting_ = std::move(types);
  EventUtil::dispatch(EventUtil::MESSAGE_UPDATE);
}

}  // namespace reminder
