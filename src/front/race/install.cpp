#include "events/Event.h"
#include "race/MainView.h"
#include "ui/LargePictures.h"

namespace race {

namespace {
void fetch(Answer answer) { GreatestRaceService::get(std::move(answer), true); }

// The background picture comes with the module's package, so it can't be loaded earlier.
void open() {
  afterPictures({"greatest_race/res/bg.jpg"}, [] { showScreen<MainView>(); });
}
}  // namespace

void install() { events::onEvent(Race::kName, {.fetch = fetch, .module = Race::kName, .open = open}); }

}  // namespace race
