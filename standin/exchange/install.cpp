// Gift codes. Each code works once for every commander, and capitals don't matter.
#include <algorithm>

#include "rules/AwardType.h"
#include "standin/Game.h"

namespace exchange {
namespace {
// Expects the code in capitals. An unknown one gives a value that doesn't exist, which the caller
// refuses.
Value giftFor(const std::string& code) {
  using namespace AwardType;
  if (code == "WELCOME") return Value::list({awardOf(DIAMOND, 0, 100)});
  if (code == "STEELCOLUMN")
    return Value::list({awardOf(SILVER, 0, 20000), awardOf(EXP_CARD, 0, 20), awardOf(TECHNOLOGY_HAMMER, 0, 20)});
  return {};
}
}  // namespace

void install(Game& game) {
  game.onMethod("cdkey.exchange_cdkey", [&game](Commander& commander, const Value& p) {
    std::string code = p["cdkey"].text();
    // The letter is taken as unsigned because std::toupper is undefined for negative values, which
    // bytes of non-English text can have.
    std::ranges::transform(code, code.begin(), [](unsigned char letter) { return std::toupper(letter); });
    const Value gift = giftFor(code);
    if (!gift.exists())
      return game.refuse("This code isn't valid. Check the spelling.", "兑换码无效，请检查是否输入有误。");
    if (commander["gift_codes"][code].flag()) return game.refuse("You've already used this code.", "该兑换码已使用。");
    // Kept under the capitalised code, so "welcome" and "Welcome" count as the same gift.
    commander["gift_codes"][code] = true;
    return Value::record({{"award", commander.receive(gift)}});
  });
}

}  // namespace exchange
