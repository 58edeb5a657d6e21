// The clan's screens. Each opens on what the model holds, once the module `legion` is there.
#pragma once
#include <string>

namespace legion {

void showJoinView();
void showMap();
void replaceByMap();                  // the present screen
void showHall(bool isFirst = false);  // shown first, it leads on to the map
void showClubMenu();
void showFarm();
void showBank();
void showDice();
void showParty();

// What is wrong with a new clan's name, in words for the player; empty for a good one. A tab or line break at its very
// end is cut off.
std::string faultOfName(std::string& name);

}  // namespace legion
