#pragma once
namespace race {
void install();
}  // namespace race
