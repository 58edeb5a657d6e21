// Lays the sounds of a place, such as wind, birds or a town, beneath a piece of music.
#pragma once
#include "Sound.h"

Sound garrison(Sound music);               // a town with its works, by a wood
Sound front(Sound music);                  // open land; the guns are far away
Sound column(Sound music);                 // tanks that drive
Sound campfire(Sound music, double from);  // burns from that second on
