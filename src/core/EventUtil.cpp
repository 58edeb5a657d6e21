#include "core/EventUtil.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/Attempt.h"

struct EventUtil::Listener {
  Life::Watch owner;
  std::function<void(const Value&)> callback;
  int fixedPriority;
  int64_t born;  // the round in which it was added
  bool removed = false;
  bool isDeaf() const { return removed || owner.ended(); }
};

namespace {
// An outermost event and all that listeners dispatch during it are one round. A listener that is added during a round
// hears the next one.
int64_t currentRound = 0;
int depth = 0;

struct Dispatching {
  Dispatching() {
    if (!depth++) ++currentRound;
  }
  ~Dispatching() { --depth; }  // also when a listener throws
};

using Listeners = std::vector<std::shared_ptr<EventUtil::Listener>>;
std::map<std::string, Listeners, std::less<>>& listeners() {
  static std::map<std::string, Listeners, std::less<>> all;
  return all;
}
}  // namespace

EventUtil::Handle EventUtil::add(std::string_view name, const Life& owner, std::function<void(const Value&)> callback,
                                 int fixedPriority) {
  auto listener = std::make_shared<Listener>(Listener{owner.watch(), std::move(callback), fixedPriority, currentRound});
  Listeners& all = listeners()[std::string(name)];
  std::erase_if(all, [](const auto& other) { return other->isDeaf(); });
  all.insert(std::ranges::upper_bound(all, fixedPriority, {}, &Listener::fixedPriority), listener);
  return listener;
}

void EventUtil::remove(const Handle& handle) {
  if (auto listener = handle.lock()) listener->removed = true;
}

void EventUtil::dispatch(std::string_view name, const Value& usedata) {
  auto found = listeners().find(name);
  if (found == listeners().end()) return;
  const Dispatching round;
  const Listeners hearing = found->second;
  for (const auto& listener : hearing)
    if (!listener->isDeaf() && listener->born < currentRound) attempt([&] { listener->callback(usedata); });
}
