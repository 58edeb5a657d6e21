// Each callback that the engine makes into the game is an attempt: an exception that nobody caught ends that callback
// alone, and the game goes on.
#pragma once
#include <exception>
#include <functional>
#include <string>

// Hears of each such exception. Where nobody does, as in most tests, it goes on to whoever runs the stage.
inline std::function<void(const std::exception_ptr& error)> onUncaught;

inline std::string wordsOf(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& exception) {
    return exception.what();
  } catch (...) {
    return "an exception without words";
  }
}

// Whether it came to its end.
template <class Callback>
bool attempt(const Callback& callback) {
  try {
    callback();
    return true;
  } catch (...) {
    if (!onUncaught) throw;
    onUncaught(std::current_exception());
    return false;
  }
}
