/*
 * Holds the server's lists in one record keyed by the type's number as text, with the marks beside
 * it. The update methods write them, and the readers look them up by the same key. updateModes,
 * updateEvents and closeActivity announce a change with ACTIVITY_REFRESH, while fetchMarks leaves
 * the lists alone and lets RedDotCommand pass on the marks.
 */
#include "events/ActivityLists.h"

#include <algorithm>

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/ServerClock.h"
#include "rules/modules/Occasions.h"

namespace events {
using namespace reddot;

namespace {
bool canShare() { return dru.product == "lumo" || dru.product == "develop" || dru.product == "local"; }

void askUnseen(const Value& p, std::function<void(const Value& reply)> take) {
  Http::ask("Activity.getList", p, std::move(take), {},
            {.showLoading = false, .essentials = {"activity_list"}, .isSilent = true, .isRepeated = false});
}
}  // namespace

// The list may come in several shapes: texts, records whose field names are the names, or one
// record for the whole, which the last loop reads. A name that occurs twice is returned twice.
std::vector<std::string> ActivityLists::names(Type type) const {
  std::vector<std::string> names;
  for (const Value& entry : list(type).items()) {
    if (entry.isText()) names.push_back(entry.text());
    for (const auto& [name, more] : entry.fields()) names.push_back(name);
  }
  for (const auto& [name, more] : list(type).fields()) names.push_back(name);
  return names;
}

// The first entry that has `times` for the mode wins. A count of 0 exists too, so it is returned
// and stays distinct from the empty value.
Value ActivityLists::attemptsAt(const std::string& name) const {
  for (const Value& entry : list(BattleRoom).items())
    if (entry[name]["times"].exists()) return entry[name]["times"];
  return {};
}

bool ActivityLists::offers(const std::string& name) const {
  const auto events = names(Events);
  // The icons of an earlier reply are kept when a new one brings none, so without the flag a
  // leftover icon would count as an event that is on.
  return (wereIconsTold_ && list(Icons)[name].exists()) || std::ranges::count(events, name) > 0;
}

Mark ActivityLists::readMark(const Value& status) {
  if (status.text() == "new") return Mark::New;
  return mark(status.text() == "red");
}

// Relies on the order of the values of Mark; without marks the result is None.
Mark ActivityLists::markOfAll() const {
  Mark all = Mark::None;
  for (const auto& [name, status] : marks_.fields()) all = std::max(all, readMark(status));
  return all;
}

void ActivityLists::updateModes(const Value& data) {
  lists_[std::to_string(BattleRoom)] = data["activity_list"][std::to_string(BattleRoom)];
  EventUtil::dispatch(EventUtil::ACTIVITY_REFRESH);
}

void ActivityLists::updateEvents(const Value& data) {
  const Value& lists = data["activity_list"];
  lists_[std::to_string(Events)] = lists[std::to_string(Events)];
  // Must come after the new list is stored, which would otherwise bring the event back.
  if (!canShare()) removeNoIconActivity(ModuleType::ACHIEVE_SHARE);
  // Unlike updateMarks, this takes over a missing field too, and hasMarks() is false from then on.
  marks_ = data["activity_list_status"];
  const Value& icons = lists[std::to_string(Icons)];
  wereIconsTold_ = icons.exists();
  if (wereIconsTold_) lists_[std::to_string(Icons)] = icons;
  if (const Value& race = list(Icons)[ModuleType::HEROIC_RACING]; race.exists()) endOfRace_ = race["uptime"].whole();
  EventUtil::dispatch(EventUtil::ACTIVITY_REFRESH);
}

void ActivityLists::updateMarks(const Value& data) {
  if (data["activity_list_status"].exists()) marks_ = data["activity_list_status"];
}

void ActivityLists::closeActivity(const std::string& name) {
  lists_[std::to_string(Icons)].remove(name);
  EventUtil::dispatch(EventUtil::ACTIVITY_REFRESH);
}

void ActivityLists::removeEndedRace() {
  const int64_t end = list(Icons)[ModuleType::HEROIC_RACING]["uptime"].whole();
  // An end of 0 means that no race or no end is known, so nothing is removed.
  if (end && !secondsUntil(end)) closeActivity(ModuleType::HEROIC_RACING);
}

// Rebuilds the list from bare names, so whatever else its entries held is dropped. It announces
// nothing; updateEvents does so afterwards.
void ActivityLists::removeNoIconActivity(const std::string& name) {
  Value others = Value::list();
  for (const std::string& other : names(Events))
    if (other != name) others.add(other);
  lists_[std::to_string(Events)] = others;
}

void ActivityLists::fetchMarks() {
  askUnseen(Value::record({{"type", int(Events)}}), [](const Value& reply) {
    model<ActivityLists>().marks_ = reply["activity_list_status"];
    RedDotCommand::emitAll();
  });
}

void ActivityLists::fetch(Type type, Answer answer, Http::Options options) {
  const auto take = [type](const Value& reply) {
    Value data = reply;
    // This reply holds the bare list, but the update methods expect lists by type. For the battle
    // room it is moved below the key "1".
    data["activity_list"] = Value::record({{std::to_string(type), reply["activity_list"]}});
    auto& lists = model<ActivityLists>();
    type == BattleRoom ? lists.updateModes(data) : lists.updateEvents(data);
  };
  options.essentials = {"activity_list"};
  Http::ask("Activity.getList", Value::record({{"type", int(type)}}), take, std::move(answer), std::move(options));
}

}  // namespace events
