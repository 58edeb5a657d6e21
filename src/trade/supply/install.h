#pragma once
namespace supply {
void install();
}  // namespace supply
