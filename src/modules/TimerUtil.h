// Timers by name, for the battles of downloaded modules. While a timer runs, `create` with its name does nothing. So a
// battle that names the timer of each burst of shots after the tank never lets a tank fire two bursts at once. The
// timers follow the stage clock and end with their owner.
#pragma once
#include <functional>
#include <string>

#include "base/Life.h"

namespace TimerUtil {

// Calls back every `interval` seconds until the timer is removed.
void create(const std::string& name, const Life& owner, float interval, std::function<void(float passed)> callback);
// Calls back `times` times, or for ever with 0; the callback gets the call's number, from 1. The name is free again one
// interval after the last call.
void create(const std::string& name, const Life& owner, float interval, int times,
            std::function<void(int number)> callback);

void remove(const std::string& name);
bool check(const std::string& name);  // whether a timer of this name runs

}  // namespace TimerUtil
