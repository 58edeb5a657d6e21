/*
 * Compares what the commander holds with a price. If it is too little, affords opens a screen or
 * shows a hint before it returns false, so callers needn't tell the player themselves.
 */
#include "award/Price.h"

#include "award/AwardItem.h"
#include "core/Config.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/modules/Trade.h"

namespace award {

namespace {
constexpr TextId kNotEnough = 112001_text, kNotEnoughSilver = 112002_text;
}  // namespace

int64_t balanceOf(int currency) {
  if (currency == AwardType::ENERGY) return player::commander().energy;  // with what has grown since the last reply
  return player::commander().held(config("currency")[currency]["key"].text());
}

bool affords(int currency, int64_t price, const std::string& ownWords) {
  if (balanceOf(currency) >= price) return true;
  // Diamonds and energy lead to their own screens even if `ownWords` is given.
  if (currency == AwardType::DIAMOND)
    MainCommand::viewRedirectByModuleType(ModuleType::DIAMOND_NOT_ENOUGH);
  else if (currency == AwardType::ENERGY)
    MainCommand::viewRedirectByModuleType(ModuleType::BUY_OR_USE);
  else if (!ownWords.empty())
    hint(ownWords);
  else
    hint(currency == AwardType::SILVER ? text(kNotEnoughSilver) : text(kNotEnough, getAwardNameByType(currency)));
  return false;
}

void PricedButton::setPrice(int64_t price) {
  // Tests whether a price was set at all, not whether it is 0: the first price causes no pause, a
  // change from 0 to 50 does, and 50 again doesn't.
  if (price_ && price_ != price) button_.rest();
  price_ = price;
}

}  // namespace award
