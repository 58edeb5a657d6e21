// Frees the pictures that are kept in memory, all at once. Those on the stage stay. See engine/Pictures.h for the rest.
#pragma once
#include "engine/Stage.h"

namespace CachePoolUtil {

inline void removeUnusedTextures() { Stage::current().pictures->giveBack(); }
inline void removeAllTextures() { Stage::current().pictures->forgetAll(); }  // also those that somebody keeps

}  // namespace CachePoolUtil
