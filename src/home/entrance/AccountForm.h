// What the forms for an account by name have in common.
#pragma once
#include "account/LoginModel.h"
#include "engine/Paragraph.h"

namespace entrance {

// The first thing wrong with a new name and its password: 1 no name, 2 no password, 3 the name's length, 4 the
// password's; 0 is none.
int faultOf(const account::SavedAccount& account);

inline const TextStyle kPlaceholder{.size = 28, .color = {160, 160, 160}};

}  // namespace entrance
