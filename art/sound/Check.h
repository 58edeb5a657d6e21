// Listens to a finished sound as a player hears it.
#pragma once
#include <string>

#include "Sound.h"

// Names the faults of a sound that ought to have this loudness; empty when all is well.
std::string faultsOf(const Sound& sound, float loudness);
