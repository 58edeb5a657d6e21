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
// Kinds of things that each have an id of their own. A thing is new if its id wasn't there before. `field` is the field
// with the thing's kind.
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
    if (Value(type).whole() != AwardType::ENERGY)  // it grows by itself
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
