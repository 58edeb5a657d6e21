#include "engine/net/Storage.h"

#include <utility>

#include "base/Files.h"
#include "base/Log.h"

Storage::Storage(const std::filesystem::path& file) : file_(file) {
  std::error_code error;
  if (!std::filesystem::exists(file, error)) return;
  if (const auto entries = Value::parse(readFile(file).value_or("")))
    entries_ = *entries;
  else
    logWarning("the device storage is damaged and starts empty");
}

Value Storage::read(std::string_view key) const { return entries_[key]; }

void Storage::write(std::string_view key, const Value& value) {
  if (read(key) == value) return;
  entries_[key] = value;
  changed_ = true;
}

void Storage::remove(std::string_view key) {
  if (!read(key).exists()) return;
  entries_.remove(key);
  changed_ = true;
}

void Storage::clear() {
  entries_ = {};
  changed_ = true;
}

void Storage::flush() {
  if (std::exchange(changed_, false)) file_.write(entries_.json());
}

void Storage::save() {
  flush();
  file_.wait();
}
