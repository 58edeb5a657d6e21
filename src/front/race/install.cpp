#include "race/install.h"

#include "core/Spinner.h"
#include "engine/Stage.h"
#include "events/Event.h"
#include "race/MainView.h"

namespace race {

namespace {
void fetch(Answer answer) { GreatestRaceService::get(std::move(answer), true); }

// The ground comes with the package, so it can't be ordered sooner. Reading it would hold up the first frame.
void open() {
  Stage::current().pictures->load("greatest_race/res/bg.jpg", login().life,
                                  [spinner = std::make_shared<std::optional<Spinner>>(std::in_place)] {
                                    spinner->reset();
                                    showScreen<MainView>();
                                  });
}
}  // namespace

void install() { events::onEvent(Race::kName, {.fetch = fetch, .module = Race::kName, .open = open}); }

}  // namespace race
