/*
 * Registers the race with the events: how its data is fetched and which screen it opens.
 */
#include "race/install.h"

#include "engine/Stage.h"
#include "events/Event.h"
#include "race/MainView.h"

namespace race {

namespace {
void fetch(Answer answer) {
  // Started before the request, so both run side by side; the answer doesn't wait for the picture.
  Stage::current().pictures->load("greatest_race/res/bg.jpg", login().life, {});  // while the server answers
  GreatestRaceService::get(std::move(answer), true);
}
}  // namespace

void install() {
  events::onEvent(Race::kName, {.fetch = fetch, .module = Race::kName, .open = [] { showScreen<MainView>(); }});
}

}  // namespace race
