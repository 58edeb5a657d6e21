// Which modes and events the server offers at the moment, by their module types (rules/modules/): the modes of the
// battle room, the timed events behind the events button, and the events that have an icon of their own in the main
// city.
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
  // Whether an event is on: it stands behind the events button, or the server's last reply listed its icon.
  bool offers(const std::string& name) const;
  // The time at which heroic racing ends, as its icon last told, or 0. It stays known after the icon has gone.
  int64_t endOfRace() const { return endOfRace_; }

  // The red dot or "new" mark of an event behind the events button; hasMarks() tells whether the server has sent any.
  reddot::Mark markOf(const std::string& name) const { return readMark(marks_[name]); }
  reddot::Mark markOfAll() const;
  bool hasMarks() const { return marks_.exists(); }
  static reddot::Mark readMark(const Value& status);  // reads the server's word "new" or "red"

  // Take over the lists that the server has sent: in `data`, `activity_list` holds them by type. updateEvents takes all
  // but the battle room's, and the marks in `activity_list_status`. If `data` has no icons, the former ones stay.
  void updateModes(const Value& data);
  void updateEvents(const Value& data);
  void updateMarks(const Value& data);          // takes only the marks
  void closeActivity(const std::string& name);  // removes an event's icon: the event is over or fully claimed
  void removeEndedRace();                       // other events keep their icons until the server lists them no more
  void removeNoIconActivity(const std::string& name);  // removes an event from the list behind the events button

  static void fetch(Type type, Answer answer, Http::Options options = {});
  static void fetchMarks();  // asks the server for them in the background

 private:
  const Value& list(Type type) const { return lists_[std::to_string(type)]; }

  Value lists_ = Value::record(), marks_;
  int64_t endOfRace_ = 0;
  bool wereIconsTold_ = false;
};

}  // namespace events
