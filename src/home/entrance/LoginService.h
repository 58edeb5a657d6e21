// What the game server is asked on the way into the game.
#pragma once
#include "core/Http.h"

namespace entrance::LoginService {

void getAnnounce();                               // once, before the first scene: notices, and the store review
void getDistrictList(const Answer& answer = {});  // chooses one of them, too
void login(const Answer& answer);                // enters the chosen one: all models are filled before the caller hears
void getBindAccountAward(const Answer& answer);  // once for each commander

// Lets the player log in at the partner's, and gives that account the visitor's commanders. Changing one's mind there
// counts as no answer.
void bindPartnerAccount(const Answer& answer);

}  // namespace entrance::LoginService
