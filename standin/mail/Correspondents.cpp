/*
 * Writes to commanders on behalf of those who are no players. Answers come with a delay:
 * answerLater makes an appointment that carries the commander's id and the matter, and the handler
 * installed under the same name looks the commander up again when it falls due. The greeting and
 * the telegrams need no appointment, as they follow directly from deeds.
 */
#include "standin/mail/Correspondents.h"

#include "base/Text.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/mail/Boxes.h"
#include "standin/reminder/Messages.h"

namespace mail {
namespace {
constexpr int64_t kAnswerTime = 10, kGreetedLevel = 12;

void answerAsService(const Game& game, Commander& commander, const std::string& id) {
  // The player may have deleted his letter before the answer is due. Without this check the
  // assignments below would create a mail that consists of nothing but an answer.
  if (!commander["mail"][kService][id].exists()) return;
  const std::string words = game.say("Thank you, Commander. We have your report and are looking into it.",
                                     "感谢指挥官的反馈，我们已收到并正在处理。");
  commander["mail"][kService][id]["response"] = Value::record({{"content", words}, {"response_time", worldTime()}});
  // The answer is added to the player's own letter, which has counted as read since he sent it.
  // Only this makes it new again and lights the dot for customer service.
  commander["mail"][kService][id]["status"] = int(kUnread);
}

void writeAsComputer(const Game& game, int64_t writerId, Commander& receiver, const std::string& content) {
  if (const auto writer = game.lookUp(writerId))
    put(receiver, kInbox, {.sender = partyOf(*writer), .receiver = partyOf(receiver), .content = content});
}

// Headquarters sends a telegram when the commander receives something for the first time. The table headquarters_mail
// lists what counts.
void congratulate(const Game& game, Commander& commander, const Deed& received) {
  // The amount is always written as 1, whatever was received: type 3 with id 7 gives "3,7,1",
  // which has to equal the row's `arg` exactly.
  const std::string thing = fillIn("%d,%d,1", received.details["type"], received.details["id"]);
  for (const auto& [id, row] : table("headquarters_mail").fields()) {
    // The flag is kept apart from the letter, so deleting the telegram doesn't bring it a second
    // time.
    if (row["arg"].text() != thing || commander["mail"]["telegrams"][id].flag()) continue;
    commander["mail"]["telegrams"][id] = true;
    const std::string content = game.say(row["content"].text(), row["content_cn"].text()),
                      sender = game.say(row["sender"].text(), row["sender_cn"].text());
    // As a kTelegram and not a kFromSystem letter, it is never merged by tidyUp: while its award
    // waits, it stays as it is, however old.
    put(commander, kInbox,
        {kTelegram,
         {0, sender},
         partyOf(commander),
         game.say("Telegram from Headquarters", "总部贺电"),
         content,
         row["award"]});
    reminder::remind(commander, "remind_zbhd", content + game.say("\n--", "\n——") + sender);
  }
}
}  // namespace

void answerLater(Game& game, const char* who, const Commander& commander, const Value& about) {
  game.calendar.appoint(worldTime() + kAnswerTime, who, Value::record({{"kid", commander.id()}, {"about", about}}));
}

void installCorrespondents(Game& game) {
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

}  // namespace mail
