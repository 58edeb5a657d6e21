// The player's own currency, in which the Huawei store sells, and the factor that turns the tables' prices into it. The
// login screen fetches both, long before a price is shown.
#pragma once
#include <string>

#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/SDK.h"

namespace recharge {

struct StorePrices : LaunchModel {
  std::string currency;  // empty until that store has told it
  double factor = 1;

  void getHwPayData() {
    if (!currency.empty()) return;
    SDK::getHwGamePayData(dru.life,
                          [this](const std::string& code, double amount) { currency = code, factor = amount; });
  }
};

}  // namespace recharge
