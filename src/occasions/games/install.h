#pragma once
namespace games {
void install();
}  // namespace games
