/*
 * Passes pictures and effects on to their loaders, and turns a whole folder into single picture
 * loads that share one counter.
 */
#include "core/CachePoolUtil.h"

#include <memory>

#include "engine/Assets.h"
#include "engine/Effect.h"
#include "engine/Stage.h"

void CachePoolUtil::addPlistAsync(const std::string& name, Life& owner, std::function<void()> ready) {
  // "Resources/garage/garage" gives "Resources/garage/". Without a slash, rfind gives npos, and
  // npos + 1 is 0: the folder is empty.
  const std::string folder = name.substr(0, name.rfind('/') + 1);
  auto names = assets().namesIn(folder);
  std::erase_if(names, [](const auto& file) { return !file.ends_with(".png") && !file.ends_with(".jpg"); });
  if (names.empty()) names.insert("");  // which reports, too
  // The counter holds the full number before the first load begins. If it grew with each load, a
  // picture that reports at once would bring it to 0 too early.
  const auto waiting = std::make_shared<size_t>(names.size());
  for (const std::string& file : names)
    addJPGAsync(folder + file, owner, [waiting, ready] {
      if (--*waiting == 0) ready();
    });
}

void CachePoolUtil::addJPGAsync(const std::string& name, Life& owner, std::function<void()> ready) {
  Stage::current().pictures->load(name, owner, std::move(ready));
}

void CachePoolUtil::addArmatureFileAsync(const std::string& name, Life& owner, std::function<void()> ready) {
  Effect::load(name, owner, std::move(ready));
}
