// The pictures behind a reward: the light of a level gained, the morning on which supplies arrive.
#pragma once
#include "Output.h"
#include "Recipe.h"

void glory(const Recipe& r, Output& out);     // rays that turn and embers that rise, without end
void confetti(const Recipe& r, Output& out);  // a flash throws it to all sides, and it flutters down

// Crates come down over hills at sunrise. The upper right is calm and dark, for words to stand on.
Canvas airdrop(const Recipe& r);
