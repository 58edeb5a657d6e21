// What the passengers' screens are made of.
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

  Node& frame = InjectView("frame");  // to be touched

 private:
  PassengerPtr shown_;
};

// A passenger's likeness in the rim of his quality, with his name.
class PassengerCard : public BaseView {
 public:
  PassengerCard() : BaseView("passenger/ui/Card") {}
  void render(const Value& row, bool isGrey = false);
};

// Three rows of attack, defense and hit points; with what they would become, if that is given.
class BonusRows : public BaseView {
 public:
  BonusRows() : BaseView("passenger/ui/BonusRows") {}
  void render(const Bonus& now, const std::optional<Bonus>& then = {});
};

// Two arrows around "2 / 5".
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
