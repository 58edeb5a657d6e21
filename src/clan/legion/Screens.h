// Opens the clan's screens. The module `legion` must have been loaded; the screens show what the model holds.
#pragma once
#include <string>

namespace legion {

void showJoinView();
void showMap();
void replaceByMap();                  // replaces the present screen
void showHall(bool isFirst = false);  // `isFirst`: closing the hall opens the map of the clan's base
void showClubMenu();
void showFarm();
void showBank();
void showDice();
void showParty();

// What is wrong with the name for a new clan, in words for the player; empty if it is good. Cuts off a tab or a line
// break at the name's end.
std::string faultOfName(std::string& name);

}  // namespace legion
