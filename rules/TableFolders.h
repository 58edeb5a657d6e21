// The folders below data/ in which written tables lie, sorted like the features. Derived and downloaded tables lie
// directly in data/. Code asks for any table by its bare name.
#pragma once

inline constexpr const char* kTableFolders[] = {"", "army/", "commander/", "front/", "trade/", "words/"};
