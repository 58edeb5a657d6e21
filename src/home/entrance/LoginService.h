// Requests to the game server that lead the player into the game, and those that bind his account, also later.
#pragma once
#include "core/Http.h"

namespace entrance::LoginService {

void getAnnounce();  // once, before the first scene: the notices, and whether a store is reviewing the game
void getDistrictList(const Answer& answer = {});  // fetches the game servers and chooses one
void login(const Answer& answer);  // enters the chosen server; all models are filled before `answer` is called
void getBindAccountAward(const Answer& answer);  // claims the reward for a bound account, once for each commander

// Lets a visitor log in with a partner's account, and binds his commanders to this account. If that login fails, or he
// cancels it, `ioError` is called.
void bindPartnerAccount(const Answer& answer);

}  // namespace entrance::LoginService
