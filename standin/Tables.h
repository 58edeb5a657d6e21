// The data tables that the client has too: table("level")[20]["exp"]. A table that nobody has written yet is empty.
#pragma once
#include <string>
#include <string_view>

#include "base/Value.h"

const Value& table(std::string_view name);

// The rows whose band, from `level_min` to `level_max`, holds this level; beyond all bands, those of the nearest.
Value rowsOfBand(const std::string& tableName, int64_t level);
