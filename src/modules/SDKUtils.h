// The older face of core/SDK.h, for modules that know it. What differs stands here; the rest is the same.
#pragma once
#include "core/SDK.h"

namespace SDKUtils {

using SDK::channel;
using SDK::channelCode;
using SDK::hideFacebook;
using SDK::jumpByUrl;
using SDK::logoutFacebook;
using SDK::shareToFacebook;
using SDK::showPayView;

// Tells the platform besides whether a store's reviewer is playing, who must not be asked to bind an account.
void showLoginView(SDK::LoginButton button, const Life& owner, SDK::Done done);
void openURL(const std::string& url);

}  // namespace SDKUtils
