// Who writes to a commander without being a player: customer service and the computer's commanders answer him, and
// headquarters congratulates him.
#pragma once
#include "standin/Game.h"

namespace mail {

inline constexpr char kServiceAnswers[] = "customer service answers",
                      kComputerAnswers[] = "the computer answers a mail";
void answerLater(Game& game, const char* who, const Commander& commander, const Value& about);
void installCorrespondents(Game& game);

}  // namespace mail
