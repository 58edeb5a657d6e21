#pragma once
#include "ui/BaseView.h"

namespace achievement {

// How the manual's buttons answer a tap.
inline const TapOptions kFirmTap{.audioType = SoundType::BTN_CLOSE, .isScale = false};

}  // namespace achievement
