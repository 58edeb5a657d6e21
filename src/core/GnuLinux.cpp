#include "core/GnuLinux.h"

#include <backtrace.h>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <malloc.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <span>

#include "base/Text.h"

namespace {
// What this thread threw last, and where. By the time an exception is caught, the calls that led to it are gone.
constexpr int kDeepest = 16;
thread_local const void* thrownLast = nullptr;
thread_local void* callsOfThrow[kDeepest];
thread_local std::span<void*> callsFromThrower;

// The file's name from the project's root, wherever that lay when it was compiled.
std::string_view placeOf(std::string_view file) {
  for (const char* folder : {"/tests/", "/src/", "/standin/", "/engine/", "/base/", "/rules/"})
    if (const size_t start = file.rfind(folder); start != file.npos) return file.substr(start + 1);
  return file;
}

int addCall(void* trace, uintptr_t, const char* file, int line, const char* function) {
  if (!file || !function) return 0;  // a call in a library
  const std::unique_ptr<char, decltype(&std::free)> plain(abi::__cxa_demangle(function, nullptr, nullptr, nullptr),
                                                          std::free);
  const std::string name = plain ? plain.get() : function;
  if (!std::string_view(file).starts_with("/usr/"))
    *static_cast<std::string*>(trace) += fillIn("\n\t%s:%d %s", placeOf(file), line, name.substr(0, name.find('(', 1)));
  return 0;
}

// Whether the noted calls belong to this error. The error may come from another thread, or have been kept while others
// were thrown.
bool wasThrownLast(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& exception) {
    return dynamic_cast<const void*>(&exception) == thrownLast;
  } catch (...) {
    return false;
  }
}
}  // namespace

// Every `throw` passes here, also those of libraries, and goes on to the language's own routine, or to the sanitizer's
// that stands before it. This needs the C++ library to be linked dynamically.
extern "C" void __cxxabiv1::__cxa_throw(void* error, std::type_info* type, void (*destroy)(void*)) {
  static const auto proceed = reinterpret_cast<decltype(&__cxa_throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
  thrownLast = error;
  // The trace begins with the function that threw: this routine is left out, and so is a sanitizer's around
  // `backtrace`.
  void** const end = callsOfThrow + backtrace(callsOfThrow, kDeepest);
  callsFromThrower = {std::find(callsOfThrow, end, __builtin_return_address(0)), end};
  proceed(error, type, destroy);
  std::abort();
}

std::string traceOf(const std::exception_ptr& error) {
  if (!wasThrownLast(error)) return "";
  const auto ignore = [](void*, const char*, int) {};
  static backtrace_state* const program = backtrace_create_state(nullptr, false, ignore, nullptr);
  std::string trace;
  for (void* call : callsFromThrower)  // each is the address behind a call
    backtrace_pcinfo(program, reinterpret_cast<uintptr_t>(call) - 1, addCall, ignore, &trace);
  return trace;
}

void keepPicturesOutOfHeap() { mallopt(M_MMAP_THRESHOLD, 256 << 10); }

void openInBrowser(std::string page) {
  std::string words[] = {"setsid", "--fork", "xdg-open", std::move(page)};
  char* command[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
  if (pid_t child; !posix_spawnp(&child, command[0], &files, nullptr, command, environ)) waitpid(child, nullptr, 0);
  posix_spawn_file_actions_destroy(&files);
}
