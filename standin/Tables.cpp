/*
 * Reads JSON tables when they are first asked for and keeps them until the program ends. A file in
 * the derived folder goes before those in kTableFolders. rowsOfBand selects rows of such a table
 * by level.
 */
#include "standin/Tables.h"

#include <algorithm>
#include <map>

#include "base/Files.h"
#include "base/Log.h"
#include "rules/TableFolders.h"

const Value& table(std::string_view called) {
  // A std::map leaves its entries in place, so references handed out earlier stay valid as more
  // tables load.
  static std::map<std::string, Value, std::less<>> tables;
  if (const auto known = tables.find(called); known != tables.end()) return known->second;
  const std::string name(called);
  // The entry stays even if no file is found, so the disk is searched once per table.
  const auto found = tables.try_emplace(name).first;
  auto text = readFile(DERIVED_FOLDER "/" + name + ".json");
  for (const char* folder : kTableFolders)
    if (!text) text = readFile(TABLES_FOLDER "/" + (folder + name) + ".json");
  found->second = Value::parse(text.value_or("")).value_or(Value::record());
  found->second.watchColumns(name);
  if (!found->second.size()) logWarning("the table {} is empty", name);
  return found->second;
}

Value rowsOfBand(const std::string& tableName, int64_t level) {
  int64_t lowest = INT64_MAX, highest = 0;
  for (const auto& [id, row] : table(tableName).fields()) {
    lowest = std::min(lowest, row["level_min"].whole());
    highest = std::max(highest, row["level_max"].whole());
  }
  // With bands 1 to 10 and 11 to 20, level 25 counts as 20 and level 0 as 1.
  level = std::max(lowest, std::min(level, highest));
  Value rows = Value::record();
  for (const auto& [id, row] : table(tableName).fields())
    if (row["level_min"].whole() <= level && level <= row["level_max"].whole()) rows[id] = row;
  return rows;
}
