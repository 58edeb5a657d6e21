// The growth fund: bought once, it pays diamonds at a series of commander levels.
#pragma once
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"

namespace rebate {

struct UpFundEntity {
  int64_t level, diamond;
  std::string title_icon;
  bool isClaimed = false;

  bool levelEnough() const;
};

class FundModel : public BaseModel {
 public:
  bool is_have_buy = false;
  std::vector<UpFundEntity> fundList;  // sorted by level, the claimed rows last

  void initFund(const Value& info);
  void updateFund(const Value& reply);                // takes the reply to a purchase
  void takeClaim(int64_t level, const Value& reply);  // takes the reply to a claim; the rows keep their places

  Value taken() const;  // the levels claimed, and whether it is bought

  static void buyFund(Answer answer);

 private:
  void markClaimed(const Value& levels);
  void sortFund();
};

}  // namespace rebate
