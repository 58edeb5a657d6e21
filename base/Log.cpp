/*
 * Drops lines below a shared lowest level, fills each {} in turn and writes the rest to stderr; a
 * fault goes out as a warning and then to the one listener, even when warnings are hidden.
 */
#include "base/Log.h"

#include <cstdio>
#include <utility>

namespace {
LogLevel lowestShown = LogLevel::Info;
FaultListener faultListener;
}  // namespace

void setLogLevel(LogLevel level) { lowestShown = level; }

void logLine(LogLevel level, std::string_view words, std::span<const Value> values) {
  if (level < lowestShown) return;
  std::string line = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
  for (const Value& value : values) {
    // Values beyond the last {} are dropped; a {} beyond the last value stays in the line.
    const size_t gap = words.find("{}");
    if (gap == words.npos) break;
    line += words.substr(0, gap);
    line += value.isList() || value.isRecord() ? value.json() : value.text("nothing");
    words.remove_prefix(gap + 2);
  }
  line += words;
  line += '\n';
  std::fwrite(line.data(), 1, line.size(), stderr);  // in one call, so that lines of two threads stay whole
}

void reportFault(const std::string& fault) {
  // Passed as a value, so that a {} inside the fault is not filled in.
  logWarning("{}", fault);
  if (faultListener) faultListener(fault);
}

FaultListener setFaultListener(FaultListener listener) { return std::exchange(faultListener, std::move(listener)); }
