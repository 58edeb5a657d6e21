#pragma once
namespace award {
void install();
}  // namespace award
