// Frees all pictures that are kept in memory, except those on the stage. For everything else about pictures see
// engine/Pictures.h.
#pragma once
#include "engine/Stage.h"

namespace CachePoolUtil {

inline void removeUnusedTextures() { Stage::current().pictures->giveBack(); }
inline void removeAllTextures() { Stage::current().pictures->forgetAll(); }  // also those that somebody keeps

}  // namespace CachePoolUtil
