#include "core/TextUtil.h"

#include "base/Log.h"
#include "core/Config.h"
#include "core/Dru.h"

std::string text(const Value& id) {
  const Value& found = config("lua_text")[id.text()][dru.language];
  if (found.exists()) return found.text();
  reportFault("text " + id.text() + " is missing in " + dru.language);
  return id.text();
}

std::string withLineBreaks(std::string_view text) { return replaceAll(replaceAll(text, "\\r", "      "), "\\n", "\n"); }

std::string tableText(const Value& row, std::string_view field) {
  const Value& chinese = row[std::string(field) + "_cn"];
  return dru.language == "cn" && chinese.exists() ? chinese.text() : row[field].text();
}

Value helpText(int64_t number) {
  const Value& rules = config("module_rules")[number];
  if (!rules.exists()) return Value::record({{"title", text(48001)}, {"content", ""}});
  return Value::record({{"title", tableText(rules, "title")}, {"content", tableText(rules, "content")}});
}

void hint(const std::string& text, float seconds) {
  if (dru.hint) dru.hint->show(text, seconds);
}
