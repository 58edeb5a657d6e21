#pragma once
#include "engine/Motion.h"

namespace garage {

// A motion in which small marks of the garage slowly shrink, fade and come back, for ever.
inline Motion Pulse() {
  constexpr float seconds = 1.2f;
  return Forever(Sequence(Together(ScaleTo(seconds, 0.9f), FadeTo(seconds, 125)),
                          Together(ScaleTo(seconds, 1), FadeTo(seconds, 255))));
}

}  // namespace garage
