// Everything the server offers, a line for each folder with an install.cpp. What features add to a record, give to a
// newcomer or do about a deed happens in this order.
#include "standin/Game.h"

namespace {
std::vector<void (*)(Game&)> installs;
}

#define FEATURE(folder)                                 \
  namespace folder {                                    \
  void install(Game& game);                             \
  const bool isListed = installs.emplace_back(install); \
  }

FEATURE(entrance)
FEATURE(packages)
FEATURE(clicks)
FEATURE(blacklist)
FEATURE(reminder)
FEATURE(reddot)
FEATURE(tank)
FEATURE(garage)
FEATURE(battle)
FEATURE(equip)
FEATURE(storage)
FEATURE(technology)
FEATURE(dismantle)
FEATURE(soul)
FEATURE(passenger)
FEATURE(achievement)
FEATURE(campaign)
FEATURE(training)
FEATURE(card)
FEATURE(supply)
FEATURE(shop)
FEATURE(recharge)
FEATURE(mail)
FEATURE(mine)
FEATURE(examine)
FEATURE(chat)
FEATURE(events)
FEATURE(specials)
FEATURE(expedition)
FEATURE(exchange)
FEATURE(gifts)
FEATURE(games)
FEATURE(monthcard)
FEATURE(rebate)
FEATURE(challenge)
FEATURE(arena)
FEATURE(legion)
FEATURE(legionwar)
FEATURE(groupbattles)
FEATURE(legionmodes)
FEATURE(race)
FEATURE(mobilize)
FEATURE(task)
FEATURE(guide)

void Game::installFeatures() {
  for (const auto install : installs) install(*this);
}
