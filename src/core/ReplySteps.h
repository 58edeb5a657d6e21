// Replies of many methods carry, beside their own fields, some that concern everybody: the server's clock, the player's
// resources, a level-up, a fight. The features that own them take their part here, in one fixed order, before the
// caller's own callback. A step gets the whole reply and its method and looks for its fields itself. Fields that are
// `false` are left out, for that is how some servers say that there is nothing to tell.
#pragma once
#include <functional>
#include <string>

#include "base/Value.h"

// The steps in the order in which they run. Beside each stand the fields of the reply that it reads.
enum class ReplyStep {
  ServerTime,    // server_time
  LevelUp,       // user_exp with upgrade_level; before PlayerRecord, since it needs the old level
  EventLists,    // user_exp.activity_list: what opened with the new level; award: a claim may end an event's red dot
  Fight,         // fight_result or combat, with user_exp and award
  Purchases,     // recharge; before PlayerRecord, which tells the screens of it
  PlayerRecord,  // baseinfo, recharge, resource
  Legion,        // membership
  Task,          // task
  Handbook,      // handbook, achieve
  Reminders,     // redpoint
  Soul,          // soul
};

using TakeReply = std::function<void(const Value& reply, const std::string& method)>;

void onReply(ReplyStep step, TakeReply take);  // called by a feature's `install`; each step belongs to one feature
bool passReply(const Value& reply, const std::string& method);  // false if a step has failed
