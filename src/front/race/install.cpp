/*
 * Registers the race as an event: its state is fetched through GreatestRaceService, and opening it
 * shows MainView.
 */
#include "events/Event.h"
#include "race/MainView.h"

namespace race {

namespace {
void fetch(Answer answer) { GreatestRaceService::get(std::move(answer), true); }
}  // namespace

void install() {
  events::onEvent(Race::kName,
                  {.fetch = fetch, .module = Race::kName, .layouts = {"greatest_race/ui/MainView"}, .open = [] {
                     showScreen<MainView>();
                   }});
}

}  // namespace race
