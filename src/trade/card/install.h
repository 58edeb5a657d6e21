#pragma once
namespace card {
void install();
}  // namespace card
