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
  Value attemptsAt(const std::string& name) const;  // left today in a mode of the battle room; some don't count them
  bool offers(const std::string& name) const;       // behind the events button, or as an icon if told together
  // When an icon's event ends, as last told; it is remembered after the icon has gone.
  const Value& uptimeOf(const std::string& name) const { return uptimes_[name]; }

  // Which events behind the button want to be looked at, and whether the server has told at all.
  reddot::Mark markOf(const std::string& name) const { return readMark(marks_[name]); }
  reddot::Mark markOfAll() const;
  bool hasMarks() const { return marks_.exists(); }
  static reddot::Mark readMark(const Value& status);  // "new" or "red"

  // From a record that holds `activity_list`, by type, and `activity_list_status`. Of the icons' list the events' one
  // is a part, too: they always change together.
  void refresh(Type type, const Value& data);
  void refreshAll(const Value& reply);          // which may leave out the icons
  void closeActivity(const std::string& name);  // its icon, once there is nothing more to gain
  void removeEndedIcons();
  void removeNoIconActivity(const std::string& name);  // from behind the events button

  static void fetch(Type type, Answer answer);
  // Unseen by the player; all of it when other events may be on offer.
  static void fetchMarks();
  static void fetchAll();

 private:
  const Value& list(Type type) const { return lists_[std::to_string(type)]; }

  Value lists_ = Value::record(), marks_, uptimes_;
  bool wereIconsTold_ = false;
};

}  // namespace events
