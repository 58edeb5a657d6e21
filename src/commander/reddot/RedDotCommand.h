// Tells the player where something waits for him: a prize, a free draw, new mail. Three sides meet here by the keys of
// RedDotType.h.
//
//   RedDotCommand::onRule(RedDotType::M_TRAIN, [] { return mark(isAnyTankTrained()); });  // who knows, when installed
//   RedDotCommand::addSignal(RedDotType::M_TRAIN, trainingBtn);                           // who shows it, in onEnter
//   RedDotCommand::emitSignal(RedDotType::M_TRAIN);                                       // when it may have changed
//
// All marks are looked at anew with the server's record of them, once a minute, and when the commander's level changes.
#pragma once
#include <functional>
#include <string_view>

#include "engine/Node.h"

namespace reddot {

enum class Mark { None, Dot, New };
inline Mark mark(bool isLit) { return isLit ? Mark::Dot : Mark::None; }

namespace RedDotCommand {

// One rule for each key.
void onRule(std::string_view key, std::function<Mark()> rule);

// The node carries the key's mark from now on until it leaves the stage. Several may carry the same.
void addSignal(std::string_view key, Node& node);

void emitSignal(std::string_view key);             // as its rule says; a key without one shows nothing
void emitSignal(std::string_view key, Mark mark);  // until the rule is asked again
void emitAll();                                    // those whose rules say something new

}  // namespace RedDotCommand

}  // namespace reddot
