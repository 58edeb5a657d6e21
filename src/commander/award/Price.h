// What the commander has of a currency, by its award type, and whether it pays a price.
//
//   if (affords(AwardType::DIAMOND, fee)) TrainingService::rapid(slot, ...);
#pragma once
#include <cstdint>
#include <string>

namespace award {

int64_t balanceOf(int currency);

// When he has too little he is told so: diamonds and vitality are offered, any other currency is named in a hint,
// for which a shop may have words of its own.
bool affords(int currency, int64_t price, const std::string& ownWords = "");

}  // namespace award
