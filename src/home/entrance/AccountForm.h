// What the dialogs share in which the player chooses a name and a password for an account.
#pragma once
#include "account/LoginModel.h"
#include "engine/Paragraph.h"

namespace entrance {

// What is wrong with a new name and password: 0 nothing, 1 no name, 2 no password, 3 the name's length, 4 the
// password's length.
int faultOf(const account::SavedAccount& account);

inline const TextStyle kPlaceholder{.size = 28, .color = {160, 160, 160}};

}  // namespace entrance
