// Tells the game server what players tap on. Nobody waits for an answer, and no login is needed.
#pragma once
#include <string>

namespace ClientDotService {

void onEvent(const std::string& keyword);  // such as "watch_announce"

}
