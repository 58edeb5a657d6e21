/*
 * Opens the login: it ends the previous one, puts up the cover and preloads. When PRELOAD_RES
 * arrives, showPanels replaces the preload screen with the login view, or first with the choice of
 * a branch.
 */
#include "login/LoginScene.h"

#include <algorithm>

#include "base/Text.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "engine/Label.h"
#include "engine/net/Storage.h"
#include "login/CleanupDialog.h"
#include "login/LoginView.h"
#include "login/SelectBranchView.h"
#include "ui/PreloadView.h"

namespace {
class Cover : public BaseView {
 public:
  Cover() : BaseView("view/login/LoginScene") {
    Node& picture = InjectView("cover");
    // Never shrinks the picture: a window of 1500 with a picture of 1200 gives 1.25, a window of
    // 1000 gives 1.
    picture.setScale(std::max(1.0f, node().size().width / picture.size().width));  // very wide windows, too
    InjectView<Label>("version").setText(fillIn("%s.%s.%s", dru.storage->read("version").text("1.0"),
                                                dru.storage->read("package_code").text("0"), dru.buildNumber));
    OnClick("cleanBtn", [] { showDialog<entrance::CleanupDialog>(); });
  }
};

// Developers choose a branch of the server first, once in each run.
void showPanels() {
  // A version that is already set skips the choice, so coming back to this scene doesn't ask
  // again.
  if (dru.isDevelop() && dru.SERVER_VERSION.empty())
    replaceScreen<entrance::SelectBranchView>([] { replaceScreen<entrance::LoginView>(); });
  else
    replaceScreen<entrance::LoginView>();
}
}  // namespace

entrance::LoginScene::LoginScene() {
  endLogin();
  add(create<Cover>());
  controllerStack.push<PreloadView>();
  EventUtil::add(EventUtil::PRELOAD_RES, life(), [](const Value&) { showPanels(); });
}
