// The expedition's requests. Its depot is an exchange shop (exchange/ExchangeShop.h).
#pragma once
#include "core/Http.h"

namespace expedition::FightJapanService {

void getList(Answer answer);
void restart(Answer answer);

void getFormation(Answer answer);  // also brings the tanks' damage, which the reply to `fight` doesn't tell
void resurrection(int64_t tankUid, Answer answer);
void fight(int position, Answer answer);
void getAwards(int position, Answer answer);  // of the chest at that position of the map

void getEncourage(Answer answer);
void setEncourage(int kind, Answer answer);
void buyWhisky(Answer answer);

}  // namespace expedition::FightJapanService
