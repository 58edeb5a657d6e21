// Credits the awards of a reply to the player, and shows them to him.
//
//   AwardCommand::add(reply["award"]);
//   AwardCommand::show(reply["award"]);
#pragma once
#include <functional>
#include <string>

#include "base/Value.h"

namespace award::AwardCommand {

// Credits awards that the server has granted. A negative `num` takes items away.
void add(const Value& awards);

struct Extend {
  std::function<void()> callback = {};  // called when the player has closed the dialog; with a toast, at once
  int critMultiple = 0;                 // for a toast: 2, 4, 6 or 8 adds a badge such as "x 2"
  std::string tipTxt = {};              // for a toast: the word in place of "Gain"
  bool isPub = false;                   // for a dialog: marks each award with the word "TAVERN"
};
// Shows awards to the player: experience or a common currency alone as a toast, anything else in a dialog. Awards whose
// `num` isn't above 0 are left out. If none remains, nothing happens, and `callback` isn't called.
void show(const Value& awards, const Extend& extend = {});

}  // namespace award::AwardCommand
