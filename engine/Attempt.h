// Each callback that the engine makes into the game is an attempt: an exception that nobody caught ends that callback
// alone, and the game goes on.
#pragma once
#include <exception>
#include <functional>
#include <string>

// Called with each exception that a callback threw. Where it isn't set, as in most tests, the exception goes on to
// whoever runs the stage.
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

// Calls `callback`; false if it threw.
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
