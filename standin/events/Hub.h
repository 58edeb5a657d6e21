// What the city offers and announces: the lists of events and modes, and notices that a fight has begun. The hub passes
// on what a commander asks of an event.
#pragma once
#include "standin/Game.h"

namespace events {

Value getList(Game& game, Commander& commander, const Value& p);
Value getInfo(Game& game, Commander& commander, const Value& p);
Value getAward(Game& game, Commander& commander, const Value& p);

Value marksOf(const Game& game, Commander& commander);  // of the events in which something is new or waits, by name
void addLists(const Game& game, Commander& commander, Value& record);
void addNotices(Commander& commander, Value& main);  // which fights the city shall announce; tests choose them

}  // namespace events
