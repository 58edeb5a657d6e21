// The client of our own account platform, Torvi. It has accounts with a name and a password, and one visitor's account
// for each device, for players who haven't chosen a name yet.
//
// When `answer` hears of a success, the LoginModel holds the account and, unless the player is in the game already, the
// list of game servers. When it hears of a failure, the player has already been told.
#pragma once
#include "account/LoginModel.h"
#include "core/Http.h"

namespace entrance::DRUSDK {

void registerAccount(const account::SavedAccount& account, const Answer& answer);
void logIn(const account::SavedAccount& account, const Answer& answer);
void visitorLogin(const Answer& answer);
// Gives this device's visitor a name and a password. He keeps his commanders.
void bindAccount(const account::SavedAccount& account, const Answer& answer);

}  // namespace entrance::DRUSDK
