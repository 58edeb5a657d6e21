/*
 * Chooses between the shared SDK functions and direct calls to the native side, by platform and,
 * for the login, by channel.
 */
#include "modules/SDKUtils.h"

#include "core/Dru.h"
#include "engine/net/NativeSide.h"

static bool isAndroid() { return dru.native->platform() == NativeSide::Platform::Android; }

void SDKUtils::showLoginView(SDK::LoginButton button, const Life& owner, SDK::Done done) {
  // This channel has its own login call and returns here, without SDK::showLoginView.
  if (isAndroid() && channel() == "overseahuawei") return SDK::askAndroid("Login", "(I)V", {}, owner, done);
  SDK::showLoginView(button, owner, std::move(done));
  if (!isAndroid()) dru.native->callWithRecord("SDK", "SetIsHideBindingTip", Value::record({{"isHide", dru.isAudit}}));
}

bool SDKUtils::jumpByUrl(SDK::StorePage page) { return SDK::jumpByUrl(page, dru.appStore.id); }

void SDKUtils::openURL(const std::string& url) {
  // The cast drops the native call's result, as both branches must be void.
  isAndroid() ? SDK::openURL(url) : void(dru.native->callWithRecord("SDK", "openURL", url));
}
