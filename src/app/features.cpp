// Everything the game offers, a line for each folder with an install.cpp. The order matters only to features that
// listen to the same event (core/EventUtil.h): they hear it in this order.
#include "app/features.h"

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

namespace {
// Filled before main by the FEATURE lines below. It must be defined above them, since such
// variables of one file are initialised in the order of their definitions.
std::vector<std::pair<std::string_view, void (*)()>> installs;
}

// FEATURE(mail) declares mail::install, which must be defined elsewhere or linking fails, and adds
// "mail" and that function to the list as a pair. isListed is there so that its initialiser runs;
// the comma makes its value true.
#define FEATURE(folder)                                                  \
  namespace folder {                                                     \
  void install();                                                        \
  const bool isListed = (installs.emplace_back(#folder, install), true); \
  }

FEATURE(player)
FEATURE(functions)
FEATURE(reddot)
FEATURE(award)
FEATURE(levelup)
FEATURE(tank)
FEATURE(battle)
FEATURE(garage)
FEATURE(storage)
FEATURE(equip)
FEATURE(technology)
FEATURE(soul)
FEATURE(passenger)
FEATURE(dismantle)
FEATURE(mail)
FEATURE(examine)
FEATURE(achievement)
FEATURE(shop)
FEATURE(campaign)
FEATURE(training)
FEATURE(recharge)
FEATURE(exchange)
FEATURE(account)
FEATURE(blacklist)
FEATURE(events)
FEATURE(arena)
FEATURE(race)
FEATURE(specials)
FEATURE(expedition)
FEATURE(gifts)
FEATURE(games)
FEATURE(monthcard)
FEATURE(rebate)
FEATURE(card)
FEATURE(mine)
FEATURE(challenge)
FEATURE(reminder)
FEATURE(supply)
FEATURE(legion)
FEATURE(mobilize)
FEATURE(legionwar)
FEATURE(groupwar)
FEATURE(legionmodes)
FEATURE(task)
FEATURE(chat)
FEATURE(guide)
FEATURE(city)
FEATURE(entrance)
FEATURE(settings)

void installFeatures() {
  for (const auto& [name, install] : installs) install();
}

// Goes by the order of `names`, not by that of the list, and a name given twice is installed
// twice. An unknown name throws, but only after those before it have been installed.
void installFeatures(std::initializer_list<std::string_view> names) {
  for (const std::string_view name : names) {
    const auto found = std::ranges::find(installs, name, &decltype(installs)::value_type::first);
    if (found == installs.end()) throw std::invalid_argument("there is no feature " + std::string(name));
    found->second();
  }
}
