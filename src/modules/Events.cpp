/*
 * Registers listeners through EventUtil for BaseEvent, and keeps a separate table for
 * EventEmitter, by object and then by event name. The two ways don't meet: what one sends, the
 * other's listeners don't hear.
 */
#include "modules/Events.h"

#include <map>

void BaseEvent::add(std::string_view name, std::function<void(const Value&)> callback) {
  listener_ = EventUtil::add(name, life_, std::move(callback));
}

namespace {
// The objects' addresses serve only as keys and are never followed.
auto& listeners() {
  static std::map<const void*, std::map<std::string, EventEmitter::Listener>> listeners;
  return listeners;
}
}  // namespace

void EventEmitter::on(const void* object, const std::string& event, Listener listener) {
  listeners()[object][event] = std::move(listener);
}

void EventEmitter::emit(const void* object, const std::string& event, const Value& arguments) {
  const auto all = listeners();  // a copy, as a callback may add or remove listeners
  const auto tell = [&](const auto& ofOne) {
    const auto found = ofOne.find(event);
    // An empty function counts as no listener, so the event then goes to the others.
    if (found == ofOne.end() || !found->second) return false;
    found->second(arguments);
    return true;
  };
  if (const auto own = all.find(object); own != all.end() && tell(own->second)) return;
  for (const auto& [other, ofOther] : all) tell(ofOther);
}

void EventEmitter::removeListener(const void* object) { listeners().erase(object); }
