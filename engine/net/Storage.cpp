/*
 * Holds a record of values in memory and turns it into text for the disk when flushed. Changes
 * merely raise a flag, which the flush lowers, so a frame without changes writes nothing. Both
 * ways of saving flush first and then learn from the file writer how it went.
 */
#include "engine/net/Storage.h"

#include <utility>

#include "base/Digest.h"

// `entries_` must stay declared before `found_`: the reader fills it while `found_` is being
// initialised, and a later default would wipe that out.
Storage::Storage(const std::filesystem::path& file)
    : found_(readKept(file,
                      [this](const std::string& text) {
                        const auto entries = Value::parse(text);
                        if (!entries || !entries->isRecord() || !isWhole(text)) return false;
                        entries_ = *entries;
                        entries_.remove("digest");
                        return true;
                      })),
      file_(file) {
  changed_ = found_ == Kept::OnlyInCopy;  // writes the damaged file anew, or damage to the copy would lose all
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
  entries_ = Value::record();
  changed_ = true;
}

void Storage::flush() {
  if (std::exchange(changed_, false)) file_.write(withDigest(entries_.json()));
}

void Storage::save(Mailroom& mailroom, const Life& owner, std::function<void(bool isSaved)> done) {
  flush();
  file_.onceTried([errand = mailroom.begin(Mailroom::InTheHouse), done = guarded(owner, std::move(done))](
                      bool isSaved) { errand.post([=]() mutable { done(isSaved); }); });
}

bool Storage::save() {
  flush();
  return file_.wait();
}
