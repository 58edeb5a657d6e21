// Texts that hold their words in English and in Chinese. The server makes and keeps its words in this form; just before
// a reply or a push leaves, the language of the client who receives it is picked.
//
//   line["content"] = commander.nickname() + inBoth(" has joined the clan.", "加入了军团。");
//   readIn(line["content"].text(), "cn")
#pragma once
#include <string>
#include <string_view>

#include "base/Value.h"

std::string inBoth(std::string_view english, std::string_view chinese);
std::string readIn(std::string_view words, std::string_view language);  // "cn", or else English
bool isReadAs(std::string_view words, std::string_view reading);        // in one of the two languages
// What a client has sent, without the characters by which this form is told. It is nothing if it isn't JSON.
Value parseSent(std::string_view json);

// The key by which names are compared. Names that differ only in capitals, or in blanks around them, have the same key.
std::string nameKey(std::string_view name);
// Whether a name consists only of letters, digits and signs that can be seen and that the game's fonts draw.
bool isLegible(std::string_view name);
