// The game's music and effects. One switch, which the device remembers, silences both. For more than this, use the
// stage's `sound`.
#pragma once
#include <string>

namespace DRUPlaySound {

bool soundOn();
// Both set that one switch. Off, the first silences the music at once, the second the effects. On, neither starts the
// music again: call playMusic with `isFirstOpen`.
void setsoundOn(bool on);
void setEffectsOn(bool on);

// While the sound is switched off, playMusic only notes the music as the current one. The current music isn't started
// again, unless `isFirstOpen` is true.
void playMusic(const std::string& filename, bool isLoop = true, bool isFirstOpen = false);
void stopMusic(bool isReleaseData = false);  // `isReleaseData` also frees its memory
void softenMusic();                          // until other music begins
void resumeMsAfterBattle();                  // starts the city's music, unless a screen has set its own meanwhile

// Returns the effect's number for the stage's `sound`, or 0 while the sound is switched off. `pan` goes from -1, left,
// to 1, right; `isMirrored` swaps left and right.
int playEffect(const std::string& filename, bool isLoop = false, float pan = 0, bool isMirrored = false);

}  // namespace DRUPlaySound
