// Delays other news of a reply, such as a new level, while a screen shows what the player has won by it: an award's
// dialog, the runs of a raid, drawn cards. The news follows when he has left that screen:
//
//   model<Winnings>().areShownOn(node());                // in the screen's constructor
//   model<Winnings>().after([this] { showNextLevel(); });
#pragma once
#include <functional>
#include <vector>

#include "core/BaseModel.h"
#include "engine/Node.h"
#include "engine/Timetable.h"

namespace award {

class Winnings : public BaseModel {
 public:
  void areShownOn(Node& screen) { screens_.emplace_back(screen); }
  bool areSeen() const;
  // Calls `news` once no screen shows winnings any more, and never before all features have taken the reply.
  void after(std::function<void()> news);

 private:
  void tell();

  std::vector<Ref<>> screens_;
  std::vector<std::function<void()>> news_;
  Timetable::Handle look_;
};

}  // namespace award
