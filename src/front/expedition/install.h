#pragma once
namespace expedition {
void install();
}  // namespace expedition
