/*
 * Registers six game events with the event system. Each entry is keyed by its module type and
 * names the layouts it needs and the function that opens its dialog or screen. Some entries also
 * say how their data is obtained and what to do with the reply to a claim.
 */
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
  onEvent(ModuleType::GUNNER_TRAIN, {.layouts = {"csd/view/operatingActivities/gunnerTrain/GunnerTrainDialog"},
                                     .open = [] { showDialog<GunnerTrainDialog>(); },
                                     .claimed = storeAnew});
  onEvent(ModuleType::ASSEMBLY, {.module = "assembly",
                                 .layouts = {"assembly/ui/AssemblyDialog"},
                                 .open = [] { showDialog<AssemblyDialog>(); },
                                 .claimed = [](const Value&, const Value& reply) { updateAssembly(reply); }});
  onEvent(ModuleType::ARNY_ASSAULT,
          {.layouts = {"csd/view/operatingActivities/armyAssault/ArmyAssaultDialog"},
           .open = [] { showDialog<ArmyAssaultDialog>(); },
           .claimed = [](const Value&, const Value& reply) { updateGiftStatus(reply["activity_info"]); }});
  onEvent(ModuleType::INSPECTION, {.fetch = InspectionService::getList,
                                   .layouts = {"csd/view/inspection/InspectionDialog"},
                                   .open = [] { showDialog<InspectionDialog>(); }});
  // No `claimed` here: PotService::getAward() itself updates the model and credits the prize.
  onEvent(ModuleType::POT,
          {.fetch = PotService::main, .layouts = {"csd/view/pot/PotView"}, .open = [] { showScreen<PotView>(); }});
  // initquiz() takes the whole state from the event's record, while a later claim passes on just
  // the reply's `quiz` part.
  onEvent(ModuleType::QUIZ,
          {.prepare = [](const Value& info) { model<QuizModel>().initquiz(info); },
           .module = "quiz",
           .layouts = {"quiz/ui/MainDialog"},
           .open = [] { showScreen<QuizView>(); },
           .claimed = [](const Value&, const Value& reply) { model<QuizModel>().updateQuiz(reply["quiz"]); }});
}

}  // namespace games
