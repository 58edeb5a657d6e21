// How loud a sound is to the ear, by the measure of broadcasters (EBU R 128).
#pragma once
#include "Sound.h"

float loudnessOf(const Sound& sound);  // in LUFS: of music as a whole, of a short effect in its loudest moment
float peakOf(const Sound& sound);      // in dB, where 0 is full scale; peaks between two samples count, too
