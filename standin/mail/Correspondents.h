// Those who write to a commander by themselves: customer service and the computer's commanders, who answer him, and
// headquarters, which congratulates.
#pragma once
#include "standin/Game.h"

namespace mail {

inline constexpr char kServiceAnswers[] = "customer service answers",
                      kComputerAnswers[] = "the computer answers a mail";
void answerLater(Game& game, const char* who, const Commander& commander, const Value& about);
void installCorrespondents(Game& game);

}  // namespace mail
