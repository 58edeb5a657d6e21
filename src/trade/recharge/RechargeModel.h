// What this build's store sells for money, and what of it the commander has bought before.
#pragma once
#include <set>
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "engine/Label.h"

namespace recharge {

using PaymentRow = Value;  // a product: a row of one of the tables in data/payment

// The places where amounts of money are shown. The place decides the words around the amount.
enum class MoneyPlace { PayRebateCell, TotalPayCell, ItemView, VipPrivilegeCell, VipPrivilegeView };

class RechargeModel : public BaseModel {
 public:
  void init();  // picks the table by channel, edition and language
  Value data;   // the rows of that table, by their product ids
  int getPaymentDataNum() const { return int(paymentData_.size()); }
  PaymentRow getPaymentDataByIndex(int place) const;  // counted from 1; an empty one beyond the last
  std::string priceOf(const PaymentRow& row) const { return sumText(row["cash"].number()); }
  std::string nameOf(const PaymentRow& row) const;  // "300 Diamonds"

  void updateRechargeInfo(const Value& recharge);
  bool isFirstPayment(const std::string& productId) const { return !bought_.contains(productId); }

  static double inStoreMoney(double dollars);  // a price from the tables, in this store's money
  static std::string sumText(double sum);      // "$4.99"

  // The Huawei store sells in the player's own currency. getHwprice_amount is the factor that turns a sum into it, and
  // 1 for all other stores.
  static bool hasStoreCurrency();
  static std::string getHwprice_currency_code();
  static double getHwprice_amount();
  static void updateRechargeData(Label& label, double amount, MoneyPlace place);

 private:
  std::vector<PaymentRow> paymentData_;
  std::set<std::string> bought_;
};

}  // namespace recharge
