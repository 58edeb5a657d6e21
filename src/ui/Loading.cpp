/*
 * Sets up the dialog shown during entry, with another picture if `isAudit` is set, and lets one
 * event dismiss it.
 */
#include "ui/Loading.h"

#include <algorithm>

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "engine/Sprite.h"
#include "ui/ServiceLoading.h"

Loading::Loading() : BaseDialog("view/common/Loading") {
  isPopup = false;
  auto& picture = InjectView<Sprite>("loading_img_1");
  if (dru.isAudit) picture.setPicture("Resources/common/bg/appstore_load.jpg");
  addView<ServiceLoading>();
}

void Loading::onEnter() {
  listen(EventUtil::SCENE_LOAD_HIDE, [this] { dismiss(); });
}
