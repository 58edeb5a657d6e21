// Which kinds of messages wait for the player: telegrams from headquarters, and reports of battles that others fought
// against him while he was away. The messages themselves are fetched when he opens a kind, see MessageDialog.h.
#pragma once
#include <map>
#include <utility>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "core/Pending.h"

namespace reminder {

class RemindModel : public BaseModel {
 public:
  enum Type { Headquarters = 1, Arena, RareMine, Escort, ServiceWar };
  static const char* flagOf(int type);  // the server's name for this kind of messages

  const std::vector<int>& waiting() const { return waiting_; }  // the kinds that wait, in the order of the enum Type
  // These functions change which kinds of messages wait. If that makes a difference, EventUtil::MESSAGE_UPDATE is
  // dispatched for each kind, with the kind (`mType`) and whether it waits (`flag`); if so, also with a list of all
  // that wait (`messages`).
  void checkMessage(const Value& flags);
  void forget(int type);

  // Messages that have been fetched and not yet been read. While there are any, their kind still waits.
  void keep(int type, std::vector<Value> messages);
  std::vector<Value> takeKept(int type) { return std::exchange(kept_[type], {}); }

  Pending asking;  // while messages of any kind are being fetched

 private:
  void setWaiting(std::vector<int> types);
  std::vector<int> waiting_;
  std::map<int, std::vector<Value>> kept_;
};

}  // namespace reminder
