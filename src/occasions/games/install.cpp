#include "games/install.h"

#include "core/GuideGate.h"
#include "core/Spinner.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"
#include "events/Event.h"
#include "games/ArmyAssault.h"
#include "games/Assembly.h"
#include "games/GunnerTrain.h"
#include "games/Inspection.h"
#include "games/Pot.h"
#include "games/Quiz.h"

namespace games {
using namespace events;

namespace {
// A level-up may have led the player to its card in the battle room.
template <class Dialog>
void openGuided() {
  showDialog<Dialog>();
  guideGate().nextTiggerGuide();
}

// As `withPictures`, for a request of its own.
void fetchPot(Answer answer) {
  const auto fetch = [answer, spinner = std::make_shared<std::optional<Spinner>>(std::in_place)] {
    PotService::main(answer);
    spinner->reset();
  };
  Stage::current().pictures->load("Resources/pot/bg.jpg", login().life, fetch);
}
}  // namespace

void install() {
  onEvent(ModuleType::GUNNER_TRAIN,
          {.fetch = withPictures(ModuleType::GUNNER_TRAIN, {"Resources/operatingActivities/gunnerTrain/field.jpg"}),
           .open = openGuided<GunnerTrainDialog>,
           .claimed = storeAnew});
  onEvent(ModuleType::ASSEMBLY, {.fetch = withPictures(ModuleType::ASSEMBLY, {"assembly/res/bg.jpg"}),
                                 .module = "assembly",
                                 .open = [] { showDialog<AssemblyDialog>(); },
                                 .claimed = [](const Value&, const Value& reply) { updateAssembly(reply); }});
  onEvent(ModuleType::ARNY_ASSAULT,
          {.open = [] { showDialog<ArmyAssaultDialog>(); },
           .claimed = [](const Value&, const Value& reply) { updateGiftStatus(reply["activity_info"]); }});
  onEvent(ModuleType::INSPECTION, {.fetch = InspectionService::getList, .open = openGuided<InspectionDialog>});
  onEvent(ModuleType::POT, {.fetch = fetchPot, .open = [] { showScreen<PotView>(); }});
  onEvent(ModuleType::QUIZ, {.fetch = withPictures(ModuleType::QUIZ, {"quiz/res/bg.jpg"}),
                             .prepare = [](const Value& info) { model<QuizModel>().initquiz(info); },
                             .module = "quiz",
                             .open = [] { showScreen<QuizView>(); }});
}

}  // namespace games
