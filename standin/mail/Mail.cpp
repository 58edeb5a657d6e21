/*
 * Stores letters in the boxes, sends those from headquarters and clears out old ones. The send
 * functions compose a letter and hand it to put, which makes room, takes the next id and writes
 * the record. One counter per owner numbers the mail of all his boxes, so a higher id means later
 * mail. tidyUp uses send itself for the letter that replaces those left waiting.
 */
#include "standin/mail/Mail.h"

#include <algorithm>
#include <map>

#include "base/Text.h"
#include "standin/Tables.h"
#include "standin/mail/Boxes.h"

namespace mail {
namespace {
constexpr int64_t kLifetime = 30 * kDay;
// This holds for each box by itself. Mail that may not be removed can make a box grow beyond it.
constexpr size_t kRoom = 100;

// Makes room for one more mail: a full box loses its oldest ones, but none whose attachment hasn't been collected. A
// player who has written many of them pushes out only his own.
void makeRoom(Commander& owner, const char* box, int64_t writer) {
  constexpr ptrdiff_t kMany = 20;
  const auto isHis = [writer](const Value& mail) { return mail["sender_id"].whole() == writer; };
  // With 20 mails from writer 7 in the box, a new one from him can push out only his own; with 19
  // it pushes out the oldest, whoever wrote it. Writer 0, who signs the letters of headquarters,
  // never counts as having written many.
  const bool hasWrittenMany = writer && std::ranges::count_if(mailsIn(owner, box), isHis) >= kMany;
  // The size is read anew for each mail, so removal stops once 99 are left: a box of 100 loses one
  // mail, a box of 103 up to four.
  for (const auto& [id, mail] : owner["mail"][box].fields())
    if (owner["mail"][box].size() >= kRoom && !hasAttachmentWaiting(mail) && (isHis(mail) || !hasWrittenMany))
      owner["mail"][box].remove(id);
}

const Writer& writerOf(Occasion occasion) {
  switch (occasion) {
    case Occasion::ArenaRank:
    case Occasion::CrossServerRank:
      return kDriver;
    case Occasion::WorldBossRank:
      return kGeneral;
    case Occasion::ClanBossRank:
    case Occasion::ClanWarRank:
    case Occasion::RemovedFromClan:
    case Occasion::ClanDismissed:
      return kLiaison;
    case Occasion::GreatestRaceRank:
      return kScout;
    case Occasion::EventRank:
      return kRadioOperator;
  }
  return kAdjutant;
}

// Both sendUnclaimed and tidyUp use this title. As tidyUp groups by title, their letters can be
// merged again if they are left waiting for another month.
std::string unclaimedTitle(const Game& game) { return game.say("Unclaimed Rewards", "未领取的奖励"); }

std::string wordsOf(const Game& game, int code, const Value& detail = "") {
  const Value& row = table("langmail")[code];
  return game.say(fillIn(row["langmsg"].text(), detail), fillIn(row["langmsg_cn"].text(), detail));
}
}  // namespace

int64_t put(Commander& owner, const char* box, const Letter& letter) {
  // Room is made before the letter is added, so a new letter can't be the one that is pushed out.
  makeRoom(owner, box, letter.sender.id);
  // The first mail gets 1. Numbers aren't used again after a deletion, and this matters: what a
  // commander has seen is remembered as an id, and a reused one would pass for old mail.
  const int64_t id = owner["mail"]["last_id"].whole() + 1;
  // The string_view makes this compare the text of the names and not the addresses of two arrays.
  const bool isIncoming = box == std::string_view(kInbox), hasAttachment = letter.attachment.size() > 0;
  Value mail = Value::record({{"_id", id},
                              {"cate_id", isIncoming ? 1 : 2},
                              {"sub_cate_id", int(letter.kind)},
                              {"sender_id", letter.sender.id},
                              {"sender_name", letter.sender.name},
                              {"receiver_id", letter.receiver.id},
                              {"send_time", worldTime()},
                              {"title", letter.title},
                              {"content", letter.content},
                              {"item", summed(letter.attachment)},
                              {"is_item", int(hasAttachment)},
                              {"status", int(isIncoming ? kUnread : kRead)},
                              {"timelimit", 0}});
  // A letter to customer service has no receiver, and its record goes without this field.
  if (!letter.receiver.name.empty()) mail["receiver_name"] = letter.receiver.name;
  owner["mail"]["last_id"] = id;
  owner["mail"][box][std::to_string(id)] = mail;
  return id;
}

std::vector<Value> mailsIn(const Commander& owner, const char* box) {
  std::vector<Value> mails;
  for (const auto& [id, mail] : owner["mail"][box].fields()) mails.push_back(mail);
  std::ranges::reverse(mails);
  return mails;
}

// Mail that has been read goes after 30 days, unless its attachment still waits. When several letters of one title have
// waited for so long, a single letter takes their place and brings all the awards.
void tidyUp(const Game& game, Commander& owner) {
  std::map<std::string, std::vector<Value>> waiting;  // by their titles
  for (const char* box : {kInbox, kSent, kService})
    for (const auto& [id, mail] : owner["mail"][box].fields()) {
      // Mail that is exactly 30 days old already counts as old.
      if (mail["send_time"].whole() > worldTime() - kLifetime) continue;
      // Letters are only gathered here, since whether one is replaced depends on how many share
      // its title. Waiting awards from other kinds of sender fall through both branches and stay.
      if (hasAttachmentWaiting(mail) && mail["sub_cate_id"].whole() == kFromSystem)
        waiting[mail["title"].text()].push_back(mail);
      else if (!isNew(mail))
        owner["mail"][box].remove(id);
    }
  // One list serves all titles, so at most one letter is sent, even when several titles had many
  // letters.
  Value awards = Value::list();
  for (const auto& [title, mails] : waiting)
    for (const Value& mail : mails) {
      // A letter that is alone under its title stays where it is. With three letters of title A
      // and one of title B, the three are replaced and B is left.
      if (mails.size() == 1) continue;
      for (const Value& award : mail["item"].items()) awards.add(award);
      owner["mail"][kInbox].remove(mail["_id"].text());
    }
  // This comes after the removal, so the new letter finds the room that the old ones have freed.
  // It bears the present time and can wait another 30 days.
  if (awards.size() > 0)
    send(game, owner, unclaimedTitle(game),
         game.say("These rewards have waited for you for a month or more, Commander, so here they are together.",
                  "指挥官，这些奖励已等候您一个月以上，现合并为一封邮件，请查收。"),
         awards);
}

void send(const Game& game, Commander& receiver, Occasion occasion, const Value& detail, const Value& attachment) {
  // For ClanWarRank the title comes from code 6010 and the text, with the rank filled in, from
  // 6011.
  send(game, receiver, wordsOf(game, int(occasion)), wordsOf(game, int(occasion) + 1, detail), attachment,
       writerOf(occasion));
}

void send(const Game& game, Commander& receiver, const std::string& title, const std::string& content,
          const Value& attachment, const Writer& writer) {
  put(receiver, kInbox,
      {kFromSystem, {0, game.say(writer.name, writer.nameInChinese)}, partyOf(receiver), title, content, attachment});
}

void sendUnclaimed(const Game& game, Commander& receiver, const Value& awards) {
  if (awards.size() > 0)
    send(game, receiver, unclaimedTitle(game),
         game.say("You earned these rewards but never claimed them, Commander, so here they are.",
                  "指挥官，这些奖励是您应得的，但一直未领取，现随邮件附上。"),
         awards);
}

}  // namespace mail
