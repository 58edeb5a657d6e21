// The one place through which the game is heard. One switch, kept on the device, silences music and effects alike;
// music that is playing already is not started again. Anything finer is asked of the stage's own `sound`.
#pragma once
#include <string>

namespace DRUPlaySound {

bool soundOn();
void setsoundOn(bool on);    // remembers the switch; off silences the music at once
void setEffectsOn(bool on);  // remembers the switch; off silences the effects at once

// While the switch is off, the music is only remembered as the present one. `isFirstOpen` starts it from the beginning
// in any case.
void playMusic(const std::string& filename, bool isLoop = true, bool isFirstOpen = false);
void stopMusic(bool isReleaseData = false);
void softenMusic();          // until another begins
void resumeMsAfterBattle();  // the city's music, unless a screen has set its own meanwhile

// Gives 0 while the switch is off. `pan` goes from -1, left, to 1, right; `isMirrored` swaps left and right.
int playEffect(const std::string& filename, bool isLoop = false, float pan = 0, bool isMirrored = false);

}  // namespace DRUPlaySound
