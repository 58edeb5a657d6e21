#pragma once
namespace levelup {
void install();
}  // namespace levelup
