// The assembly call: six cards lie face down. The one that the player taps shows the prize that the server drew, then
// the others show what else there was, and all are laid down again.
#pragma once
#include <functional>
#include <vector>

#include "engine/Label.h"
#include "ui/BaseDialog.h"
#include "ui/Countdown.h"

namespace games {

void updateAssembly(const Value& reply);  // after a tap on a card: the whole reply becomes the event's record
// All awards of the table `assembly_award` but that of `wonRow`, in the table's order but starting at a row that `lot`
// picks.
std::vector<Value> getAssOtherAward(int64_t wonRow, int64_t lot);

class AssemblyDialog : public BaseDialog {
 public:
  AssemblyDialog();

 private:
  void refresh() override;
  void updateTime(int64_t secondsLeft);

  void pick(int number);
  void showPrize(int number, const Value& call);  // `call` is the server's reply
  void showOthers(int picked, const Value& call);
  void turnOver(int number, const Value& awards, std::function<void()> turned = {});
  void reset();
  Node& card(int number) { return InjectView("card_" + std::to_string(number)); }

  Node& faces = InjectView("faces");
  Countdown timeLeft_{[this](int64_t seconds) { updateTime(seconds); }};
  bool isRevealing_ = false;
};

}  // namespace games
