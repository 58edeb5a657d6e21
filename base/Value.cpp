#include "base/Value.h"

#include <simdjson.h>

#include <algorithm>
#include <bit>
#include <charconv>
#include <cmath>
#include <functional>
#include <ostream>
#include <set>

#include "base/Log.h"
#include "base/Text.h"

namespace {
constinit const Value nothing;

// The number that a text consists of; nothing if there is anything else in it.
template <class Number>
std::optional<Number> numberIn(std::string_view text) {
  Number number;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}
}  // namespace

// These are defined here, for in the header they would make the whole build take a fifth longer.
Value::Value(const Value&) = default;
Value::Value(Value&& other) noexcept : content_(std::exchange(other.content_, {})) {}
Value& Value::operator=(const Value& other) { return *this = Value(other); }
Value& Value::operator=(Value&& other) noexcept { return content_ = std::exchange(other.content_, {}), *this; }
Value::~Value() = default;

// All columns that appear in any row of a table.
struct Value::Columns {
  std::string table;
  std::set<std::string, std::less<>> names;

  // Whether no row has that column. A number never counts as missing, as some rows are records keyed by ids themselves.
  bool lack(std::string_view name) const { return !names.contains(name) && !numberIn<int64_t>(name); }
  std::string fault(std::string_view name) const {
    return "the table " + table + " has no column " + std::string(name);
  }
};

struct Value::UnknownColumn {
  std::string fault;
  ~UnknownColumn() {
    if (!fault.empty()) reportFault(fault);
  }
};

// The names of a record's fields in their order. If there are more than a handful, they are found by hashing.
// Neighbouring rows of a table share one Names if they have the same fields.
class Value::Names {
 public:
  static constexpr uint32_t None = -1;

  std::shared_ptr<const Columns> columns;  // for the rows of a watched table; looked at only when a name isn't found

  size_t size() const { return names_.size(); }
  const std::string& operator[](size_t index) const { return names_[index]; }

  uint32_t find(std::string_view name) const {
    if (slots_.empty()) {
      for (uint32_t index = 0; index < names_.size(); ++index)
        if (names_[index] == name) return index;
      return None;
    }
    return slots_[slotOf(name)];
  }

  void add(std::string_view name) {
    names_.emplace_back(name);
    if (names_.size() <= 8) return;
    if (names_.size() * 2 > slots_.size()) return arrange();
    slots_[slotOf(name)] = uint32_t(names_.size() - 1);
  }

  void remove(uint32_t index) {
    names_.erase(names_.begin() + index);
    arrange();
  }

 private:
  // The slot that holds the index of that name, or the free slot where it belongs.
  size_t slotOf(std::string_view name) const {
    const size_t mask = slots_.size() - 1;
    size_t slot = std::hash<std::string_view>()(name) & mask;
    while (slots_[slot] != None && names_[slots_[slot]] != name) slot = (slot + 1) & mask;
    return slot;
  }

  void arrange() {
    slots_.clear();
    if (names_.size() <= 8) return;
    slots_.assign(std::bit_ceil(names_.size() * 4), None);
    for (uint32_t index = 0; index < names_.size(); ++index) slots_[slotOf(names_[index])] = index;
  }

  std::vector<std::string> names_;
  std::vector<uint32_t> slots_;  // a power of two of them, never more than half full
};

struct Value::Record {
  std::shared_ptr<Names> names = std::make_shared<Names>();
  std::vector<Value> values;

  Names& ownNames() {
    if (names.use_count() > 1) names = std::make_shared<Names>(*names);
    names->columns.reset();  // a record whose fields change is no row of a watched table any more
    return *names;
  }
};

Value Value::list(std::initializer_list<Value> items) {
  Value list;
  list.content_ = std::make_shared<List>(items);
  return list;
}

Value Value::record(std::initializer_list<std::pair<std::string_view, Value>> fields) {
  Value record;
  record.content_ = std::make_shared<Record>();
  for (const auto& [name, value] : fields) record.field(name) = value;
  return record;
}

int64_t Value::whole(int64_t other) const {
  if (const auto* whole = std::get_if<int64_t>(&content_)) return *whole;
  if (const auto* text = std::get_if<std::string>(&content_))
    if (const auto whole = numberIn<int64_t>(trim(*text))) return *whole;
  const double number = this->number(NAN);
  return std::abs(number) < 0x1p63 ? int64_t(number) : other;
}

double Value::number(double other) const {
  if (const auto* number = std::get_if<double>(&content_)) return std::isfinite(*number) ? *number : other;
  if (const auto* whole = std::get_if<int64_t>(&content_)) return double(*whole);
  if (const auto* flag = std::get_if<bool>(&content_)) return *flag;
  if (const auto* text = std::get_if<std::string>(&content_)) {
    const auto number = numberIn<double>(trim(*text));
    if (number && std::isfinite(*number)) return *number;
  }
  return other;
}

std::string Value::text(std::string_view other) const {
  if (const auto* text = std::get_if<std::string>(&content_)) return *text;
  if (const auto* whole = std::get_if<int64_t>(&content_)) return std::to_string(*whole);
  if (const auto* number = std::get_if<double>(&content_)) return numberText(*number);
  if (const auto* flag = std::get_if<bool>(&content_)) return *flag ? "true" : "false";
  return std::string(other);
}

bool Value::flag(bool other) const {
  if (const auto* flag = std::get_if<bool>(&content_)) return *flag;
  if (isText() && *this == "true") return true;
  if (isText() && *this == "false") return false;
  return number(other) != 0;
}

const Value& Value::operator[](std::string_view name) const& {
  const auto* record = std::get_if<std::shared_ptr<Record>>(&content_);
  if (!record) return nothing;
  const uint32_t index = (*record)->names->find(name);
  if (index != Names::None) return (*record)->values[index];
  if (const auto& columns = (*record)->names->columns; columns && columns->lack(name))
    reportFault(columns->fault(name));
  return nothing;
}

const Value& Value::optional(std::string_view column) const {
  const auto* record = std::get_if<std::shared_ptr<Record>>(&content_);
  const uint32_t index = record ? (*record)->names->find(column) : Names::None;
  return index == Names::None ? nothing : (*record)->values[index];
}

void Value::watchColumns(std::string_view table) & {
  const auto columns = std::make_shared<Columns>(Columns{std::string(table), {}});
  for (const auto& [id, row] : fields()) {
    if (!row.isRecord()) continue;
    Names& names = *std::get<std::shared_ptr<Record>>(row.content_)->names;
    if (std::exchange(names.columns, columns) == columns) continue;  // an earlier row has the same Names
    for (size_t index = 0; index < names.size(); ++index) columns->names.insert(names[index]);
  }
}

const Value& Value::operator[](int64_t index) const& {
  if (isRecord()) return (*this)[std::to_string(index)];
  const auto* list = std::get_if<std::shared_ptr<List>>(&content_);
  return list && index >= 0 && size_t(index) < (*list)->size() ? (**list)[index] : nothing;
}

size_t Value::size() const {
  if (const auto* list = std::get_if<std::shared_ptr<List>>(&content_)) return (*list)->size();
  if (const auto* record = std::get_if<std::shared_ptr<Record>>(&content_)) return (*record)->values.size();
  return 0;
}

Value::Items Value::items() const {
  Items items;
  if (const auto* list = std::get_if<std::shared_ptr<List>>(&content_)) items.list_ = *list;
  return items;
}

Value::Fields Value::fields() const {
  Fields fields;
  if (const auto* record = std::get_if<std::shared_ptr<Record>>(&content_)) fields.record_ = *record;
  return fields;
}

std::pair<const std::string&, const Value&> Value::Fields::Iterator::operator*() const {
  return {(*record->names)[index], record->values[index]};
}

Value::Fields::Iterator Value::Fields::end() const { return {record_.get(), record_ ? record_->values.size() : 0}; }

Value::Place Value::operator[](std::string_view name) & { return place(name, this, nullptr); }

Value::Place Value::place(std::string_view name, Value* record, Place* outer) const {
  Place place(optional(name), name, record, outer);
  if (place.exists() || !isRecord()) return place;
  if (const auto& columns = std::get<std::shared_ptr<Record>>(content_)->names->columns; columns && columns->lack(name))
    (place.unknown_ = std::make_shared<UnknownColumn>())->fault = columns->fault(name);
  return place;
}

void Value::add(Value item) & {
  if (!isList()) *this = list();
  auto& list = std::get<std::shared_ptr<List>>(content_);
  if (list.use_count() > 1) list = std::make_shared<List>(*list);
  list->push_back(std::move(item));
}

void Value::remove(std::string_view name) & {
  const auto* shared = std::get_if<std::shared_ptr<Record>>(&content_);
  const uint32_t index = shared ? (*shared)->names->find(name) : Names::None;
  if (index == Names::None) return;
  Record& record = ownRecord();
  record.ownNames().remove(index);
  record.values.erase(record.values.begin() + index);
}

// The record in this value, which is made if there is none, and which no copy shares any more.
Value::Record& Value::ownRecord() {
  if (!isRecord()) *this = record();
  auto& record = std::get<std::shared_ptr<Record>>(content_);
  if (record.use_count() > 1) record = std::make_shared<Record>(*record);
  return *record;
}

// The record's field of that name, which is made if there is none.
Value& Value::field(std::string_view name) {
  Record& record = ownRecord();
  const uint32_t index = record.names->find(name);
  if (index != Names::None) return record.values[index];
  record.ownNames().add(name);
  return record.values.emplace_back();
}

Value& Value::Place::original() {
  if (unknown_) unknown_->fault.clear();
  Value::operator=(Value());  // or our copy would count as one more owner, and the record be copied for it
  return (record_ ? *record_ : outer_->original()).field(name_);
}

bool operator==(const Value& one, const Value& other) {
  if (one.content_ == other.content_) return true;  // at once for copies, whose content is shared
  if (one.isNumber() && other.isNumber() && one.content_.index() != other.content_.index())
    return one.number() == other.number();
  if (one.isList() && other.isList()) return std::ranges::equal(one.items(), other.items());
  if (!one.isRecord() || !other.isRecord()) return false;
  if (one.size() != other.size()) return false;
  const Value::Record& record = *std::get<std::shared_ptr<Value::Record>>(other.content_);
  for (const auto& [name, value] : one.fields()) {
    const uint32_t index = record.names->find(name);
    if (index == Value::Names::None || value != record.values[index]) return false;
  }
  return true;
}

std::ostream& operator<<(std::ostream& out, const Value& value) { return out << value.json(); }

// Turns a parsed JSON document into a Value.
class Value::Reader {
 public:
  Value read(simdjson::dom::element element, size_t depth = 0) {
    using Type = simdjson::dom::element_type;
    Value value;
    switch (element.type()) {
      case Type::NULL_VALUE:
      default:  // later versions of simdjson know more types, which they give only on request
        break;
      case Type::BOOL:
        value.content_ = bool(element);
        break;
      case Type::INT64:
        value.content_ = int64_t(element);
        break;
      case Type::UINT64:
        value.content_ = double(uint64_t(element));
        break;
      case Type::DOUBLE:
        value.content_ = double(element);
        break;
      case Type::STRING:
        value.content_ = std::string(std::string_view(element));
        break;
      case Type::ARRAY:
        value.content_ = readList(element, depth + 1);
        break;
      case Type::OBJECT:
        value.content_ = readRecord(element, depth + 1);
        break;
    }
    return value;
  }

 private:
  std::shared_ptr<List> readList(simdjson::dom::array items, size_t depth) {
    auto list = std::make_shared<List>();
    list->reserve(items.size());
    for (const auto item : items) list->push_back(read(item, depth));
    return list;
  }

  std::shared_ptr<Record> readRecord(simdjson::dom::object fields, size_t depth) {
    auto record = std::make_shared<Record>(Record{namesOf(fields, depth), {}});
    const Names& names = *record->names;
    std::vector<Value>& values = record->values;
    values.reserve(names.size());
    for (const auto& [name, element] : fields) {
      const bool isNext = values.size() < names.size() && names[values.size()] == name;
      if (isNext)
        values.push_back(read(element, depth));
      else  // a repeated name: its last value counts
        values[names.find(name)] = read(element, depth);
    }
    return record;
  }

  // Records at the same depth of a document are mostly rows of one table, so they share their names.
  std::shared_ptr<Names> namesOf(simdjson::dom::object fields, size_t depth) {
    if (recent_.size() <= depth) recent_.resize(depth + 1);
    std::shared_ptr<Names>& names = recent_[depth];
    if (names && areNames(*names, fields)) return names;
    names = std::make_shared<Names>();
    for (const auto& field : fields)
      if (names->find(field.key) == Names::None) names->add(field.key);
    return names;
  }

  static bool areNames(const Names& names, simdjson::dom::object fields) {
    size_t index = 0;
    for (const auto& field : fields)
      if (index == names.size() || names[index++] != field.key) return false;
    return index == names.size();
  }

  std::vector<std::shared_ptr<Names>> recent_;  // the latest Names at each depth of the document
};

std::optional<Value> Value::parse(std::string_view json, std::string* fault) {
  thread_local simdjson::dom::parser parser;  // kept, for its buffers are several times as large as the text
  simdjson::dom::element document;
  const simdjson::error_code error = parser.parse(json.data(), json.size()).get(document);
  if (!error) return Reader().read(document);
  if (fault) *fault = simdjson::error_message(error);
  return std::nullopt;
}

namespace {
std::string jsonText(std::string_view text) {
  if (!simdjson::validate_utf8(text)) return jsonText(withoutDamage(text));  // or no reader would take it
  std::string json = "\"";
  for (const char character : text) {
    if (character == '"' || character == '\\') {
      json += '\\';
      json += character;
    } else if (character == '\n') {
      json += "\\n";
    } else if (uint8_t(character) < ' ') {
      json += "\\u00";
      json += "0123456789abcdef"[character >> 4];
      json += "0123456789abcdef"[character & 15];
    } else {
      json += character;
    }
  }
  json += '"';
  return json;
}
}  // namespace

// Writes the value as JSON. `lineBreak` is put before each item, with the indentation; if it is empty, all stands on
// one line.
void Value::write(std::string& json, const std::string& lineBreak) const {
  if (const auto* text = std::get_if<std::string>(&content_)) {
    json += jsonText(*text);
  } else if (const auto* number = std::get_if<double>(&content_); number && std::isfinite(*number)) {
    char digits[32];
    json.append(digits, std::to_chars(digits, std::end(digits), *number).ptr);
  } else if (isList() || isRecord()) {
    const std::string inner = lineBreak.empty() ? "" : lineBreak + "  ";
    std::string_view comma;
    json += isList() ? '[' : '{';
    for (const Value& item : items()) {
      json.append(std::exchange(comma, ",")).append(inner);
      item.write(json, inner);
    }
    for (const auto& [name, value] : fields()) {
      json.append(std::exchange(comma, ",")).append(inner).append(jsonText(name)).append(inner.empty() ? ":" : ": ");
      value.write(json, inner);
    }
    if (size() > 0) json += lineBreak;
    json += isList() ? ']' : '}';
  } else {
    json += number ? "null" : this->text("null");  // JSON knows no infinity
  }
}

std::string Value::json() const {
  std::string json;
  write(json, "");
  return json;
}

std::string Value::indentedJson() const {
  std::string json;
  write(json, "\n");
  return json;
}
