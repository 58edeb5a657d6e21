#pragma once
namespace garage {
void install();
}  // namespace garage
