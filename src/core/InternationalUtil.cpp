/*
 * Two answers that depend on the language at the moment of the call: the short form of a large
 * amount, and the picture behind a battle's result.
 */
#include "core/InternationalUtil.h"

#include "engine/Sprite.h"

std::string InternationalUtil::getResNumString(const Value& amount) {
  const int64_t whole = amount.whole();
  if (whole <= 9'999'999) return amount.text();
  // Whole division drops the remainder: 12,345,678 becomes 12345K or 1234W.
  return dru.language == "en" ? std::to_string(whole / 1'000) + "K" : std::to_string(whole / 10'000) + "W";
}

void InternationalUtil::setResultTitleBg(Sprite& titleBg, bool isVictory) {
  // Other languages keep the picture that the sprite already has.
  if (dru.language != "en") return;
  titleBg.setPicture(isVictory ? "Resources/battle/fight_0006.png" : "Resources/battle/fight_0013.png");
}
