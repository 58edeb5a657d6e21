/*
 * Puts the event lists into the main record and into the news of a level gained, registers the
 * clients' methods, and offers levers that write to the commander's `offers` and `calls`, from
 * which the lists and notices are later built.
 */
#include "standin/events/Hub.h"

namespace events {

void install(Game& game) {
  game.onRecord("main", [&game](Commander& commander, Value& main) { addLists(game, commander, main); });
  game.onRecord("main", addNotices);
  game.onRecord("reply", [&game](Commander& commander, Value&) {
    Value gain = commander.news["user_exp"];
    // Only a new level can open further events here, so other gains of experience go out without
    // the lists.
    if (gain["upgrade_level"].whole() == 0) return;
    addLists(game, commander, gain);
    commander.news["user_exp"] = gain;
  });
  // The events of a commander's first weeks wait while he is away.
  game.onDeed(Deed::kMissedDays, [](Commander& commander, const Deed& deed) {
    // The first absence counts from the day of joining, later ones add up: 3 missed days and then
    // 2 move the start by 5. The run's id stays the moment of joining, so progress is kept.
    commander["first weeks"] = commander["first weeks"].whole(commander["joined"].whole()) + deed.count * kDay;
  });
  game.onMethod("Activity.getList", getList);
  game.onMethod("Activity.getInfo", getInfo);
  game.onMethod("Activity.getaward", getAward);

  game.onLever("offer EVENT [LIST]",
               "a run of it begins for him; listed in 1 the battle room, 2 the grid or 3 the city",
               [](Commander& commander, const Game::Words& words) {
                 // Replaces an earlier offer or withdrawal as a whole. Without a LIST the field
                 // stays absent, and the event's own list applies.
                 Value offer = Value::record({{"since", worldTime()}});
                 if (!words[1].empty()) offer["list"] = Value(words[1]).whole();
                 commander["offers"][words[0]] = offer;
                 return true;
               });
  game.onLever("withdraw EVENT", "it is over for him, whatever the calendar says",
               [](Commander& commander, const Game::Words& words) {
                 commander["offers"][words[0]] = Value::record({{"withdrawn", true}});
                 return true;
               });
  game.onLever("call FIGHT", "from his next login on the city calls him to `boss`, `legion_boss` or `legion_fight`",
               [](Commander& commander, const Game::Words& words) {
                 commander["calls"][words[0]] = 1;
                 return true;
               });
}

}  // namespace events
