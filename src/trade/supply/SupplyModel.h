// The supplies that the player takes in the city. Some are free and come back with time, any further one costs
// diamonds. The server counts them.
#pragma once
#include <string>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "core/Http.h"

namespace supply {

class SupplyModel : public BaseModel {
 public:
  // Takes the numbers of supplies from a reply: `supply_num` are free, `strong_supply` were paid for today. If one
  // is missing, there are none. `supply_uplimit` is the most that can be free; if it is missing, the former one holds.
  void update(const Value& data);

  int64_t getRemainSupplyNum() const { return free_; }
  int64_t getStrongSupplyNum() const { return paid_; }
  int64_t getStrongSupplyConsume() const;    // the price of the next paid supply, in diamonds
  std::string getSupplyTxt() const;          // "5/10", or " x 3" for the price
  std::string getMainViewSupplyTxt() const;  // for the city: "5/10", or "None for now"

  const Value& latest() const { return latest_; }  // the reply to the latest supply

  static void getSupplyInfo(Answer answer, bool isAsked = true);  // `isAsked`: the player has asked, and sees a spinner
  // Takes one supply. The reply tells what it brought: `award`, `user_exp`, `earnings`, and as `id` a row of the table
  // supply.
  static void supplyOperation(Answer answer);

 private:
  int64_t free_ = 0, paid_ = 0, limit_ = 0;
  Value latest_;
};

}  // namespace supply
