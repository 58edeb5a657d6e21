// What the server offers at the moment, told by module types: the modes of the battle room, the timed events behind the
// events button, and the events that have an icon of their own in the main city.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "core/Http.h"
#include "reddot/RedDotCommand.h"

namespace events {

class ActivityLists : public BaseModel {
 public:
  enum Type { BattleRoom = 1, Events, Icons };

  std::vector<std::string> names(Type type) const;  // in the server's order
  Value attemptsAt(const std::string& name) const;  // attempts left today in a mode; empty where none are counted
  bool offers(const std::string& name) const;       // behind the events button, or an icon that the last reply listed
  // When an event with an icon ends, as the server last said; it is remembered after the icon has gone.
  const Value& uptimeOf(const std::string& name) const { return uptimes_[name]; }

  // The red dot or "new" mark of an event behind the events button; hasMarks() tells whether the server has sent any.
  reddot::Mark markOf(const std::string& name) const { return readMark(marks_[name]); }
  reddot::Mark markOfAll() const;
  bool hasMarks() const { return marks_.exists(); }
  static reddot::Mark readMark(const Value& status);  // "new" or "red"

  // Takes lists from a record that holds `activity_list`, by type, and `activity_list_status`. For the type Events or
  // Icons it takes both these lists. If the record has no icons, the former ones stay.
  void refresh(Type type, const Value& data);
  void closeActivity(const std::string& name);  // removes an event's icon once it is over or all is claimed
  void removeEndedIcons();
  void removeNoIconActivity(const std::string& name);  // takes an event from behind the events button

  static void fetch(Type type, Answer answer);
  // Fetch in the background: the marks alone, or all lists when other events may be on offer.
  static void fetchMarks();
  static void fetchAll();

 private:
  const Value& list(Type type) const { return lists_[std::to_string(type)]; }

  Value lists_ = Value::record(), marks_, uptimes_;
  bool wereIconsTold_ = false;
};

}  // namespace events
