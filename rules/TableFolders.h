// Where below data/ a table may lie. Those that are derived or downloaded lie in it directly; the written ones are
// sorted like the features. A table is asked for by its bare name.
#pragma once

inline constexpr const char* kTableFolders[] = {"", "army/", "commander/", "front/", "trade/", "words/"};
