/*
 * Builds a copy of a value, going down through lists and records, in which each field with a
 * secret name holds "..." instead.
 */
#include "core/Masked.h"

#include <string>

namespace {
// Short names must match whole, since "sign" is also a part of "design"; the longer ones match
// anywhere, as in "sessionId".
bool isSecret(const std::string& name) {
  for (const char* secret : {"cid", "sign", "uid", "mac", "uuid"})
    if (name == secret) return true;
  for (const char* part : {"token", "Token", "password", "session"})
    if (name.find(part) != name.npos) return true;
  return false;
}
}  // namespace

Value masked(const Value& value) {
  if (value.isList()) {
    Value items = Value::list();
    for (const Value& item : value.items()) items.add(masked(item));
    return items;
  }
  if (!value.isRecord()) return value;
  Value fields = Value::record();
  // A secret field is replaced whole, even if it holds a record or a list.
  for (const auto& [name, field] : value.fields()) fields[name] = isSecret(name) ? "..." : masked(field);
  return fields;
}
