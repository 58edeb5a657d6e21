// A mode's shop, which sells the rows {id, cost, award, purchase_type, arg} of a table for the mode's currency. Goods
// with a `purchase_type` and an `arg` are sold `arg` times a day, all others without limit. Those that rules/Usable.h
// names are left out.
#pragma once
#include "standin/Game.h"

namespace exchange {

struct Shop {
  const char* table;
  const char *stockMethod, *exchangeMethod;
  int currency;  // an award type
};
void addShop(Game& game, const Shop& shop);

}  // namespace exchange
