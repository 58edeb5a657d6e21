// Tells the phone platform's analytics what players do. Android is told of every action, iOS only who plays and when
// the game crashes, the desktop nothing.
#pragma once
#include <string>

#include "base/Value.h"

namespace Analytics {

void onEvent(const std::string& name);  // such as "ENTER_GAME"
// Tells of a fight in the campaign. `name` is "levelid" and the id of the first checkpoint that the player hasn't won
// yet, `status` whether he has won this fight.
void onLevel(const std::string& name, const Value& status);
void onCrash(const std::string& message);
void onPay(double cosh, double coin);  // `cosh`: the money paid; `coin`: the diamonds bought
void setInfo(const Value& info);       // who plays, after each login

// Any other action that the platform knows: "onExitGame" ends the game.
void doAction(const std::string& action, const Value& params = {});

std::string getIDFA();  // the advertising identifier of iOS; empty elsewhere

}  // namespace Analytics
