// Opens a screen once its large pictures have been read on another thread. Otherwise reading them would hold up the
// frame in which the screen opens:
//
//   afterPictures(picturesOf("csd/view/shop/ShopView"), [] { showScreen<ShopView>(); });
//
// `picturesOf` lists all pictures of a layout (engine/Layout.h), so that no door names them once more. A sheet, one
// file that holds many pictures (engine/Pictures.h), is named without its file ending.
//
// Meanwhile the spinner takes all touches, so that a second tap doesn't open a second screen. If the login ends first,
// the screen doesn't open.
#pragma once
#include <functional>
#include <string>
#include <vector>

void afterPictures(const std::vector<std::string>& files, std::function<void()> then);
