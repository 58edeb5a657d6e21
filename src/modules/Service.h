// Plain web requests, without the login and the signature that requests to the game server have (core/Http.h). What
// they tell stands in the address: even a post has an empty body.
#pragma once
#include <functional>
#include <string>

#include "base/Life.h"
#include "base/Value.h"

struct WebAnswer;

namespace Service {

using Decoded = std::function<void(const Value& reply)>;  // `reply` is empty if the answer was no JSON
using Whole = std::function<void(const WebAnswer& answer)>;
void getString(const std::string& url, const Life& owner, Decoded callback);  // calls back only if the status is 200
// Calls back with any status, like the two functions below.
void postString(const std::string& url, const Life& owner, Decoded callback);
void postBinary(const std::string& url, const Life& owner, Whole callback);
void postJson(const std::string& url, const Life& owner, Whole callback);

}  // namespace Service
