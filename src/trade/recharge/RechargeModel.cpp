/*
 * Loads the product table that fits this build, keeps its rows in display order and turns sums
 * into text with the right currency. Amounts pass through two separate steps: inStoreMoney()
 * converts a dollar price by the rule for this table, and the factor of StorePrices is applied
 * only when the text is made. init() has to run before rows are asked for.
 */
#include "recharge/RechargeModel.h"

#include <algorithm>

#include "core/Config.h"
#include "core/TextUtil.h"
#include "recharge/StorePrices.h"
#include "rules/StoreMoney.h"

namespace recharge {

namespace {
constexpr TextId kRebate = 63014_text, kRebateEnd = 63015_text, kTotal = 63022_text, kTotalEnd = 63023_text,
                 kItem = 60003_text, kItemEnd = 60004_text, kPrice = 39006_text, kDiamonds = 120010_text,
                 kFirstCard = 120013_text, kSecondCard = 120014_text;

// The product rows and the kind of money are both chosen by this one name, so prices and their
// currency sign can't come from different tables.
std::string tableOfThisBuild() { return std::string(paymentTable(SDK::channel(), dru.product, dru.language)); }

StoreMoney moneyHere() { return storeMoney(tableOfThisBuild()); }
}  // namespace

void RechargeModel::init() {
  data = config("payment/" + tableOfThisBuild());
  // A repeated init() replaces the products instead of adding them twice.
  paymentData_.clear();
  for (const auto& [id, row] : data.fields()) paymentData_.push_back(row);
  std::ranges::sort(paymentData_, {}, [](const PaymentRow& row) { return row["index"].whole(); });
}

PaymentRow RechargeModel::getPaymentDataByIndex(int place) const {
  return place >= 1 && place <= getPaymentDataNum() ? paymentData_[place - 1] : PaymentRow();
}

std::string RechargeModel::nameOf(const PaymentRow& row) const {
  const int64_t card = row["month_card_id"].whole();
  // No card id means a pack of diamonds, 1 the first card, and every other id the second card.
  return card ? text(card == 1 ? kFirstCard : kSecondCard) : text(kDiamonds, row["gem"]);
}

void RechargeModel::updateRechargeInfo(const Value& recharge) {
  // The set is rebuilt from each record, so the record must list all products bought so far: one
  // that is left out counts as a first purchase again.
  bought_.clear();
  for (const Value& id : recharge["payment_diamond_added_first"].items()) bought_.insert(id.text());
}

double RechargeModel::inStoreMoney(double dollars) { return sumIn(moneyHere(), dollars); }

std::string RechargeModel::sumText(double sum) {
  return getHwprice_currency_code() + (hasStoreCurrency() ? " " : "") + numberText(getHwprice_amount() * sum);
}

bool RechargeModel::hasStoreCurrency() { return SDK::channel() == "overseahuawei"; }

std::string RechargeModel::getHwprice_currency_code() {
  const std::string& code = model<StorePrices>().currency;
  // A table in yuan decides the sign before the store's own code is looked at. In the other tables
  // "$" stands until the store has told its code; the factor is 1 until then, too, so sign and
  // number agree.
  if (moneyHere() == StoreMoney::Yuan) return "￥";
  return hasStoreCurrency() && !code.empty() ? code : "$";
}

double RechargeModel::getHwprice_amount() { return hasStoreCurrency() ? model<StorePrices>().factor : 1; }

// Takes the amount before the store's factor and applies the factor itself. A caller that had
// multiplied already would show it squared.
void RechargeModel::updateRechargeData(Label& label, double amount, MoneyPlace place) {
  const std::string money = getHwprice_currency_code() + " " + numberText(getHwprice_amount() * amount);
  switch (place) {
    case MoneyPlace::PayRebateCell:
      return label.setText(text(kRebate) + " " + money + text(kRebateEnd));
    case MoneyPlace::TotalPayCell:
      return label.setText(text(kTotal) + " " + money + text(kTotalEnd));
    case MoneyPlace::ItemView:
      return label.setText(text(kItem) + " " + money + text(kItemEnd));
    case MoneyPlace::VipPrivilegeCell:
      return label.setText(text(kPrice) + " " + money);
    case MoneyPlace::VipPrivilegeView:
      return label.setText(money);
  }
}

}  // namespace recharge
