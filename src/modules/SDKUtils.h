// The functions of core/SDK.h by the names that older downloaded modules call. Those declared below differ from their
// namesakes in core/SDK.h; the others are the same.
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
bool jumpByUrl(SDK::StorePage page);  // leads to the store's page of the app `dru.appStore.id`
void openURL(const std::string& url);

}  // namespace SDKUtils
