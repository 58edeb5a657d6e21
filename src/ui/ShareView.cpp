/*
 * Offers a visit to the store and notes in the device's storage that it has done so.
 */
#include "ui/ShareView.h"

#include "core/Dru.h"
#include "core/SDK.h"
#include "engine/net/NativeSide.h"
#include "engine/net/Storage.h"

namespace {
constexpr int kDeclined = 0, kShown = 2;

void visitStore() {
  using Platform = NativeSide::Platform;
  const Platform phone = dru.native->platform();
  if (phone == Platform::Ios) SDK::openURL(dru.APP_STORE_PAGE);
  if (phone == Platform::Android) SDK::openURL(dru.PLAY_STORE_PAGE);
}
}  // namespace

void ShareView::showOnce(const Occasion& occasion) {
  if (dru.native->platform() == NativeSide::Platform::Desktop) return;  // a desktop has no store
  // For Campaign the untouched value is 100; once 2 or 0 is stored, this returns.
  if (dru.language != "en" || dru.storage->read(occasion.key).whole(occasion.untouched) != occasion.untouched) return;
  // Written before the dialog opens, so it counts as shown even if the player never answers.
  dru.storage->write(occasion.key, kShown);
  showDialog<ShareView>(occasion);
}

ShareView::ShareView(const Occasion& occasion) : BaseDialog("view/common/ShareView") {
  OnClose("Panel_1", {}, kUsualTap);
  OnClick("Button_1", [this, occasion] {
    dru.storage->write(occasion.key, kDeclined);
    dismiss();
  });
  // Leaves the dialog open and the stored value at 2.
  OnClick("Button_2", visitStore);
}
