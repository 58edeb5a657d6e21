#pragma once

#include <array>
#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "base/Value.h"

// Log lines for developers, on the error output. Each {} stands for the next value:
//
//   logWarning("no answer from {} after {} s", host, seconds);
enum class LogLevel { Info, Warning, Error };
void setLogLevel(LogLevel lowestShown);
void logLine(LogLevel level, std::string_view words, std::span<const Value> values);

template <class... Values>
void logInfo(std::string_view words, const Values&... values) {
  logLine(LogLevel::Info, words, std::array<Value, sizeof...(Values)>{Value(values)...});
}
template <class... Values>
void logWarning(std::string_view words, const Values&... values) {
  logLine(LogLevel::Warning, words, std::array<Value, sizeof...(Values)>{Value(values)...});
}
template <class... Values>
void logError(std::string_view words, const Values&... values) {
  logLine(LogLevel::Error, words, std::array<Value, sizeof...(Values)>{Value(values)...});
}

// Reports a fault in the game's own material: a missing picture, a text that nobody wrote. It goes to the log, and to
// the listener, if a test or the debug panel has set one.
void reportFault(const std::string& fault);
using FaultListener = std::function<void(const std::string& fault)>;
FaultListener setFaultListener(FaultListener listener);  // gives back the former one
