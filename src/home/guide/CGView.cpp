#include "guide/CGView.h"

#include <algorithm>

#include "base/Clock.h"
#include "core/DRUPlaySound.h"
#include "core/Dru.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Pictures.h"
#include "engine/Sound.h"
#include "engine/Stage.h"

namespace guide {

namespace {
struct Shot {
  std::string scene;  // the name of an effect, and of the picture of its sky
  TextId line;
};
const Shot kShots[] = {{"res/video/morning", 125000_text},
                       {"res/video/border", 125001_text},
                       {"res/video/town", 125002_text},
                       {"res/video/stand", 125003_text}};
constexpr float kBlack = 0.7f, kShotTime = 4.5f, kFade = 0.4f;  // the soundtrack is cut to these times
constexpr double kSecondTapAfter = 0.5;                         // so that a double tap doesn't skip the film
}  // namespace

CGView::CGView(std::function<void()> completed)
    : BaseDialog("view/guide/noviceGuide/CGView"), completed_(std::move(completed)) {
  isPopup = false;
  NodeUtil::scaleInShape(InjectView("screen"), 1);  // keeps the film's shape on 4:3 tablets
  DRUPlaySound::playMusic(SoundType::OPENING_FILM, false);
  skipLabel.setPicture("res/video/" + dru.language + "_skip_txt.png");
  OnClick("black", [this] { tapped(); }, {.hasAudio = false, .isScale = false});
  coming_ = prepareShot(0);
  Stage::current().realClock.every(life(), 0, [this](float) { goOn(); });
}

// Adds a shot, still unseen, and loads its pictures ahead.
Effect* CGView::prepareShot(size_t index) {
  if (index == std::size(kShots)) return nullptr;
  const std::string& scene = kShots[index].scene;
  Effect& shot = InjectView("picture").add(make<Effect>(scene));
  Effect::load(scene, shot.life(), [] {});
  Effect::keep(scene, shot.life());
  Stage::current().pictures->keep(scene + ".jpg", shot.life());
  return &shot;
}

void CGView::playShot(size_t index) {
  if (shown_) shown_->remove();
  shown_ = std::exchange(coming_, nullptr);
  if (!shown_) return end();
  shown_->play();
  InjectView<Label>("line").setText(text(kShots[index].line));
  coming_ = prepareShot(index + 1);
}

void CGView::goOn() {
  // The film begins with its soundtrack, which waits until the former music has faded.
  if (!begun_) began_ = wakingTime() - Stage::current().sound->musicTime();
  const float time = float(wakingTime() - began_) - kBlack;
  while (begun_ <= std::size(kShots) && time >= begun_ * kShotTime) playShot(begun_++);
  if (!shown_) return cover.setOpacity(255);
  const float moment = time - (begun_ - 1) * kShotTime;
  shown_->showMoment(moment);
  cover.setOpacity(int(255 * std::clamp(1 - std::min(moment, kShotTime - moment) / kFade, 0.f, 1.f)));
}

void CGView::tapped() {
  const double now = Stage::current().realClock.now();
  if (skipLabel.visible()) {
    if (now - raisedAt_ > kSecondTapAfter) DRUPlaySound::stopMusic(), end();
    return;
  }
  raisedAt_ = now;
  skipLabel.setVisible(true);
  skipLabel.run(Sequence(MoveBy(0.05f, {0, -100}), Wait(1.5f), MoveBy(0.7f, {0, 100}),
                         Call([this] { skipLabel.setVisible(false); })));
}

void CGView::end() {
  if (!completed_) return;
  curtain.close(std::exchange(completed_, nullptr));
}

}  // namespace guide
