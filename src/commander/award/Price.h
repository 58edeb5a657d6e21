// How much the commander has of a currency, and whether that is enough for a price. Currencies are named by their award
// types.
//
//   if (affords(AwardType::DIAMOND, fee)) TrainingService::rapid(slot, ...);
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/Node.h"

namespace award {

int64_t balanceOf(int currency);

// Whether the player can pay a price. If not, he is told so. For diamonds and energy a dialog offers more; for other
// currencies a hint says that he has too few, in `ownWords` if a shop gives them.
bool affords(int currency, int64_t price, const std::string& ownWords = "");

// A button for a purchase that can be repeated and whose price may change each time. After a change the button pauses
// until the player can have read the new price: somebody who taps quickly means the old one.
//
//   award::PricedButton buyBtn{InjectView("buyBtn")};
//   void refresh() override { buyBtn.setPrice(goods.number); ... }
class PricedButton {
 public:
  explicit PricedButton(Node& button) : button_(button) {}
  void setPrice(int64_t price);  // 0 while the purchase is free, 1 if only the server knows the price

 private:
  Node& button_;
  std::optional<int64_t> price_;
};

}  // namespace award
