/*
 * Connects the training grounds to the client's methods, the records and the test commands. The
 * requests about single slots are registered by installSlots; the rest is registered here.
 */
#include "rules/Training.h"

#include "standin/training/Training.h"

namespace training {

void install(Game& game) {
  game.onMethod("train.get", [](Commander& commander, const Value&) { return groundsOf(commander); });
  installSlots(game);
  game.onMethod("tank.reform", reform);
  game.onRecord("red_point", [](Commander& commander, Value& dots) { dots["train"] = int(isAnyDone(commander)); });
  game.onRecord("holdings", [](Commander& commander, Value& held) {
    const Value grounds = groundsOf(commander);
    held["training grounds"] = grounds["train"];
    // Worked out by the same function and from the same count as the price in Visit::rush, so it
    // is what the next rush costs today.
    held["training grounds"]["rush cost"] = Training::rushCostAfter(grounds["times"].whole());
  });
  game.onLever("training SECONDS", "the trainings that he begins from now on take so long",
               [](Commander& commander, const Game::Words& words) {
                 commander["training takes"] = Value(words[0]).whole();
                 return Value(words[0]).whole() > 0;
               });
}

}  // namespace training
