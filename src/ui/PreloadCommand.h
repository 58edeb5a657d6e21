// Makes ready in the background what the first screens show, so that none of them has to wait for its pictures.
#pragma once
#include <functional>

#include "base/Life.h"

namespace PreloadCommand {

constexpr int total = 29;  // loads; each reports once, in whatever order, also when there is nothing to load

void start(Life& owner, std::function<void()> callback);

}  // namespace PreloadCommand
