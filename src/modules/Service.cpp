/*
 * Sends requests through the shared fetcher and passes on the answer, either whole or parsed as
 * JSON. The three posts share one path, postBinary.
 */
#include "modules/Service.h"

#include "core/Dru.h"
#include "engine/net/Fetcher.h"

static Value decoded(const WebAnswer& answer) { return Value::parse(answer.body).value_or(Value()); }

void Service::getString(const std::string& url, const Life& owner, Decoded callback) {
  dru.fetcher->send({.url = url}, owner, [callback](const WebAnswer& answer) {
    if (answer.status == 200) callback(decoded(answer));
  });
}

void Service::postString(const std::string& url, const Life& owner, Decoded callback) {
  // The status isn't looked at, so an error page that is no JSON arrives as an empty value.
  postBinary(url, owner, [callback](const WebAnswer& answer) { callback(decoded(answer)); });
}

void Service::postBinary(const std::string& url, const Life& owner, Whole callback) {
  dru.fetcher->send({.url = url, .body = ""}, owner, std::move(callback));
}

// Neither encodes nor parses JSON; the callback gets the raw answer.
void Service::postJson(const std::string& url, const Life& owner, Whole callback) {
  postBinary(url, owner, std::move(callback));
}
