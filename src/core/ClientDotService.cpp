#include "core/ClientDotService.h"

#include "base/Log.h"
#include "core/Analytics.h"
#include "core/Dru.h"
#include "core/Http.h"
#include "core/Masked.h"
#include "engine/net/Fetcher.h"
#include "engine/net/NativeSide.h"
#include "engine/net/Storage.h"

namespace {
Value device() {
  using Platform = NativeSide::Platform;
  const Platform platform = dru.native->platform();
  const char* name = platform == Platform::Android ? "android" : platform == Platform::Ios ? "ios" : "desktop";
  Value device = Value::record(
      {{"platform", name}, {"d", platform == Platform::Android ? 2 : 1}, {"mac", dru.storage->read("uuid").text()}});
  if (platform == Platform::Ios) device["idfa"] = Analytics::getIDFA();
  return device;
}
}  // namespace

void ClientDotService::onEvent(const std::string& keyword) {
  if (dru.product == "local") return;
  Value click = device();
  click["keywords"] = keyword;
  const Value request = Value::record({{"m", "stat.click"}, {"p", click}});
  // This request goes to the domain's name, even where the HTTP-DNS service has found an address: the statistics must
  // not depend on that service.
  const std::string url = Http::urlOf(dru.SERVER_DOMAIN);
  if (dru.DEBUG) logInfo("{} {}", url, masked(request));
  dru.fetcher->send({url, request.json()}, dru.life, [](const WebAnswer&) {});
}
