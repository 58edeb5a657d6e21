// Everything the server offers, a line for each feature.
#include "standin/Game.h"

void installAccounts(Game& game);
void installActivities(Game& game);
void installAnnouncements(Game& game);
void installBlacklist(Game& game);
void installClicks(Game& game);
void installClock(Game& game);
void installGarage(Game& game);
void installGoods(Game& game);
void installItems(Game& game);
void installLevers(Game& game);
void installLogin(Game& game);
void installPackages(Game& game);
void installPushes(Game& game);
void installRedDots(Game& game);
void installShop(Game& game);
void installSupply(Game& game);

void installFeatures(Game& game) {
  installLogin(game);  // begins the state that the others fill
  installAccounts(game);
  installActivities(game);
  installAnnouncements(game);
  installBlacklist(game);
  installClicks(game);
  installClock(game);
  installGarage(game);
  installGoods(game);
  installItems(game);
  installLevers(game);
  installPackages(game);
  installPushes(game);
  installRedDots(game);
  installShop(game);
  installSupply(game);
}
