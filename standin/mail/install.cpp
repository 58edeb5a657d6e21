// The mailbox: what a commander gets, what he writes to others, and his exchange with customer service.
#include <algorithm>

#include "base/Text.h"
#include "rules/Mail.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/mail/Boxes.h"
#include "standin/mail/Mail.h"
#include "standin/reminder/Messages.h"

namespace mail {
namespace {
constexpr int64_t kPage = 10, kAnswerTime = 10, kGreetedLevel = 12;
constexpr char kServiceAnswers[] = "customer service answers", kComputerAnswers[] = "the computer answers a mail";

Value outcome(bool isDone) { return Value::record({{"result", isDone}}); }
Value sentAs(int64_t id) { return Value::record({{"result", true}, {"id", id}}); }
bool fits(const std::string& content) { return !content.empty() && content.size() <= kLongestMail; }

// --- Reading and tidying

void addFlags(const Commander& commander, Value& dots) {
  const auto isNew = [](const Value& mail) { return mail["status"].whole() == kUnread || hasAttachmentWaiting(mail); };
  dots["mail"] = int(std::ranges::any_of(mailsIn(commander, kInbox), isNew));
  dots["gmmail"] = int(std::ranges::any_of(mailsIn(commander, kService), isNew));
}

Value pageOf(const Commander& commander, const char* box, int64_t asked) {
  const std::vector<Value> mails = mailsIn(commander, box);
  const int64_t count = std::ssize(mails), page = std::clamp<int64_t>(asked, 1, count + 1);
  Value list = Value::list();
  for (int64_t i = (page - 1) * kPage; i < std::min(page * kPage, count); ++i) list.add(mails[i]);
  return Value::record({{"list", list}, {"nextpage", page * kPage < count ? page + 1 : 0}});
}

std::vector<Value> onlyMail(const Commander& commander, const char* box, const Value& id) {  // or none
  std::vector<Value> mails = mailsIn(commander, box);
  std::erase_if(mails, [&](const Value& mail) { return mail["_id"].whole() != id.whole(); });
  return mails;
}

Value markRead(Commander& commander, const char* box, const Value& id) {
  const std::vector<Value> found = onlyMail(commander, box, id);
  if (found.empty()) return outcome(false);
  const int64_t status = std::max<int64_t>(found[0]["status"].whole(), kRead);
  commander["mail"][box][found[0]["_id"].text()]["status"] = status;
  return Value::record({{"status", status}});
}

Value collect(Commander& commander, const std::vector<Value>& mails) {
  Value awards = Value::list();
  for (const Value& mail : mails) {
    if (hasAttachmentWaiting(mail))
      for (const Value& award : mail["item"].items()) awards.add(award);
    commander["mail"][kInbox][mail["_id"].text()]["status"] = int(kReceived);
  }
  return Value::record({{"result", true}, {"award", commander.receive(awards)}});
}

// Finding nothing is no failure: his list may still show a mail that has expired, or one that he has just sent.
Value throwAway(const Game& game, Commander& commander, const char* box, const std::vector<Value>& mails) {
  if (std::ranges::any_of(mails, hasAttachmentWaiting))
    return game.refuse("Claim the attachments before you delete it.", "附件尚未领取，无法删除。");
  for (const Value& mail : mails) commander["mail"][box].remove(mail["_id"].text());
  return outcome(true);
}

// --- Writing

void answerLater(Game& game, const char* who, const Commander& commander, const Value& about) {
  game.calendar.appoint(worldTime() + kAnswerTime, who, Value::record({{"kid", commander.id()}, {"about", about}}));
}

Value write(Game& game, Commander& writer, const std::string& name, const std::string& content) {
  Commander* player = game.world.named(name);
  const int64_t id = player ? player->id() : battle::computerHeldNamed(game, name);
  if (!id || !fits(content)) return outcome(false);
  const Letter letter{.sender = partyOf(writer), .receiver = {id, name}, .content = content};
  if (player)
    put(*player, kInbox, letter);
  else
    answerLater(game, kComputerAnswers, writer, id);
  return sentAs(put(writer, kSent, letter));
}

Value writeToService(Game& game, Commander& writer, const std::string& content) {
  if (!fits(content)) return outcome(false);
  const int64_t id = put(writer, kService, {.sender = partyOf(writer), .content = content});
  answerLater(game, kServiceAnswers, writer, id);
  return sentAs(id);
}

// --- Those who write to him

void answerAsService(const Game& game, Commander& commander, const std::string& id) {
  if (!commander["mail"][kService][id].exists()) return;
  const std::string words = game.say("Thank you, Commander. We have your report and are looking into it.",
                                     "感谢指挥官的反馈，我们已收到并正在处理。");
  commander["mail"][kService][id]["response"] = Value::record({{"content", words}, {"response_time", worldTime()}});
  commander["mail"][kService][id]["status"] = int(kUnread);
}

void writeAsComputer(const Game& game, int64_t writerId, Commander& receiver, const std::string& content) {
  if (const auto writer = game.lookUp(writerId))
    put(receiver, kInbox, {.sender = partyOf(*writer), .receiver = partyOf(receiver), .content = content});
}

// Only on the first of a kind.
void congratulate(const Game& game, Commander& commander, const Deed& received) {
  const std::string thing = fillIn("%d,%d,1", received.details["type"], received.details["id"]);
  for (const auto& [id, row] : table("headquarters_mail").fields()) {
    if (row["arg"].text() != thing || commander["mail"]["telegrams"][id].flag()) continue;
    commander["mail"]["telegrams"][id] = true;
    const std::string content = game.say(row["content"].text(), row["content_cn"].text());
    put(commander, kInbox,
        {kTelegram,
         {0, game.say(row["sender"].text(), row["sender_cn"].text())},
         partyOf(commander),
         game.say("Telegram from Headquarters", "总部贺电"),
         content,
         row["award"]});
    reminder::remind(commander, "remind_zbhd", content);
  }
}

// --- The methods

Value actOnMail(Game& game, Commander& commander, const Value& p) {
  const std::string act = p["sub_act"].text();
  const char* box = p["cate_id"].whole() == 2 ? kSent : kInbox;
  const Value& id = p["mail_id"];
  if (act == "getlist") return pageOf(commander, box, p["page"].whole());
  if (act == "setStatus") return markRead(commander, kInbox, id);
  if (act == "addFriendMail") return write(game, commander, p["receiver_name"].text(), p["content"].text());
  if (act == "receiveAllMail") return collect(commander, mailsIn(commander, kInbox));
  if (act == "receiveOneMail") {
    const std::vector<Value> found = onlyMail(commander, kInbox, id);
    return std::ranges::any_of(found, hasAttachmentWaiting) ? collect(commander, found) : outcome(false);
  }
  if (act == "delAllMails") return throwAway(game, commander, box, mailsIn(commander, box));
  if (act == "delOneMail") {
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
  if (act == "delAllMails") return throwAway(game, commander, kService, mailsIn(commander, kService));
  if (act == "delOneMail") return throwAway(game, commander, kService, onlyMail(commander, kService, p["mail_id"]));
  return outcome(false);
}

void installMethods(Game& game) {
  for (const auto& [method, act] : {std::pair("mail.action", &actOnMail), std::pair("mail.gmaction", &actOnServiceMail),
                                    std::pair("Mail.gmAction", &actOnServiceMail)})
    game.onMethod(method, [&game, act](Commander& commander, const Value& p) {
      Value reply = act(game, commander, p), flags;
      addFlags(commander, flags);
      if (!isRefusal(reply)) reply["red_point"] = flags;
      return reply;
    });
}

void installWriters(Game& game) {
  game.calendar.onAppointment(kServiceAnswers, [&game](const Value& details) {
    if (Commander* asker = game.world.find(details["kid"].whole()))
      answerAsService(game, *asker, details["about"].text());
  });
  game.calendar.onAppointment(kComputerAnswers, [&game](const Value& details) {
    if (Commander* asker = game.world.find(details["kid"].whole()))
      writeAsComputer(game, details["about"].whole(), *asker,
                      game.say("Message received. Keep your tracks tight, and see you in the field!",
                               "来信收到。保养好履带，我们战场上见！"));
  });
  game.onDeed(Deed::kRose, [&game](Commander& commander, const Deed& rose) {
    if (rose.details["level"].whole() != kGreetedLevel) return;
    writeAsComputer(game, battle::computerHeldOfLevel(kGreetedLevel, commander.id()), commander,
                    game.say("Word of your column has reached our sector. Write if you need a hand.",
                             "你的部队已经名声在外了。需要帮忙就来信。"));
  });
  game.onDeed(Deed::kReceived,
              [&game](Commander& commander, const Deed& deed) { congratulate(game, commander, deed); });
}
}  // namespace

void install(Game& game) {
  installMethods(game);
  installWriters(game);
  game.onRecord("red_point", addFlags);
  game.onLever(
      "letter NAME WORDS", "another player writes to him; he is a newcomer when first named",
      [&game](Commander& commander, const Game::Words& words) {
        Commander* known = game.world.named(words[0]);
        return write(game, known ? *known : game.enlist(words[0]), commander.nickname(), words[1])["result"].flag();
      });
  game.onLever("mail COUNT [AWARDS]", "so many mails from headquarters, each with this JSON list of awards attached",
               [&game](Commander& commander, const Game::Words& words) {
                 const auto attachment = words[1].empty() ? Value::list() : Value::parse(words[1]);
                 const int64_t count = Value(words[0]).whole();
                 if (!attachment || !attachment->isList() || count < 1 || count > 1000) return false;
                 for (int64_t number = 1; number <= count; ++number)
                   send(game, commander, "", fillIn(game.say("Order of the day No.%d", "第%d号命令"), number),
                        *attachment);
                 return true;
               });
}

}  // namespace mail
