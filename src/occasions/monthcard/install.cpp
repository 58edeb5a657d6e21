/*
 * Registers the month card event: its info fills the MonthCards model, a claim advances the card
 * whose number was sent as "id", and opening it shows MainDialog.
 */
#include "events/Event.h"
#include "monthcard/MainDialog.h"
#include "monthcard/MonthCards.h"
#include "rules/modules/Occasions.h"

namespace monthcard {

void install() {
  events::onEvent(
      ModuleType::MONTH_CARD,
      {.prepare = [](const Value& info) { model<MonthCards>().monthCardInit(info); },
       .layouts = {"csd/view/monthCard/MainDialog"},
       .open = [] { showDialog<MainDialog>(); },
       .claimed = [](const Value& p, const Value&) { model<MonthCards>().card(int(p["id"].whole())).claim(); },
       .taken =
           [] {
             // One entry for each card, 1 if it is claimed and 0 if not: with the first card
             // claimed, "1" is 1 and "2" is 0.
             Value taken = Value::record();
             for (int number = 1; number <= MonthCards::kCount; ++number)
               taken[std::to_string(number)] = int(model<MonthCards>().card(number).isClaimed());
             return taken;
           }});
}

}  // namespace monthcard
