/*
 * Ties the guide to a game: newcomers start it, two records tell of it, deeds move it on, and
 * levers set its state by hand.
 */
#include "standin/Tables.h"
#include "standin/guide/Guide.h"

namespace guide {

void install(Game& game) {
  // std::cref keeps bind_front from storing a copy of the game.
  game.onNewcomer(std::bind_front(beginGuide, std::cref(game)));
  game.onRecord("main", std::bind_front(tellMain, std::cref(game)));
  game.onRecord("holdings", tellHoldings);
  game.onEveryDeed(std::bind_front(follow, std::cref(game)));
  game.onMethod("guide.setNickName", setNickName);
  game.onMethod("guide.complete", complete);
  game.onLever("unaided", "from his next login on no help arrives in his first battle",
               [](Commander& commander, const Game::Words&) {
                 commander["guide"]["is_unaided"] = true;
                 return true;
               });
  game.onLever("guide STEP", "his next login goes on at this big step",
               [](Commander& commander, const Game::Words& words) {
                 commander["guide"]["step"] = Value(words[0]).whole();
                 // Without a stored sub-step positionOf falls back to 1, the beginning of the
                 // step.
                 commander["guide"].remove("sub_step");
                 return table("new_user_guide")[words[0]].exists();
               });
}

}  // namespace guide
