#pragma once
namespace shop {
void install();
}  // namespace shop
