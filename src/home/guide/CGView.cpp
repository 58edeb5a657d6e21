#include "guide/CGView.h"

#include "core/DRUPlaySound.h"
#include "core/Dru.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"

namespace guide {

namespace {
struct Shot {
  const char* picture;
  TextId line;
  float zoomFrom, zoomTo;
};
constexpr Shot kShots[] = {{"res/video/morning.jpg", 125000_text, 1, 1.12f},
                           {"res/video/invasion.jpg", 125001_text, 1.2f, 1.02f},
                           {"res/video/ruins.jpg", 125002_text, 1, 1.15f},
                           {"Resources/login/cover_plan.jpg", 125003_text, 1.25f, 1}};
constexpr float kShotTime = 4.5f, kFade = 0.7f;
constexpr double kSecondTapAfter = 0.5;  // a double tap skips nothing
}  // namespace

CGView::CGView(std::function<void()> completed)
    : BaseDialog("view/guide/noviceGuide/CGView"), completed_(std::move(completed)) {
  isPopup = false;
  DRUPlaySound::stopMusic();
  skipLabel.setPicture("res/video/" + dru.language + "_skip_txt.png");
  OnClick("black", [this] { tapped(); }, {.hasAudio = false, .isScale = false});
  for (const Shot& shot : kShots) Stage::current().pictures->load(shot.picture, life(), [] {});
  screen.run(Sequence(Wait(kFade), Call([this] { playShot(0); })));
}

void CGView::playShot(size_t index) {
  if (index == std::size(kShots)) return end();
  const Shot& shot = kShots[index];
  Sprite& picture = InjectView<Sprite>("picture");
  picture.setPicture(shot.picture);
  const float filling = std::max(1.f, node().size().width / picture.size().width);
  picture.setScale(filling * shot.zoomFrom);
  picture.run(ScaleTo(kShotTime, filling * shot.zoomTo));
  InjectView<Label>("line").setText(text(shot.line));
  screen.run(Sequence(FadeIn(kFade), Wait(kShotTime - 2 * kFade), FadeOut(kFade),
                      Call([this, index] { playShot(index + 1); })));
}

void CGView::tapped() {
  const double now = Stage::current().realClock.now();
  if (skipLabel.visible()) {
    if (now - raisedAt_ > kSecondTapAfter) end();
    return;
  }
  raisedAt_ = now;
  skipLabel.setVisible(true);
  skipLabel.run(Sequence(MoveBy(0.05f, {0, -100}), Wait(1.5f), MoveBy(0.7f, {0, 100}),
                         Call([this] { skipLabel.setVisible(false); })));
}

void CGView::end() {
  if (!completed_) return;
  screen.stopMotions();
  curtain.close(std::exchange(completed_, nullptr));
}

}  // namespace guide
