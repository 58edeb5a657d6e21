// Frees memory from pictures that the stage doesn't show. For everything else about pictures see engine/Pictures.h.
#pragma once
#include "engine/Stage.h"

namespace CachePoolUtil {

inline void removeUnusedTextures() { Stage::current().pictures->giveBack(); }
// Also frees the pictures that a screen keeps loaded with Pictures::keep.
inline void removeAllTextures() { Stage::current().pictures->forgetAll(); }

}  // namespace CachePoolUtil
