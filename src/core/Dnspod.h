// Finds the address of a server through the HTTP-DNS service, where the device's own resolver may be wrong.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "base/Life.h"

namespace Dnspod {

// Answers exactly once, with nothing when there is no address to be had; at once when the device remembers it.
void query(const std::string& domain, const Life& owner, std::function<void(std::optional<std::string> ip)> callback);

// The address where the game server was found doesn't answer: from now on requests go to its domain, and the next start
// asks the service anew.
void forget();

}  // namespace Dnspod
