#include "modules/SDKUtils.h"

#include "core/Dru.h"
#include "engine/net/NativeSide.h"

static bool isAndroid() { return dru.native->platform() == NativeSide::Platform::Android; }

void SDKUtils::showLoginView(SDK::LoginButton button, const Life& owner, SDK::Done done) {
  SDK::showLoginView(button, owner, std::move(done));
  if (!isAndroid()) dru.native->callWithRecord("SDK", "SetIsHideBindingTip", Value::record({{"isHide", dru.isAudit}}));
}

void SDKUtils::openURL(const std::string& url) {
  isAndroid() ? SDK::openURL(url) : void(dru.native->callWithRecord("SDK", "openURL", url));
}
