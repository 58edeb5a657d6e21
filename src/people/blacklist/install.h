#pragma once
namespace blacklist {
void install();
}  // namespace blacklist
