// What features tell when they are installed: doors, steps, kinds of award. Each key has one owner, and a second one
// stops the start:
//
//   Registry<std::string, Opener> doors("door");
//   doors.add("mail", openMail);
//   doors.add("mail", openChat);  // throws: the door mail is registered twice
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "base/Life.h"

struct RegisteredTwice : std::logic_error {
  RegisteredTwice(std::string_view what, std::string_view name)
      : logic_error("the " + std::string(what) + " " + std::string(name) + " is registered twice") {}
};

// The life of all registrations: their entries are gone when it ends.
inline std::optional<Life> registrations(std::in_place);

// For tests, which install features again and again.
inline void forgetRegistrations() { registrations.emplace(); }

template <class Key, class Entry>
class Registry {
 public:
  explicit Registry(const char* what) : what_(what) {}

  void add(const Key& key, Entry entry) {
    if (!entries().try_emplace(key, std::move(entry)).second) throw RegisteredTwice(what_, nameOf(key));
  }

  const Entry* find(const auto& key) {  // nothing for a key without an owner
    const auto found = entries().find(key);
    return found == entries_.end() ? nullptr : &found->second;
  }
  const auto& all() { return entries(); }  // in the order of their keys

 private:
  std::map<Key, Entry, std::less<>>& entries() {
    if (since_.ended()) entries_.clear(), since_ = registrations->watch();
    return entries_;
  }

  static std::string nameOf(const Key& key) {
    if constexpr (std::is_enum_v<Key>)
      return enumerator(key, std::make_index_sequence<64>());
    else if constexpr (std::is_integral_v<Key>)
      return std::to_string(key);
    else
      return key;
  }

  // The name of an enumerator is known to the compiler alone, which tells it in this function's signature: "[with auto
  // key = LoginStep::Garage]".
  template <auto key>
  static std::string_view spelled() {
    std::string_view signature = __PRETTY_FUNCTION__;
    signature.remove_prefix(signature.find("key = ") + 6);
    return signature.substr(0, signature.find_first_of(";]"));
  }
  template <size_t... numbers>
  static std::string enumerator(Key key, std::index_sequence<numbers...>) {
    const std::string_view names[] = {spelled<Key(numbers)>()...};
    return size_t(key) < std::size(names) ? std::string(names[size_t(key)]) : std::to_string(size_t(key));
  }

  const char* what_;
  Life::Watch since_;
  std::map<Key, Entry, std::less<>> entries_;
};
