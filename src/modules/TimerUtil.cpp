/*
 * Keeps the handles of stage clock timers in one map by name. The counted form wraps its callback
 * and goes through the plain one, so both share the same names.
 */
#include "modules/TimerUtil.h"

#include <map>

#include "engine/Stage.h"

namespace {
std::map<std::string, Timetable::Handle>& timers() {
  static std::map<std::string, Timetable::Handle> timers;
  return timers;
}
}  // namespace

void TimerUtil::create(const std::string& name, const Life& owner, float interval,
                       std::function<void(float)> callback) {
  // An entry whose timer has ended with its owner doesn't block the name; its handle is replaced.
  if (!check(name)) timers()[name] = Stage::current().clock.every(owner, interval, std::move(callback));
}

void TimerUtil::create(const std::string& name, const Life& owner, float interval, int times,
                       std::function<void(int)> callback) {
  // `number` lives in the closure, so each new timer counts from 1. With `times` 3 the callback
  // hears 1, 2 and 3, and the fourth tick frees the name.
  create(name, owner, interval, [name, times, callback = std::move(callback), number = 0](float) mutable {
    if (times > 0 && number >= times) return remove(name);
    callback(++number);
  });
}

void TimerUtil::remove(const std::string& name) {
  if (const auto timer = timers().extract(name)) timer.mapped().stop();
}

bool TimerUtil::check(const std::string& name) {
  const auto timer = timers().find(name);
  return timer != timers().end() && timer->second.isRunning();
}
