// Makes ready in the background what the first screens show, so that none of them has to wait for its pictures.
#pragma once
#include <functional>

#include "base/Life.h"

namespace PreloadCommand {

constexpr int total = 29;  // number of loads; `callback` is called once after each, even if there was nothing to load

void start(Life& owner, std::function<void()> callback);

}  // namespace PreloadCommand
