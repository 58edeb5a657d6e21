/*
 * Offers a choice of portrait and name, checks the name on the spot and only then sends both to
 * the server. The chosen portrait is kept in `headIcon_`, which the random name and the final
 * request both read. Success leads to the main scene and the guide's next sub-step; a failure
 * gives the dialog back to the player.
 */
#include "guide/CreateRole.h"

#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "guide/GuideManager.h"
#include "guide/GuideService.h"
#include "ui/ScenesManager.h"

namespace guide {

namespace {
constexpr TextId kEnterName = 15001_text, kHasBlank = 15002_text, kIsEmpty = 15003_text, kTooLong = 15004_text,
                 kReporting = 15005_text;

// Large pictures of the city and of the first tank. Both open right after this view, so they are loaded while the
// player thinks of a name.
constexpr const char* kSeenNext[] = {"Resources/main_city/building/main_bg.jpg", "Resources/guide/xsyd_0013.jpg",
                                     "Resources/guide/xsyd_0017.png", "Resources/guide/xsyd_0018.png",
                                     "tank/img/img_t1.png"};
}  // namespace

CreateRole::CreateRole() : BaseView("view/guide/noviceGuide/CreateRole") {
  for (int portrait = 1; portrait <= Guide::kPortraits; ++portrait)
    OnClick(fillIn("roleBg_%d", portrait), [this, portrait] { showRoleSelected(portrait); }, {.isScale = false});
  OnClick(randomNameBtn, [this] { nameBox.propose(getRandomName(headIcon_)); });
  OnClick("confirmBtn", [this] { confirm(); });
  nameBox.setPlaceholder(text(kEnterName), {.size = 23, .color = {150, 150, 140}});
  nameBox.onBegin = [this] { randomNameBtn.setTouchable(false); };
  nameBox.onEnd = [this] { randomNameBtn.setTouchable(true); };
  InjectView<Label>("tipsTxt").setText(text(kReporting));
  showRoleSelected(1);
  for (const char* picture : kSeenNext) Stage::current().pictures->load(picture, life(), {});
}

// Choosing the present portrait again changes nothing, so its motion runs on. `headIcon_` starts
// at 0, which is no portrait, so the constructor's call with 1 gets past this check and lays out
// every card.
void CreateRole::showRoleSelected(int portrait) {
  if (std::exchange(headIcon_, portrait) == portrait) return;
  for (int each = 1; each <= Guide::kPortraits; ++each) {
    const bool isChosen = each == portrait;
    Node& card = InjectView(fillIn("roleNode_%d", each));
    card.stopMotions();
    // The motion is relative: a card stopped halfway up would otherwise keep its offset and drift
    // further with each choice.
    card.setPosition({card.position().x, 0});
    card.setScale(isChosen ? 0.98f : 0.88f);
    if (isChosen) card.run(Forever(Sequence(MoveBy(1.5f, {0, 5}), MoveBy(1.5f, {0, -5}))));
    InjectView<Sprite>(fillIn("frame_%d", each))
        .setPicture(isChosen ? "Resources/guide/xsyd_0001.png" : "Resources/guide/xsyd_00014.png");
  }
}

// A single blank at the very end is cut off, any other is refused: "Tom " becomes "Tom", while
// "Tom B" gets the hint. A lone blank leaves an empty name, which the next check catches.
bool CreateRole::checkName() {
  const std::string typed = nameBox.text();
  if (const size_t blank = typed.find_first_of(Guide::kBlanks); blank != std::string::npos) {
    if (blank + 1 < typed.size()) return hint(text(kHasBlank)), false;
    nameBox.setText(typed.substr(0, blank));  // keyboards add a blank to each word that they suggest
  }
  if (nameBox.text().empty()) return hint(text(kIsEmpty)), false;
  if (displayWidth(nameBox.text()) > Guide::kNameWidth) return hint(text(kTooLong)), false;
  return true;
}

void CreateRole::confirm() {
  if (!checkName()) return;
  cover.setVisible(true);
  // The scene comes first, because the guide shows its sub-step on the latest scene's layer, and
  // registering a layer removes the present overlay.
  const auto named = [](const Value&) {
    ScenesManager::showMainScene();
    model<GuideManager>().next();
  };
  const auto failed = [this](const auto&...) { cover.setVisible(false); };
  GuideService::createRoleName(nameBox.text(), fillIn("head_%d", headIcon_), {life(), named, failed, failed});
}

}  // namespace guide
