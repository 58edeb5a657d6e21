// The game's data tables: config("function_open")["20"]["open_level"]. Read on first use, constant from then on.
#pragma once
#include <string_view>

#include "base/Value.h"

// The rows by their ids. Tables of scenes and chapters go by their path: "checkpoint/checkpoint_1". A table that is
// missing or cannot be read is reported and gives an empty Value. Reading a column that no row has is reported, too,
// unless it is read by row.optional("column").
const Value& config(std::string_view table);
