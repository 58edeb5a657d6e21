#pragma once
namespace soul {
void install();
}  // namespace soul
