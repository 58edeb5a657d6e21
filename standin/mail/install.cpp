/*
 * Joins the mail to the game. Requests pass through one wrapper that adds the state of the dots to
 * the reply, while the calendar and the login take care of unclaimed awards and old mail. The
 * levers fill mailboxes by the same functions that serve players.
 */
#include "base/Text.h"
#include "standin/mail/Boxes.h"
#include "standin/mail/Correspondents.h"
#include "standin/mail/Mail.h"
#include "standin/mail/Mailbox.h"

namespace mail {

void install(Game& game) {
  for (const auto& [method, act] : {std::pair("mail.action", &actOnMail), std::pair("mail.gmaction", &actOnServiceMail),
                                    std::pair("Mail.gmAction", &actOnServiceMail)})
    game.onMethod(method, [&game, act](Commander& commander, const Value& p) {
      // The action runs before the flags are taken, so that the dots show its effect. A refusal is
      // returned without them.
      Value reply = act(game, commander, p), flags;
      addFlags(commander, flags);
      if (!isRefusal(reply)) reply["red_point"] = flags;
      return reply;
    });
  installCorrespondents(game);
  game.onRecord("red_point", addFlags);
  game.calendar.eachDayAt(kDay - 1, [&game] {  // a second later, the day's counters are gone
    // This goes through all commanders of the world, whether or not they are logged in.
    for (auto& [id, commander] : game.world.commanders)
      sendUnclaimed(game, commander, game.record("unclaimed", commander, Value::list()));
  });
  game.onDeed(Deed::kLoggedIn, [&game](Commander& commander, const Deed&) { tidyUp(game, commander); });

  game.onLever(
      "letter NAME WORDS", "another player writes to him; he is a newcomer when first named",
      [&game](Commander& commander, const Game::Words& words) {
        // The other player writes through the same function as a real request, so he also gets a
        // copy in his sent box.
        Commander* known = game.world.named(words[0]);
        return write(game, known ? *known : game.enlist(words[0]), commander.nickname(), words[1])["result"].flag();
      });
  game.onLever("mail COUNT [AWARDS]", "so many mails from headquarters, each with this JSON list of awards attached",
               [&game](Commander& commander, const Game::Words& words) {
                 const auto attachment = words[1].empty() ? Value::list() : Value::parse(words[1]);
                 const int64_t count = Value(words[0]).whole();
                 if (!attachment || !attachment->isList() || count < 1 || count > 1000) return false;
                 // More than 100 may be asked for. Without attachments, 150 letters to an empty
                 // inbox leave the last 100; with awards attached, all 150 stay.
                 for (int64_t number = 1; number <= count; ++number)
                   send(game, commander, "",
                        game.say(fillIn("Order of the day No.%d", number), fillIn("第%d号命令", number)), *attachment,
                        kGeneral);
                 return true;
               });
}

}  // namespace mail
