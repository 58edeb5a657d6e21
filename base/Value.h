#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <iosfwd>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

// Marks what returns a part of this object. So ./test --clang finds references that outlive it: `const Value& x =
// f()["y"]`.
#ifdef __clang__
#define PART_OF_THIS [[clang::lifetimebound]]
#else
#define PART_OF_THIS
#endif

// A value that comes from outside: a reply, a row of a table, a stored setting.
//
// Reading never fails: an absent field is an empty Value, and "12" reads like 12. Only `exists` tells an absent field
// (or null) from 0, "" and false. Copies share their content until one of them changes, so a Value is cheap to pass, to
// keep and to capture.
//
//   const int64_t level = reply["user"]["level"].whole(1);
//   for (const auto& [id, tank] : reply["tanks"].fields()) show(id, tank["name"].text());
//
//   Value request = Value::record({{"m", "tank.upgrade"}, {"p", Value::record({{"id", id}})}});
//   request["p"]["times"] = 10;
class Value {
 public:
  class Items;
  class Fields;
  class Place;

  Value() = default;
  Value(const Value&);
  Value(Value&& other) noexcept;         // leaves `other` empty, but still readable
  Value& operator=(const Value& other);  // `other` may be a part of this value
  Value& operator=(Value&& other) noexcept;
  ~Value();
  Value(bool flag) : content_(flag) {}
  Value(std::integral auto number) : content_(int64_t(number)) {}
  Value(double number) : content_(number) {}
  Value(const char* text) : content_(std::string(text)) {}
  Value(std::string_view text) : content_(std::string(text)) {}
  Value(std::string text) : content_(std::move(text)) {}
  Value(const void*) = delete;  // or any pointer would pass for a flag
  static Value list(std::initializer_list<Value> items = {});
  static Value record(std::initializer_list<std::pair<std::string_view, Value>> fields = {});

  // Reads JSON. If the text isn't JSON, there is no result, and `fault` says why. If fields share a name, the last one
  // counts.
  static std::optional<Value> parse(std::string_view json, std::string* fault = nullptr);

  bool exists() const { return !std::holds_alternative<std::monostate>(content_); }
  bool isNumber() const {
    return std::holds_alternative<int64_t>(content_) || std::holds_alternative<double>(content_);
  }
  bool isText() const { return std::holds_alternative<std::string>(content_); }
  bool isList() const { return std::holds_alternative<std::shared_ptr<List>>(content_); }
  bool isRecord() const { return std::holds_alternative<std::shared_ptr<Record>>(content_); }

  // Each returns `other` if the value cannot be read in that way. A whole number drops the decimals; a flag is 1 or 0
  // as a number.
  int64_t whole(int64_t other = 0) const;
  double number(double other = 0) const;
  std::string text(std::string_view other = "") const;
  bool flag(bool other = false) const;

  // A field of a record or an item of a list, counted from 0. A record keyed by ids takes the bare id: tanks[4026].
  const Value& operator[](std::string_view name) const& PART_OF_THIS;
  const Value& operator[](int64_t index) const& PART_OF_THIS;
  size_t size() const;    // of a list or a record
  Items items() const;    // for (const Value& item : value.items())
  Fields fields() const;  // for (const auto& [name, field] : value.fields()), in their order

  // Makes this record of rows a table. From now on, asking a row for a column that no row of the table has is reported.
  void watchColumns(std::string_view table) &;
  const Value& optional(std::string_view column) const PART_OF_THIS;  // for a column that a table may be without

  // Assigning to a field turns a value that is no record into one; adding an item turns it into a list.
  Place operator[](std::string_view name) &;
  const Value& operator[](int64_t index) & PART_OF_THIS { return std::as_const(*this)[index]; }
  void add(Value item) &;
  void remove(std::string_view name) &;

  std::string json() const;
  std::string indentedJson() const;

  // 12 equals 12.0 but not "12"; the order of fields does not matter.
  friend bool operator==(const Value& one, const Value& other);
  friend std::ostream& operator<<(std::ostream& out, const Value& value);

 private:
  using List = std::vector<Value>;
  class Names;
  struct Record;
  class Reader;
  struct Columns;
  struct UnknownColumn;

  Record& ownRecord();
  Value& field(std::string_view name);
  Place place(std::string_view name, Value* record, Place* outer) const;
  void write(std::string& json, const std::string& lineBreak) const;

  std::variant<std::monostate, bool, int64_t, double, std::string, std::shared_ptr<List>, std::shared_ptr<Record>>
      content_;
};

// The items of a list at the time of the call. The list may be changed while a loop goes through them.
class Value::Items {
 public:
  const Value* begin() const { return list_ ? list_->data() : nullptr; }
  const Value* end() const { return list_ ? list_->data() + list_->size() : nullptr; }

 private:
  friend Value;
  std::shared_ptr<const List> list_;
};

// The fields of a record, in their order, at the time of the call. The record may be changed while a loop goes through
// them.
class Value::Fields {
 public:
  struct Iterator {
    const Record* record;
    size_t index;
    std::pair<const std::string&, const Value&> operator*() const;
    Iterator& operator++() { return ++index, *this; }
    bool operator==(const Iterator&) const = default;
  };
  Iterator begin() const { return {record_.get(), 0}; }
  Iterator end() const;

 private:
  friend Value;
  std::shared_ptr<const Record> record_;
};

// The result of value["name"] where `value` may be changed: a copy of the field that also knows its place, so that one
// can assign to it. Thus merely asking for a field adds none, and nobody holds a reference into a record that then
// moves. Once stored in a variable, it is a plain copy.
class Value::Place : public Value {
 public:
  void operator=(Value value) && { original() = std::move(value); }
  void operator=(const Place& other) && { original() = Value(other); }
  Place operator[](std::string_view name) && { return place(name, nullptr, this); }
  const Value& operator[](int64_t index) && PART_OF_THIS { return std::as_const(*this)[index]; }
  void add(Value item) && { original().add(std::move(item)); }
  void remove(std::string_view name) && { original().remove(name); }
  using Value::operator[];
  using Value::add;
  using Value::remove;

  Place(const Place&) = default;

 private:
  friend Value;
  Place(const Value& copy, std::string_view name, Value* record, Place* outer)
      : Value(copy), name_(name), record_(record), outer_(outer) {}
  Value& original();

  std::string_view name_;
  Value* record_;  // the record in which the field lies; null if `outer_` is set
  Place* outer_;   // the place of the record in which the field lies; null if `record_` is set

  // Set if the record is a row of a watched table that has no such column. That is reported when the last copy of this
  // Place goes, unless somebody has assigned to it.
  std::shared_ptr<UnknownColumn> unknown_;
};
