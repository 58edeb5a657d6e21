#include "race/install.h"

#include "events/Event.h"
#include "race/MainView.h"

namespace race {

void install() {
  events::onEvent(Race::kName, {.fetch = [](Answer answer) { GreatestRaceService::get(answer, true); },
                                .module = Race::kName,
                                .open = [] { showScreen<MainView>(); }});
}

}  // namespace race
