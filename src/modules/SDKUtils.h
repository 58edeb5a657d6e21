// The older face of core/SDK.h, for modules that know it. What differs stands here; the rest is the same.
#pragma once
#include "core/SDK.h"

namespace SDKUtils {

using SDK::channel;
using SDK::channelCode;
using SDK::hideFacebook;
using SDK::logoutFacebook;
using SDK::shareToFacebook;
using SDK::showPayView;

// Logs in like SDK::showLoginView, and also tells the platform whether a store's reviewer is playing, who must not be
// asked to bind an account. The Huawei store isn't told here whether an account is being bound.
void showLoginView(SDK::LoginButton button, const Life& owner, SDK::Done done);
bool jumpByUrl(SDK::StorePage page);  // always the page of the app `dru.appStore.id`
void openURL(const std::string& url);

}  // namespace SDKUtils
