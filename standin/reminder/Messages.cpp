/*
 * Keeps a queue of messages for each kind and hands it over so that a lost answer does no harm.
 * remind appends to the queue and puts the new flags into the commander's news. takeMessages
 * empties the queue, but keeps what it handed over under "told messages", from which a repeated
 * request is answered.
 */
#include "standin/reminder/Messages.h"

#include "standin/Clock.h"

namespace reminder {

// Tells for each of the four kinds whether messages wait. If a kind were left out, the client would take its messages
// as read.
Value waitingMessages(const Commander& commander) {
  Value flags = Value::record();
  for (const char* kind : {"remind_zbhd", "remind_arena", "remind_rare", "remind_escort"})
    flags[kind] = commander["messages"][kind].exists() ? 1 : 0;
  return flags;
}

void remind(Commander& commander, const std::string& kind, const std::string& words, const Value& combat) {
  const Value waiting = commander["messages"][kind];
  Value kept;
  // With 30 waiting, i starts at 30 - 29 = 1: the oldest drops out, and the new message makes 30
  // again. std::ssize is signed, so a short queue gives a negative start, which std::max raises to
  // 0.
  for (int64_t i = std::max<int64_t>(std::ssize(waiting) - (kMostWaiting - 1), 0); i < std::ssize(waiting); ++i)
    kept.add(waiting[i]);
  kept.add(Value::record({{"content", words}, {"uptime", worldTime()}, {"combat_id", combat}}));
  commander["messages"][kind] = kept;
  commander.news["redpoint"] = waitingMessages(commander);
}

Value takeMessages(Commander& commander, const std::string& kind) {
  const Value told = commander["told messages"][kind], waiting = commander["messages"][kind];
  // A repeat within the time begins with the list told last and adds what has come since. Each
  // call renews the time, so it runs from the latest request.
  Value list = worldTime() - told["at"].whole() < kToldAgain ? told["list"] : Value::list();
  for (const Value& message : waiting.items()) list.add(message);
  commander["messages"].remove(kind);
  commander["told messages"][kind] = Value::record({{"at", worldTime()}, {"list", list}});
  return list;
}

}  // namespace reminder
