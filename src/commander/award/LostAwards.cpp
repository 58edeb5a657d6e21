#include "award/LostAwards.h"

#include <utility>

#include "award/AwardCommand.h"
#include "core/BaseModel.h"
#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "ui/Renewal.h"

namespace award {

namespace {
// Things of which each single one has an id of its own. The player has won a thing if its id stands in `part` of his
// holdings now and didn't before. `field` is the field that tells which tank, gear or passenger it is.
constexpr struct {
  const char *part, *field;
  int type;
} kSingleThings[] = {{"tanks", "tank_id", AwardType::TANK},
                     {"gear", "equip_id", AwardType::EQUIP},
                     {"passengers", "pass_id", AwardType::PASSENGER}};

Value gained(const Value& before, const Value& after) {
  Value awards = Value::list();
  const auto add = [&awards](int type, const Value& id, int64_t num) {
    if (num > 0) awards.add(Value::record({{"type", type}, {"id", id}, {"num", num}}));
  };
  for (const auto& [part, field, type] : kSingleThings)
    for (const auto& [uniqueId, thing] : after[part].fields())
      if (before[part].isRecord() && !before[part][uniqueId].exists()) add(type, thing[field], 1);
  for (const auto& [id, count] : after["items"].fields())
    add(AwardType::STORAGE, Value(id).whole(), count.whole() - before["items"][id].whole());
  for (const auto& [type, currency] : config("currency").fields()) {
    const std::string key = currency["key"].text();
    if (Value(type).whole() != AwardType::ENERGY)  // energy also grows by itself, so more of it needn't be a prize
      add(int(Value(type).whole()), 0, after["currencies"][key].whole() - before["currencies"][key].whole());
  }
  return awards;
}

void showWhatComes() {
  static EventUtil::Handle listener;
  if (!listener.expired()) return;  // after two lost draws, one renewal shows both prizes
  listener = EventUtil::add(Renewal::DONE, login().life, [before = holdings()](const Value&) {
    EventUtil::remove(std::exchange(listener, {}));
    AwardCommand::show(gained(before, holdings()));
  });
}
}  // namespace

Answer shownIfLost(Answer answer) {
  answer.ioError = [told = std::move(answer.ioError)] {
    showWhatComes();
    if (told) told();
  };
  return answer;
}

}  // namespace award
