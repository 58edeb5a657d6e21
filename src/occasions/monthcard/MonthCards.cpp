/*
 * Keeps the state of the month cards: it is read from the server's info, advanced by a claim, and
 * joined by the daily awards from the config.
 */
#include "monthcard/MonthCards.h"

#include "core/Config.h"
#include "rules/AwardType.h"

namespace monthcard {

// A card waiting with 30 days becomes Claimed with 29. A lifetime card keeps its days, and a card
// that isn't waiting is left alone, so a repeated call doesn't take off a second day.
void Card::claim() {
  if (!isWaiting()) return;
  if (days && !isLifetime()) --*days;
  status = isLifetime() ? LifetimeClaimed : Claimed;
}

void MonthCards::monthCardInit(const Value& info) {
  for (int number = 1; number <= kCount; ++number) {
    const Value& told = info[std::to_string(number)];
    // Replaces the whole card, so days from an earlier info don't linger when this one names none.
    card(number) = {.status = told["status"].whole(Card::NotBought)};
    if (told["count_down_day"].exists()) card(number).days = told["count_down_day"].whole();
  }
}

Value MonthCards::dailyAward(int number) {
  const Value& row = config("month_card")[number];
  Value awards = Value::list({Value::record({{"type", AwardType::DIAMOND}, {"id", 0}, {"num", row["diamond"]}})});
  for (const Value& award : row["award"].items()) awards.add(award);
  return awards;
}

}  // namespace monthcard
