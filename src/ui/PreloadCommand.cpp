/*
 * Runs a fixed table of loads, whose rows are single pictures, whole folders or effects, and hands
 * the same callback to each row. A folder reports once, after its last picture, so the callback
 * counts rows and not pictures. Afterwards a second list of names is marked to stay in memory.
 */
#include "ui/PreloadCommand.h"

#include <iterator>
#include <memory>

#include "core/Dru.h"
#include "engine/Assets.h"
#include "engine/Effect.h"
#include "engine/Stage.h"

namespace {
// Called exactly once for each load, even if the picture was ready already or doesn't exist.
using Ready = std::function<void()>;

// Has the same signature as pictures() and Effect::load, so that one table can hold all three.
void picture(const std::string& name, Life& owner, Ready ready) {
  Stage::current().pictures->load(name, owner, std::move(ready));
}

// Loads a folder's pictures and calls `ready` with the last answer. With three files the counter
// goes 3, 2, 1, 0, and the third answer calls it.
void pictures(const std::string& folder, Life& owner, Ready ready) {
  auto names = assets().namesIn(folder);
  std::erase_if(names, [](const auto& file) { return !file.ends_with(".png") && !file.ends_with(".jpg"); });
  // Without a picture nothing would ever count down, and the caller would wait for this row for
  // ever.
  if (names.empty()) return ready();
  // The counter is shared because the callbacks may run after this function has returned. It holds
  // the full number before the first load begins, so an answer that comes during the loop can't
  // bring it to 0 too early.
  const auto waiting = std::make_shared<size_t>(names.size());
  for (const std::string& file : names)
    picture(folder + file, owner, [waiting, ready] {
      if (--*waiting == 0) ready();
    });
}

// A folder's name must end with a slash, as pictures() puts the file's name directly behind it.
constexpr std::pair<void (*)(const std::string& name, Life& owner, Ready ready), const char*> kLoads[] = {
    // Everywhere
    {pictures, "Resources/common/frame/"},
    {pictures, "Resources/common/icon/"},
    {pictures, "Resources/common/button/"},
    {pictures, "Resources/common/img/"},
    {pictures, "Resources/common/item/"},
    {pictures, "Resources/common/title/"},
    {pictures, "Resources/common/txt/"},
    // Garage, equipment, formation and storage
    {picture, "Resources/garage/BG_garage.jpg"},
    {pictures, "Resources/garage/"},
    {pictures, "Resources/storage/"},
    // Campaign
    {pictures, "Resources/campaign/"},
    {picture, "Resources/campaign/GK_6.jpg"},
    {picture, "Resources/campaign/GK_38.jpg"},
    {Effect::load, "fx/ui/campaign/ui_fx_bihua"},
    {Effect::load, "fx/ui/campaign/ui_fx_kuangzi"},
    {Effect::load, "fx/ui/campaign/ui_fx_saodang"},
    {Effect::load, "fx/ui/campaign/ui_fx_tubiaojiang"},
    {Effect::load, "fx/ui/campaign/ui_fx_xiangziguang"},
    {Effect::load, "fx/ui/campaign/ui_fx_cqyan"},
    {Effect::load, "fx/ui/campaign/UI_fx_guankajiesuo"},
    // Card draws, battle room, suits of equipment
    {Effect::load, "fx/ui/ui_fx_chouka"},
    {pictures, "Resources/activity/"},
    {picture, "Resources/activity/bg.jpg"},
    {Effect::load, "fx/ui/Flame"},
    // Login
    {pictures, "Resources/login/"},
    // Main city
    {picture, "Resources/main_city/building/main_bg.jpg"},
    {pictures, "Resources/main_city/building/"},
    {pictures, "Resources/main_city/"},
    {pictures, "Resources/operatingActivities/icon/"},
};
// PreloadView finishes at exactly `total` reports: with fewer rows it would wait for ever, with
// more it would go on too early. So a new row needs a new total.
static_assert(std::size(kLoads) == PreloadCommand::total);

// Pictures that everyday screens show without waiting for them. They stay in memory, or a few fights would push them
// out.
constexpr const char* kKept[] = {
    "Resources/common/frame/",      "Resources/common/button/", "Resources/common/img/",
    "Resources/common/bg/dibg.png", "Resources/garage/",        "Resources/extractionCard/card_0001.jpg",

    "Resources/campaign/",          "fx/ui/campaign/",          "fx/ui/Flame.png",
    "Resources/activity/",          "Resources/main_city/",     "Resources/main_city/building/"};
}  // namespace

// The loads belong to `owner`, but the kept pictures to `dru.life`, so they don't depend on the
// screen that started the loading.
void PreloadCommand::start(Life& owner, std::function<void()> callback) {
  for (const auto& [load, name] : kLoads) load(name, owner, callback);
  for (const char* name : kKept) Stage::current().pictures->keep(name, dru.life);
}
