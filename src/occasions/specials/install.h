#pragma once
namespace specials {
void install();
}  // namespace specials
