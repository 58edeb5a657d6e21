#pragma once
namespace city {
void install();
}  // namespace city
