#pragma once
namespace examine {
void install();
}  // namespace examine
