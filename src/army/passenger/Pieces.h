// The parts of which the passengers' screens are built.
#pragma once
#include <functional>

#include "passenger/PassengerModel.h"
#include "ui/BaseView.h"

namespace passenger {

// A passenger's small portrait with his post and level, or an empty seat.
class PassengerCell : public BaseView {
 public:
  PassengerCell() : BaseView("passenger/ui/Cell") {}
  void render(const PassengerPtr& passenger, bool isChosen = false, const std::string& vacancy = "");
  PassengerPtr shown() const { return shown_; }

  Node& frame = InjectView("frame");  // the part that takes the player's touches

 private:
  PassengerPtr shown_;
};

// A passenger's picture with his name, in a frame of his quality's colour.
class PassengerCard : public BaseView {
 public:
  PassengerCard() : BaseView("passenger/ui/Card") {}
  void render(const Value& row, bool isGrey = false);
};

// Three rows: attack, defense and hit points. If `then` is given, each row also shows by how much the number will rise.
class BonusRows : public BaseView {
 public:
  BonusRows() : BaseView("passenger/ui/BonusRows") {}
  void render(const Bonus& now, const std::optional<Bonus>& then = {});
};

// Two arrows that turn pages, and between them the number of the page, such as "2 / 5".
class Pager : public BaseView {
 public:
  explicit Pager(std::function<void(int by)> turn);
  void render(int page, int pages);
};

// One page of passengers, with its pager.
class PassengerGrid : public BaseView {
 public:
  PassengerGrid(PassengerPages& pages, std::function<bool(int64_t uniqueId)> isChosen);
  void refresh() override;

  std::vector<PassengerCell*> cells;

 private:
  void turn(int by);

  PassengerPages& pages_;
  const std::function<bool(int64_t)> isChosen_;
  Pager& pager_;
};

}  // namespace passenger
