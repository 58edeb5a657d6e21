// The pot: at meal times the commander eats a chicken for vitality. Then five pots are dealt, their prizes drop in,
// they are shuffled, and he opens one. The server keeps the meal times and draws the prize; a cook tells the player
// what comes next.
#pragma once
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "ui/BaseScene.h"
#include "ui/BaseView.h"

namespace games {

struct PotModel : BaseModel {
  enum Status { NoMeal, Served, Eaten, Drawn };
  void update(const Value& reply);  // fields that the reply lacks stay as they are

  int64_t status = NoMeal;
  Value list;  // the prizes, from the left pot on
};

namespace PotService {
void main(Answer answer);
void eat(Answer answer);
void getAward(Answer answer);  // credits the prize
}  // namespace PotService

class PotPoint;

class PotView : public BaseView {
 public:
  PotView();

 private:
  enum class Pots { Stacked, Dealing, Dealt, Shuffling, Shuffled };

  void refresh() override;
  void say(TextId line);

  void eat();
  void goOn();  // called by a tap on the background: takes the next step, or leaves
  void deal();
  void shuffle();
  void getAward(PotPoint& pot);

  Node& chicken = InjectView("chicken");
  Label& sayContent = InjectView<Label>("sayContent1");
  std::vector<PotPoint*> pots_;
  Pots phase_ = Pots::Stacked;
};

}  // namespace games
