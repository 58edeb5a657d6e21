// Plain web requests, without anything of the game's own. See core/Http.h for the game server.
#pragma once
#include <functional>
#include <string>

#include "base/Life.h"
#include "base/Value.h"

struct WebAnswer;

namespace Service {

using Decoded = std::function<void(const Value& reply)>;  // nothing, where it was no JSON
using Whole = std::function<void(const WebAnswer& answer)>;
void getString(const std::string& url, const Life& owner, Decoded callback);   // only where the server says 200
void postString(const std::string& url, const Life& owner, Decoded callback);  // with any status, as the two below
void postBinary(const std::string& url, const Life& owner, Whole callback);
void postJson(const std::string& url, const Life& owner, Whole callback);

}  // namespace Service
