// Pictures of the screen, to show or to share.
#pragma once
#include <functional>
#include <string>

#include "engine/Pictures.h"

namespace ScreenShotUtil {

// Takes one into the client's folder, as NAME.png. `captured` hears nothing when it can't be written. It is kept at
// hand until it is removed, unless `isRetain` is false.
void takePoto(const std::string& name, bool isRetain, const std::function<void(const Picture& shot)>& captured);
Picture getPotoByName(const std::string& name);  // of those kept
void removePoto(const std::string& name);
void clearAll();

}  // namespace ScreenShotUtil
