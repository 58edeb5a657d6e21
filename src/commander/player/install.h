#pragma once
namespace player {
void install();
}  // namespace player
