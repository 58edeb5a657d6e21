#pragma once
namespace settings {
void install();
}  // namespace settings
