// What the commander has of a currency, by its award type, and whether it pays a price.
//
//   if (affords(AwardType::DIAMOND, fee)) TrainingService::rapid(slot, ...);
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/Node.h"

namespace award {

int64_t balanceOf(int currency);

// A player who has too little is told so: diamonds and vitality are offered, any other currency is named in a hint, for
// which a shop may have words of its own.
bool affords(int currency, int64_t price, const std::string& ownWords = "");

// A button for a purchase that can be repeated, each time perhaps at another price. A player who presses it quickly
// means the price that he has seen, so when it changes, the button waits until he can have read it.
//
//   award::PricedButton buyBtn{InjectView("buyBtn")};
//   void refresh() override { buyBtn.setPrice(goods.number); ... }
class PricedButton {
 public:
  explicit PricedButton(Node& button) : button_(button) {}
  void setPrice(int64_t price);  // 0 while it is free; any other if only the server knows it

 private:
  Node& button_;
  std::optional<int64_t> price_;
};

}  // namespace award
