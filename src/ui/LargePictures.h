// Reading a large picture would hold up the frame in which its screen opens. So a door has it read first, beside the
// main thread:
//
//   afterPictures({"Resources/pot/bg.jpg"}, [] { showScreen<PotView>(); });
//
// Where a screen has many, `picturesOf` its layout names them all (engine/Layout.h). A sheet is named without an
// ending.
//
// The spinner covers that time, or a second tap would open a second screen. Nothing is called after the login's end.
#pragma once
#include <functional>
#include <string>
#include <vector>

void afterPictures(const std::vector<std::string>& files, std::function<void()> then);
