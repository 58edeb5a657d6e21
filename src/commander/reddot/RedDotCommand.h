// Tells the player where something waits for him: a prize, a free draw, new mail. Each mark has a key of RedDotType.h.
// For a key, a feature's install() gives the rule that tells whether the mark is lit, a screen's onEnter() gives the
// button that carries the mark, and whoever may have changed the mark has the rule asked again:
//
//   RedDotCommand::onRule(RedDotType::M_TRAIN, [] { return mark(isAnyTankTrained()); });
//   RedDotCommand::addSignal(RedDotType::M_TRAIN, trainingBtn);
//   RedDotCommand::emitSignal(RedDotType::M_TRAIN);
//
// All rules are asked anew whenever the record of RedDotModel.h comes or is corrected, so at least once a minute, and
// when the commander's level changes.
#pragma once
#include <functional>
#include <string_view>

#include "engine/Node.h"

namespace reddot {

enum class Mark { None, Dot, New };
inline Mark mark(bool isLit) { return isLit ? Mark::Dot : Mark::None; }

namespace RedDotCommand {

// Tells how to find out whether a key's mark is lit. Each key has one rule.
void onRule(std::string_view key, std::function<Mark()> rule);

// Shows the key's mark on a node until the node leaves the stage. Several nodes may show the same key's mark.
void addSignal(std::string_view key, Node& node);

void emitSignal(std::string_view key);             // shows the mark that the key's rule tells; none without a rule
void emitSignal(std::string_view key, Mark mark);  // shows this mark until the call above or a new answer of the rule
void emitAll();                                    // renews the marks whose rules say something new

}  // namespace RedDotCommand

}  // namespace reddot
