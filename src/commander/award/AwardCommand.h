// What to do with the awards of a reply: credit them to the player's stores, and show them to him.
//
//   AwardCommand::add(reply["award"]);
//   AwardCommand::show(reply["award"]);
#pragma once
#include <functional>
#include <string>

#include "base/Value.h"

namespace award::AwardCommand {

// Credits awards that the server has granted. A negative count takes away.
void add(const Value& awards);

struct Extend {
  std::function<void()> callback = {};  // the player has seen them: after a dialog was closed, at once after a toast
  int critMultiple = 0;                 // of a toast: "x 2"
  std::string tipTxt = {};              // of a toast: instead of "Gain"
  bool isPub = false;                   // of a dialog: with the tavern's flag
};
// One currency floats by as a toast; anything else is worth a dialog. Without any award nothing happens at all.
void show(const Value& awards, const Extend& extend = {});

}  // namespace award::AwardCommand
