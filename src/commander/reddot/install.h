#pragma once
namespace reddot {
void install();
}  // namespace reddot
