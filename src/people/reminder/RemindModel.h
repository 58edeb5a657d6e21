// Of which kinds messages wait for the player: telegrams from headquarters, and reports of battles that were fought
// while he was away. The messages themselves come when he asks for a kind, see MessageDialog.h.
#pragma once
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace reminder {

class RemindModel : public BaseModel {
 public:
  enum Type { Headquarters = 1, Arena, RareMine, Escort, ServiceWar };
  static const char* flagOf(int type);  // as the server calls it

  const std::vector<int>& waiting() const { return waiting_; }  // in the order of their numbers
  // Both tell of a change by EventUtil::MESSAGE_UPDATE.
  void checkMessage(const Value& flags);
  void forget(int type);

 private:
  void setWaiting(std::vector<int> types);
  std::vector<int> waiting_;
};

}  // namespace reminder
