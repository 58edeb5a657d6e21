// Tells the phone platform's analytics what players do. Android takes every action; iOS takes the player's identity and
// crashes alone; the desktop takes none.
#pragma once
#include <string>

#include "base/Value.h"

namespace Analytics {

void onEvent(const std::string& name);                       // "ENTER_GAME"
void onLevel(const std::string& name, const Value& status);  // a fight for a checkpoint, and how it ended
void onCrash(const std::string& message);
void onPay(double cosh, double coin);  // money, and the diamonds that came for it
void setInfo(const Value& info);       // who plays, after each login

// Any other action that the platform knows: "onExitGame" ends the game.
void doAction(const std::string& action, const Value& params = {});

std::string getIDFA();  // the advertising identifier of iOS; empty elsewhere

}  // namespace Analytics
