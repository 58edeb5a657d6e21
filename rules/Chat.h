// What client and server share about the chat.
#pragma once
#include "base/Text.h"

// A player's words, made safe for a text with colour markup: the two signs of the markup become their full-width forms.
inline std::string withoutMarkup(std::string_view words) { return replaceAll(replaceAll(words, "&", "＆"), "#", "＃"); }
