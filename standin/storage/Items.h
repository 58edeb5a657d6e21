// A commander's items are counted in commander["items"], by their ids.
#pragma once
#include <string_view>

namespace storage {

// Deeds: so many of the item `id`.
inline constexpr std::string_view kUsed = "used an item";
inline constexpr std::string_view kSold = "sold an item";

}  // namespace storage
