// Makes pictures and effects ready before they are shown. Nothing needs that, since whatever is shown is loaded when it
// is missing; but then the player waits for it.
//
// Everything reports exactly once, also when it was ready already or there is none, unless its owner has ended.
#pragma once
#include <functional>
#include <string>

#include "base/Life.h"

namespace CachePoolUtil {

// All pictures that lie in the sheet's folder: "Resources/garage/garage" means those in Resources/garage.
void addPlistAsync(const std::string& name, Life& owner, std::function<void()> ready);
void addJPGAsync(const std::string& name, Life& owner, std::function<void()> ready);
void addArmatureFileAsync(const std::string& name, Life& owner, std::function<void()> ready);  // an effect

}  // namespace CachePoolUtil
