// Finds the address of a server through the HTTP-DNS service, where the device's own resolver may be wrong.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "base/Life.h"

namespace Dnspod {

// Calls `callback` exactly once: with the domain's address, or with nothing when none can be found. On Android it may
// get the domain itself then. It is called at once when the device remembers the address.
void query(const std::string& domain, const Life& owner, std::function<void(std::optional<std::string> ip)> callback);

// Call this when the game server doesn't answer at the address that was found: from now on requests go to its domain,
// and the next start asks the service anew.
void forget();

}  // namespace Dnspod
