/*
 * Looks up a domain's address in one of two ways: through the native side on Android, where the
 * answer is also stored, or else by an HTTP request. Either way the outcome goes to one callback,
 * with an empty optional for none. `forget` drops both the address in use and the stored one, so
 * that a later query on Android asks again.
 */
#include "core/Dnspod.h"

#include "base/Text.h"
#include "core/Dru.h"
#include "engine/Stage.h"
#include "engine/net/Fetcher.h"
#include "engine/net/NativeSide.h"
#include "engine/net/Storage.h"

namespace {
constexpr double kTimeLimit = 5;
using Found = std::function<void(std::optional<std::string> ip)>;

std::string keyOf(const std::string& domain) { return "domain_" + domain; }

// Android's own code has a client for the HTTP-DNS service. When that finds nothing, it gives the domain itself back or
// stays silent. An address that comes late serves the next start.
void askAndroid(const std::string& domain, const Life& owner, const Found& found) {
  const std::string known = dru.storage->read(keyOf(domain)).text();
  if (!known.empty()) return found(known);
  // The time limit, the native answer and a failed call can each end the query. They share this
  // flag, which starts as false, so only the first of them reaches `found`.
  const auto foundOnce = [found, isOver = std::make_shared<bool>()](std::optional<std::string> ip) {
    if (!std::exchange(*isOver, true)) found(ip);
  };
  Stage::current().realClock.after(owner, kTimeLimit, [foundOnce] { foundOnce(std::nullopt); });
  const auto hear = guarded(owner, [domain, foundOnce](const std::string& ip) {
    if (ip.empty()) return foundOnce(std::nullopt);
    // This doesn't depend on the flag, so an address is stored even after the time limit. The
    // domain itself is not: the next query would take it for a known address and stop asking.
    if (ip != domain) dru.storage->write(keyOf(domain), ip);
    foundOnce(ip);
  });
  // When the call fails, the query ends at once instead of waiting for the time limit.
  if (!dru.native->callBySignature("com/torvilabs/tank/lib/Dnspod", "query",
                                   "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V",
                                   {domain, dru.httpDns.account, dru.httpDns.key}, hear))
    foundOnce(std::nullopt);
}

void askService(const std::string& domain, const Life& owner, const Found& found) {
  const std::string url = "http://" + dru.httpDns.host + "/d?ttl=1&dn=" + domain;
  dru.fetcher->send({.url = url, .timeLimit = kTimeLimit}, owner, [found](const WebAnswer& answer) {
    // An answer such as "address,60" has two parts, of which the first is passed on; any other
    // number of parts counts as not found.
    const auto addressAndLife = split(answer.body, ",");
    const bool isKnown = answer.status == 200 && addressAndLife.size() == 2;
    found(isKnown ? std::optional(addressAndLife[0]) : std::nullopt);
  });
}
}  // namespace

void Dnspod::query(const std::string& domain, const Life& owner, Found callback) {
  const bool isAndroid = dru.native->platform() == NativeSide::Platform::Android;
  (isAndroid ? askAndroid : askService)(domain, owner, callback);
}

void Dnspod::forget() {
  // Without an address in use nothing is removed, not even a stored one.
  if (dru.SERVER_IP.empty()) return;
  dru.SERVER_IP.clear();
  dru.storage->remove(keyOf(dru.SERVER_DOMAIN));
}
