/*
 * Finds a table's file, parses it and keeps its rows for the rest of the run. A name is first
 * replaced by its file's name, then sought among the tables already read, and only then in the
 * data folders.
 */
#include "core/Config.h"

#include <map>
#include <string>

#include "base/Files.h"
#include "base/Log.h"
#include "base/Text.h"
#include "engine/Assets.h"
#include "rules/TableFolders.h"

namespace {
// Tables whose file has another name than the table.
constexpr std::pair<std::string_view, std::string_view> kFiles[] = {{"guide_monster", "new_user_guide_monster"},
                                                                    {"function_open", "gongneng_open"},
                                                                    {"step_guide", "new_user_guide"},
                                                                    {"payment_dev", "payment/payment_dev"},
                                                                    {"payment_prod", "payment/payment_prod"},
                                                                    {"payment_lumo", "payment/payment_lumo"},
                                                                    {"payment_brakka", "payment/payment_brakka"}};

// The first folder in kTableFolders that has the file wins. When none has it, the plain path is
// returned all the same, so that `load` can name it in its report.
std::string fileOf(std::string_view table) {
  for (const char* folder : kTableFolders)
    if (std::string file = fillIn("data/%s%s.json", folder, table); !assets().find(file).empty()) return file;
  return fillIn("data/%s.json", table);
}

// `fault` starts with the message for a missing file, and `parse` gets it to fill in its own. Text
// that parses but isn't a record has a message of its own.
Value load(const std::string& file) {
  std::string fault = "there is no such file";
  const auto text = readFile(assets().find(file));
  auto rows = text ? Value::parse(*text, &fault) : std::nullopt;
  if (rows && rows->isRecord()) {
    rows->watchColumns(file);
    return *rows;
  }
  reportFault(file + ": " + (rows ? "it holds no rows by their ids" : fault));
  return {};
}
}  // namespace

const Value& config(std::string_view table) {
  // References into a std::map stay valid when others are added, so callers may keep the result
  // while more tables are read.
  static std::map<std::string, Value, std::less<>> tables;
  static const Value none;
  // The replaced name is also the key below: "step_guide" and "new_user_guide" share one entry and
  // are read once.
  for (const auto& [name, file] : kFiles)
    if (name == table) table = file;
  if (const auto known = tables.find(table); known != tables.end()) return known->second;
  const Value rows = load(fileOf(table));
  return rows.exists() ? tables[std::string(table)] = rows : none;  // an unreadable table is tried again next time
}
