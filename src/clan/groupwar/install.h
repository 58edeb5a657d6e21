// The playback of a match of the clan war's final: two clans duel on three tracks.
#pragma once

namespace groupwar {
void install();
}  // namespace groupwar
