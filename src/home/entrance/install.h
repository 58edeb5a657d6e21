#pragma once
namespace entrance {
void install();
}  // namespace entrance
