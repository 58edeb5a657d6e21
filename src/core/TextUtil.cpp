/*
 * Looks words up in the config tables by the build's language, with a fallback for each that is
 * missing, and shows hints. Lookups by id all pass through `textNamedBy`, which reports the gap.
 */
#include "core/TextUtil.h"

#include "base/Log.h"
#include "core/Config.h"
#include "core/Dru.h"

namespace {
constexpr TextId kRules = 48001_text;
}  // namespace

std::string text(TextId id) { return textNamedBy(Value(id.number())); }

std::string textNamedBy(const Value& id) {
  const Value& found = config("lua_text")[id.text()][dru.language];
  if (found.exists()) return found.text();
  reportFault("text " + id.text() + " is missing in " + dru.language);
  return id.text();
}

std::string withLineBreaks(std::string_view text) { return replaceAll(replaceAll(text, "\\r", "      "), "\\n", "\n"); }

// A number is looked up before the language matters, so such a field needs no `_cn` twin. A
// Chinese text that is missing falls back to the English one.
std::string tableText(const Value& row, std::string_view field) {
  if (row[field].isNumber()) return textNamedBy(row[field]);
  const std::string english = row[field].text();
  return dru.language == "cn" ? row[std::string(field) + "_cn"].text(english) : english;
}

// An unknown number still gives a record that can be shown: a general title and no content.
Value helpText(int64_t number) {
  const Value& rules = config("module_rules")[number];
  if (!rules.exists()) return Value::record({{"title", text(kRules)}, {"content", ""}});
  return Value::record({{"title", tableText(rules, "title")}, {"content", tableText(rules, "content")}});
}

void hint(const std::string& text, float seconds) {
  if (dru.hint) dru.hint->show(text, seconds);
}
