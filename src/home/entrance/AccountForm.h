// What the dialogs share in which the player chooses a name and a password for an account.
#pragma once
#include <optional>

#include "account/LoginModel.h"
#include "core/TextUtil.h"
#include "engine/Paragraph.h"

namespace entrance {

// What is wrong with a new name and password, if anything.
std::optional<TextId> faultOf(const account::SavedAccount& account);

inline const TextStyle kPlaceholder{.size = 28, .color = {160, 160, 160}};

}  // namespace entrance
