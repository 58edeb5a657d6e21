// What client and server both hold of the chat.
#pragma once
#include "base/Text.h"

// A player's words as they may stand in colour markup: its two signs give way to their full-width forms.
inline std::string withoutMarkup(std::string_view words) { return replaceAll(replaceAll(words, "&", "＆"), "#", "＃"); }
