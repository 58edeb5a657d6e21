#pragma once
namespace exchange {
void install();
}  // namespace exchange
