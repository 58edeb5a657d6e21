#pragma once
namespace achievement {
void install();
}  // namespace achievement
