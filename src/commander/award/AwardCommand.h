// Credits the awards of a reply to the player, and shows them to him.
//
//   AwardCommand::add(reply["award"]);
//   AwardCommand::show(reply["award"]);
#pragma once
#include <functional>
#include <string>

#include "base/Value.h"

namespace award::AwardCommand {

// Credits awards that the server has granted. A negative `num` takes something away.
void add(const Value& awards);

struct Extend {
  std::function<void()> callback = {};  // the player has seen them: after a dialog was closed, at once after a toast
  int critMultiple = 0;                 // of a toast: "x 2"
  std::string tipTxt = {};              // of a toast: instead of "Gain"
  bool isPub = false;                   // of a dialog: with the tavern's flag
};
// Shows awards to the player: a single currency as a toast, anything else in a dialog. If there are none, nothing
// happens, and `callback` isn't called.
void show(const Value& awards, const Extend& extend = {});

}  // namespace award::AwardCommand
