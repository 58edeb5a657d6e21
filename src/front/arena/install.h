#pragma once
namespace arena {
void install();
}  // namespace arena
