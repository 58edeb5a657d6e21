// Brings every feature into the game, once.
#pragma once
void installFeatures();
