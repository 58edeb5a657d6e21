#include "standin/Tables.h"

#include <map>

#include "base/Files.h"
#include "base/Log.h"
#include "rules/TableFolders.h"

const Value& table(const std::string& name) {
  static std::map<std::string, Value> tables;
  const auto [found, isNew] = tables.try_emplace(name);
  if (!isNew) return found->second;
  auto text = readFile(DERIVED_FOLDER "/" + name + ".json");
  for (const char* folder : kTableFolders)
    if (!text) text = readFile(TABLES_FOLDER "/" + (folder + name) + ".json");
  found->second = Value::parse(text.value_or("")).value_or(Value::record());
  found->second.watchColumns(name);
  if (!found->second.size()) logWarning("the table {} is empty", name);
  return found->second;
}
