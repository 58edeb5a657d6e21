#pragma once
namespace storage {
void install();
}  // namespace storage
