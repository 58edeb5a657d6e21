#include "entrance/LoginScene.h"

#include <algorithm>

#include "account/LoginModel.h"
#include "base/Text.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/NodeUtil.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "entrance/CleanupDialog.h"
#include "entrance/LoginView.h"
#include "entrance/SelectBranchView.h"
#include "ui/PreloadView.h"

namespace entrance {

namespace {
class Cover : public BaseView {
 public:
  Cover() : BaseView("view/login/LoginScene") {
    showPicture();
    InjectView<Label>("version").setText(fillIn("%s.%s.%s", dru.storage->read("version").text("1.0"),
                                                dru.storage->read("package_code").text("0"), dru.buildNumber));
    OnClick("cleanBtn", [] { showDialog<CleanupDialog>(); });
  }

 private:
  // A 4:3 window would cut off the two tanks of the usual cover picture, so it has a picture of its own.
  void showPicture() {
    constexpr Size kNarrow{1080, 810};
    auto& picture = InjectView<Sprite>("cover");
    const Size window = node().size();
    if (!NodeUtil::isTablet()) {
      picture.setPicture("Resources/login/cover_plan.jpg");
      return NodeUtil::growToCover(picture, window.width);
    }
    picture.setPicture("Resources/login/cover_plan_narrow.jpg");
    picture.setSize(kNarrow);
    const Point unit = Stage::current().pixelsPerUnit();
    NodeUtil::scaleInShape(picture,
                           std::max(window.width / kNarrow.width, window.height * unit.y / (kNarrow.height * unit.x)));
  }
};

// In developers' builds the branch of the game server is chosen first, once in each run.
void showPanels() {
  if (dru.isDevelop() && dru.SERVER_VERSION.empty())
    replaceScreen<SelectBranchView>([] { replaceScreen<LoginView>(); });
  else
    replaceScreen<LoginView>();
}
}  // namespace

LoginScene::LoginScene() {
  endLogin();
  model<account::LoginModel>().init();  // before the panels are made, for their buttons depend on the saved accounts
  add(create<Cover>());
  controllerStack.push<PreloadView>();
  EventUtil::add(EventUtil::PRELOAD_RES, life(), [](const Value&) { showPanels(); });
}

}  // namespace entrance
