// The game's music and effects. One switch, which the device remembers, silences both. Music that is playing already is
// not started again. For more than this, use the stage's `sound`.
#pragma once
#include <string>

namespace DRUPlaySound {

bool soundOn();
void setsoundOn(bool on);    // remembers the switch; off silences the music at once
void setEffectsOn(bool on);  // remembers the switch; off silences the effects at once

// While the sound is switched off, playMusic only notes the music as the current one. The current music isn't started
// again, unless `isFirstOpen` is true.
void playMusic(const std::string& filename, bool isLoop = true, bool isFirstOpen = false);
void stopMusic(bool isReleaseData = false);
void softenMusic();          // until other music begins
void resumeMsAfterBattle();  // starts the city's music, unless a screen has set its own meanwhile

// Returns the effect's number for the stage's `sound`, or 0 while the sound is switched off. `pan` goes from -1, left,
// to 1, right; `isMirrored` swaps left and right.
int playEffect(const std::string& filename, bool isLoop = false, float pan = 0, bool isMirrored = false);

}  // namespace DRUPlaySound
