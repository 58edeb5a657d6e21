/*
 * Keeps the lists of running activities and their marks, and tells listeners when they change.
 * `lists_` is a record whose keys are the numbers of the types, written as text. `fetch` asks the
 * server for one list and brings the reply into the form that `refresh` expects; `refresh` stores
 * it and dispatches ACTIVITY_REFRESH.
 */
#include "events/ActivityLists.h"

#include <algorithm>

#include "core/EventUtil.h"

namespace events {
using namespace reddot;

// A list may be an array or a record, and an array's entries may be names or records keyed by
// name. Thus ["a", {"b": 1}] gives a and b, and {"c": 1} gives c.
std::vector<std::string> ActivityLists::names(Type type) const {
  std::vector<std::string> names;
  for (const Value& entry : list(type).items()) {
    if (entry.isText()) names.push_back(entry.text());
    for (const auto& [name, more] : entry.fields()) names.push_back(name);
  }
  for (const auto& [name, more] : list(type).fields()) names.push_back(name);
  return names;
}

bool ActivityLists::offers(const std::string& name) const {
  const auto events = names(Events);
  return ofIcon(name).exists() || std::ranges::count(events, name) > 0;
}

Mark ActivityLists::readMark(const Value& status) {
  if (status.text() == "new") return Mark::New;
  return mark(status.text() == "red");
}

Mark ActivityLists::markOfAll() const {
  Mark all = Mark::None;
  // The highest mark wins by the order of Mark's values; without marks the result is None.
  for (const auto& [name, status] : marks_.fields()) all = std::max(all, readMark(status));
  return all;
}

void ActivityLists::refresh(Type type, const Value& data) {
  const Value& lists = data["activity_list"];
  if (type == Icons) lists_[std::to_string(Events)] = lists[std::to_string(Events)];
  lists_[std::to_string(type)] = lists[std::to_string(type)];
  // Marks are replaced as a whole, but data without them leaves the old ones standing.
  if (const Value& marks = data["activity_list_status"]; marks.exists()) marks_ = marks;
  EventUtil::dispatch(EventUtil::ACTIVITY_REFRESH);
}

void ActivityLists::closeActivity(const std::string& name) {
  // Changes only the list kept here; the server isn't asked.
  lists_[std::to_string(Icons)].remove(name);
  EventUtil::dispatch(EventUtil::ACTIVITY_REFRESH);
}

void ActivityLists::fetch(Type type, Answer answer) {
  const auto take = [type](const Value& reply) {
    Value data = reply;
    // This reply holds the bare list, while `refresh` looks for it under the type's number, so it
    // is wrapped first.
    data["activity_list"] = Value::record({{std::to_string(type), reply["activity_list"]}});
    model<ActivityLists>().refresh(type, data);
  };
  Http::send("Activity.getList", Value::record({{"type", int(type)}}), take, std::move(answer));
}

void ActivityLists::getInfo(std::string_view name, Answer answer) {
  Http::send("Activity.getInfo", Value::record({{"activity_name", std::string(name)}}), {}, std::move(answer));
}

}  // namespace events
