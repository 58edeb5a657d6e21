// The client of our own account platform, Torvi. There a player has an account by name, and each device has one for the
// visitor who hasn't chosen a name yet.
//
// What succeeds is noted in the LoginModel, and the game servers are asked for, before the caller hears of it. The
// player has been told of every failure by then.
#pragma once
#include "account/LoginModel.h"
#include "core/Http.h"

namespace entrance::DRUSDK {

void registerAccount(const account::SavedAccount& account, const Answer& answer);
void logIn(const account::SavedAccount& account, const Answer& answer);
void visitorLogin(const Answer& answer);
// Gives the visitor a name, and keeps the commanders.
void bindAccount(const account::SavedAccount& account, const Answer& answer);

}  // namespace entrance::DRUSDK
