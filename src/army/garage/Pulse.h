#pragma once
#include "engine/Motion.h"

namespace garage {

// How the garage's small marks breathe.
inline Motion Pulse() {
  constexpr float seconds = 1.2f;
  return Forever(Sequence(Together(ScaleTo(seconds, 0.9f), FadeTo(seconds, 125)),
                          Together(ScaleTo(seconds, 1), FadeTo(seconds, 255))));
}

}  // namespace garage
