#pragma once
namespace tank {
void install();
}  // namespace tank
