// Where a commander's mail lies: in commander["mail"][box], by its id, the oldest first. It is kept in the form of
// replies.
#pragma once
#include <string>
#include <vector>

#include "standin/Commander.h"

namespace mail {

inline constexpr char kInbox[] = "inbox", kSent[] = "sent", kService[] = "service";
enum Kind { kFromSystem = 1, kTelegram, kFromPlayer };
enum Status { kUnread, kRead, kReceived };

struct Party {
  int64_t id = 0;  // 0 for a writer whom one can't answer
  std::string name;
};
inline Party partyOf(const Commander& commander) { return {commander.id(), commander.nickname()}; }

struct Letter {
  Kind kind = kFromPlayer;
  Party sender, receiver;
  std::string title, content;
  Value attachment;
};

// Puts a letter into the box; the result is its id. A full box loses its oldest mail, but never mail whose attachment
// hasn't been collected.
int64_t put(Commander& owner, const char* box, const Letter& letter);
// Tidies mail that is 30 days old, as its owner logs in. What he has read is removed; letters of one title whose
// attachments still wait are replaced by a single letter with all their awards.
void tidyUp(const Game& game, Commander& owner);
std::vector<Value> mailsIn(const Commander& owner, const char* box);  // the newest first

inline bool hasAttachmentWaiting(const Value& mail) {
  return mail["is_item"].flag() && mail["status"].whole() != kReceived;
}
inline bool isNew(const Value& mail) { return mail["status"].whole() == kUnread || hasAttachmentWaiting(mail); }

}  // namespace mail
