/*
 * Carries out what a commander asks of his mail. Two dispatchers, one for ordinary mail and one
 * for customer service, choose a box and the mails concerned and leave the work to the same
 * helpers. Opening the first page of a box records the newest id so far, and the actions on all
 * mails spare whatever came later. An action without a branch is answered with a false result.
 */
#include "standin/mail/Mailbox.h"

#include <algorithm>

#include "rules/Mail.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/mail/Boxes.h"
#include "standin/mail/Correspondents.h"
#include "standin/mail/Mail.h"

namespace mail {
namespace {
constexpr int64_t kPage = 10;

Value outcome(bool isDone) { return Value::record({{"result", isDone}}); }
Value sentAs(Commander& writer, const char* box, const Letter& letter) {
  const int64_t id = put(writer, box, letter);
  // The writer knows his own letter. Counting it as seen lets "delete all" reach it even if he
  // hasn't opened the box since.
  writer.seen[box] = id;
  return Value::record({{"result", true}, {"id", id}});
}
// The length is counted in bytes, so in UTF-8 most Chinese characters take up three.
bool fits(const std::string& content) { return !content.empty() && content.size() <= kLongestMail; }

// --- Reading and tidying

Value pageOf(Commander& commander, const char* box, int64_t asked) {
  const std::vector<Value> mails = mailsIn(commander, box);
  // The newest mails are on the first page, so only opening that one counts as seeing the box. The
  // counter is shared by all boxes and is thus no lower than any id in this one.
  if (asked <= 1) commander.seen[box] = commander["mail"]["last_id"].whole();
  // With 25 mails, page 3 holds the indexes 20 to 24 and `nextpage` is 0. The upper bound gives an
  // empty page when too high a number is asked for, and keeps the products below small. An empty
  // box still has a valid page 1.
  const int64_t count = std::ssize(mails), page = std::clamp<int64_t>(asked, 1, count + 1);
  Value list = Value::list();
  for (int64_t i = (page - 1) * kPage; i < std::min(page * kPage, count); ++i) list.add(mails[i]);
  return Value::record({{"list", list}, {"nextpage", page * kPage < count ? page + 1 : 0}});
}

// The mails in a box, without those that have come since the commander last saw it.
std::vector<Value> seenMails(const Commander& commander, const char* box) {
  std::vector<Value> mails = mailsIn(commander, box);
  // If the box has never been opened, nothing is filtered out and all its mails count as seen.
  if (const Value& newest = commander.seen[box]; newest.exists())
    std::erase_if(mails, [&](const Value& mail) { return mail["_id"].whole() > newest.whole(); });
  return mails;
}

// The mail with this id as a list of one; an empty list if the box has no such mail.
std::vector<Value> onlyMail(const Commander& commander, const char* box, const Value& id) {
  std::vector<Value> mails = mailsIn(commander, box);
  std::erase_if(mails, [&](const Value& mail) { return mail["_id"].whole() != id.whole(); });
  return mails;
}

Value markRead(Commander& commander, const char* box, const Value& id) {
  const std::vector<Value> found = onlyMail(commander, box, id);
  if (found.empty()) return outcome(false);
  // The status never goes down. Reading a mail that is already kReceived must not make it kRead,
  // or its attachment would count as waiting and could be collected again.
  const int64_t status = std::max<int64_t>(found[0]["status"].whole(), kRead);
  commander["mail"][box][found[0]["_id"].text()]["status"] = status;
  return Value::record({{"status", status}});
}

Value collect(Commander& commander, const std::vector<Value>& mails) {
  Value awards = Value::list();
  for (const Value& mail : mails) {
    if (hasAttachmentWaiting(mail))
      for (const Value& award : mail["item"].items()) awards.add(award);
    // This stands outside the condition, so mail without an attachment is marked as well and no
    // longer counts as new.
    commander["mail"][kInbox][mail["_id"].text()]["status"] = int(kReceived);
  }
  if (awards.size() > 0) commander.did(kCollected);
  return Value::record({{"result", true}, {"award", commander.receive(summed(awards))}});
}

// Deletes mails. If there is none to delete, that is no failure: the player's list may still show a mail that has
// made room for a newer one since.
Value throwAway(const Game& game, Commander& commander, const char* box, const std::vector<Value>& mails) {
  // The check covers the whole list before anything is removed: a single waiting attachment
  // refuses the entire deletion.
  if (std::ranges::any_of(mails, hasAttachmentWaiting))
    return game.refuse("Claim the attachments before deleting this mail.", "附件尚未领取，请先领取再删除。");
  for (const Value& mail : mails) commander["mail"][box].remove(mail["_id"].text());
  return outcome(true);
}

// --- Writing

Value writeToService(Game& game, Commander& writer, const std::string& content) {
  if (!fits(content)) return outcome(false);
  const Value reply = sentAs(writer, kService, {.sender = partyOf(writer), .content = content});
  // The id travels with the appointment and tells answerAsService which letter to add the answer
  // to.
  answerLater(game, kServiceAnswers, writer, reply["id"]);
  return reply;
}
}  // namespace

Value actOnMail(Game& game, Commander& commander, const Value& p) {
  const std::string act = p["sub_act"].text();
  const char* box = p["cate_id"].whole() == 2 ? kSent : kInbox;
  const Value& id = p["mail_id"];
  if (act == "getlist") return pageOf(commander, box, p["page"].whole());
  if (act == "setStatus") return markRead(commander, kInbox, id);
  if (act == "addFriendMail") return write(game, commander, p["receiver_name"].text(), p["content"].text());
  if (act == "receiveAllMail") return collect(commander, seenMails(commander, kInbox));
  if (act == "receiveOneMail") {
    const std::vector<Value> found = onlyMail(commander, kInbox, id);
    // Without this check, a mail whose attachment has been collected before would be reported as a
    // success with no awards.
    return std::ranges::any_of(found, hasAttachmentWaiting) ? collect(commander, found) : outcome(false);
  }
  if (act == "delAllMails") return throwAway(game, commander, box, seenMails(commander, box));
  if (act == "delOneMail") {
    // The request's box is not used here. Ids are unique across a commander's boxes, so the id
    // alone tells where the mail lies. An unknown id leads to the inbox, where nothing is found
    // and the deletion still succeeds.
    box = onlyMail(commander, kSent, id).empty() ? kInbox : kSent;
    return throwAway(game, commander, box, onlyMail(commander, box, id));
  }
  return outcome(false);
}

Value actOnServiceMail(Game& game, Commander& commander, const Value& p) {
  const std::string act = p["sub_act"].text();
  if (act == "getlist") return pageOf(commander, kService, p["page"].whole());
  if (act == "setStatus") return markRead(commander, kService, p["mail_id"]);
  if (act == "sendMail") return writeToService(game, commander, p["content"].text());
  if (act == "delAllMails") return throwAway(game, commander, kService, seenMails(commander, kService));
  if (act == "delOneMail") return throwAway(game, commander, kService, onlyMail(commander, kService, p["mail_id"]));
  return outcome(false);
}

Value write(Game& game, Commander& writer, const std::string& name, const std::string& content) {
  const auto receiver = game.lookUp(battle::commanderNamed(game, name));
  if (!receiver || !fits(content)) return outcome(false);
  const Letter letter{.sender = partyOf(writer), .receiver = partyOf(*receiver), .content = content};
  // Only a commander found in the world gets the letter in his inbox. For any other, just the
  // answer is arranged, and the receiver's id is passed on because he will be its writer.
  if (Commander* player = game.world.find(receiver->id()))
    put(*player, kInbox, letter);
  else
    answerLater(game, kComputerAnswers, writer, receiver->id());
  Value reply = sentAs(writer, kSent, letter);
  reply["receiver_name"] = letter.receiver.name;  // the writer may have spelt it otherwise
  return reply;
}

void addFlags(const Commander& commander, Value& dots) {
  // A mail that has been read still lights the dot while its attachment waits.
  dots["mail"] = int(std::ranges::any_of(mailsIn(commander, kInbox), isNew));
  dots["gmmail"] = int(std::ranges::any_of(mailsIn(commander, kService), isNew));
}

}  // namespace mail
