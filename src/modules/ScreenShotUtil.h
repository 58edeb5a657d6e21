// Pictures of the screen, to show or to share.
#pragma once
#include <functional>
#include <string>

#include "engine/Pictures.h"

namespace ScreenShotUtil {

// Saves a picture of the screen as NAME.png in the client's folder and hands it to `captured`, unless the file can't be
// written. The picture is kept in memory until it is removed, unless `isRetain` is false.
void takePoto(const std::string& name, bool isRetain, const std::function<void(const Picture& shot)>& captured);
Picture getPotoByName(const std::string& name);  // a picture that takePoto has kept
void removePoto(const std::string& name);
void clearAll();

}  // namespace ScreenShotUtil
