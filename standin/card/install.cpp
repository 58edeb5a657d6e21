/*
 * Connects the card draws to the game's client methods, records and a lever. Both sides share
 * drawCards and differ in the side passed to it; used storage items arrive as deeds and may turn
 * into free draws.
 */
#include "standin/Tables.h"
#include "standin/card/Cards.h"
#include "standin/storage/Items.h"

namespace card {

void install(Game& game) {
  game.onMethod("recruit.get", [](Commander& commander, const Value&) { return stateOf(commander); });
  game.onMethod("recruit.battlefield", [&game](Commander& commander, const Value& p) {
    return drawCards(game, commander, Draw::Left, p["type"].whole(-1));
  });
  game.onMethod("recruit.reinforce", [&game](Commander& commander, const Value& p) {
    return drawCards(game, commander, Draw::Right, p["type"].whole(-1));
  });
  game.onMethod("recruit.getChievementAward", [&game](Commander& commander, const Value& p) {
    // An unknown id yields a row that doesn't exist, which claim refuses.
    return claim(game, commander, table("recruit_achievement")[p["id"].whole()]);
  });
  game.onDeed(storage::kUsed, keepOrders);
  game.onRecord("red_point", tellDots);
  game.onRecord("holdings", [](Commander& commander, Value& held) { held["draws"] = stateOf(commander)["recruit"]; });
  game.onLever("drawn COUNT", "he has drawn so many cards on the right side, which the milestones count",
               [](Commander& commander, const Game::Words& words) {
                 // The count is stored first; the result then tells whether it was valid, which a
                 // negative one isn't.
                 commander["recruit"]["total"] = Value(words[0]).whole();
                 return Value(words[0]).whole(-1) >= 0;
               });
}

}  // namespace card
