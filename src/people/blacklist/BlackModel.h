// The players whose chat lines this player has blocked. The server keeps the list and answers every change with all of
// it.
#pragma once
#include "core/BaseModel.h"
#include "core/Http.h"

namespace blacklist {

class BlackModel : public BaseModel {
 public:
  const Value& players() const { return players_; }  // each with `kid`, `nickname` and `level`
  bool isBlocked(int64_t kid) const;
  void init(const Value& players) { players_ = players; }

  static void fetch(Answer answer);
  // Blocks or unblocks another player, and shows a message when that is done.
  static void block(int64_t kid, Answer answer = {});
  static void unblock(int64_t kid, Answer answer = {});

 private:
  Value players_ = Value::list();
};

}  // namespace blacklist
