#include "events/Event.h"
#include "games/ArmyAssault.h"
#include "games/Assembly.h"
#include "games/GunnerTrain.h"
#include "games/Inspection.h"
#include "games/Pot.h"
#include "games/Quiz.h"
#include "rules/modules/Occasions.h"

namespace games {
using namespace events;

void install() {
  onEvent(ModuleType::GUNNER_TRAIN,
          {.fetch = withPictures(ModuleType::GUNNER_TRAIN, {"Resources/operatingActivities/gunnerTrain/field.jpg"}),
           .open = [] { showDialog<GunnerTrainDialog>(); },
           .claimed = storeAnew});
  onEvent(ModuleType::ASSEMBLY, {.fetch = withPictures(ModuleType::ASSEMBLY, {"assembly/res/bg.jpg"}),
                                 .module = "assembly",
                                 .open = [] { showDialog<AssemblyDialog>(); },
                                 .claimed = [](const Value&, const Value& reply) { updateAssembly(reply); }});
  onEvent(ModuleType::ARNY_ASSAULT,
          {.open = [] { showDialog<ArmyAssaultDialog>(); },
           .claimed = [](const Value&, const Value& reply) { updateGiftStatus(reply["activity_info"]); }});
  onEvent(ModuleType::INSPECTION,
          {.fetch = InspectionService::getList, .open = [] { showDialog<InspectionDialog>(); }});
  onEvent(ModuleType::POT,
          {.fetch = withPictures(PotService::main, {"Resources/pot/bg.jpg"}), .open = [] { showScreen<PotView>(); }});
  onEvent(ModuleType::QUIZ,
          {.fetch = withPictures(ModuleType::QUIZ, {"quiz/res/bg.jpg"}),
           .prepare = [](const Value& info) { model<QuizModel>().initquiz(info); },
           .module = "quiz",
           .open = [] { showScreen<QuizView>(); },
           .claimed = [](const Value&, const Value& reply) { model<QuizModel>().updateQuiz(reply["quiz"]); }});
}

}  // namespace games
