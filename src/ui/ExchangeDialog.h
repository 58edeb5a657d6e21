// Lets the player choose how many he wants of something, and shows what they cost together.
//
//   showDialog<ExchangeDialog>({.goodsName = name, .max = 25, .price = 20}, [this](int64_t num) { exchange(num); });
#pragma once
#include <functional>
#include <string>

#include "engine/Label.h"
#include "ui/BaseDialog.h"

class ExchangeDialog : public BaseDialog {
 public:
  struct Params {
    std::string goodsName;
    int64_t goodsNum = 0;  // how many the player has already
    int64_t num = 1, min = 1, max = 1;
    int64_t price = 0;  // the price of one
  };
  ExchangeDialog(const Params& params, std::function<void(int64_t num)> onConfirm);

 private:
  void setNum(int64_t num);
  void step(int64_t by);
  void confirm();

  Params params_;
  std::function<void(int64_t)> onConfirm_;
  Label& exchangeNum = InjectView<Label>("exchangeNum");
  Label& totalPrice = InjectView<Label>("totalPrice");
};
