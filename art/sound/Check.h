// Listens to a finished sound as a player hears it.
#pragma once
#include <string>

#include "Sound.h"

// What is wrong with a sound that ought to be so loud; empty when all is well.
std::string faultsOf(const Sound& sound, float loudness);
