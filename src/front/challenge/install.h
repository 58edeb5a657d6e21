#pragma once
namespace challenge {
void install();
}  // namespace challenge
