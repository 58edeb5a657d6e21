#include "ui/BaseDialog.h"

#include <algorithm>
#include <vector>

#include "core/DRUPlaySound.h"
#include "engine/Motion.h"
#include "engine/Painter.h"
#include "engine/Stage.h"

namespace {
constexpr int kDimming = 190, kBehindAll = -100;
constexpr float kPopIn = 0.15f;

// Several dialogs upon each other dim the screen only as much as the darkest of them, or it would be black. While an
// upper dialog fades in, it takes over what a lower one has dimmed.
class Dimming : public Panel {
 public:
  using Panel::Panel;

  void draw(Painter& painter) override {
    const float own = strength();
    float above = 0;
    for (auto it = shown_.rbegin(); it != shown_.rend() && *it != this; ++it)
      above = std::max(above, (*it)->strength());
    if (own <= above) return;
    const float missing = (own - above) / (1 - above);
    painter.fill({0, 0, size().width, size().height}, {0, 0, 0, uint8_t(color().a * missing / own)});
  }

 protected:
  void entered() override { shown_.push_back(this); }
  void left() override { std::erase(shown_, this); }

 private:
  float strength() const {
    float strength = color().a / 255.f;
    for (const Node* node = this; node; node = node->parent())
      strength *= node->visible() ? node->opacity() / 255.f : 0;
    return strength;
  }

  static inline std::vector<const Dimming*> shown_;  // the dimmings on the stage, the lowest first
};
}  // namespace

BaseDialog::BaseDialog(std::string_view layout)
    : BaseView(layout), mask(node().add(make<Dimming>(Stage::current().size()), kBehindAll)) {
  node().setSize(mask.size());
  mask.name = "mask";
  mask.setPosition(Stage::current().centre());
  setBGOpacity(kDimming);
  auto cancel = [this] {
    if (!isCanceledOnTouchOutside) return;
    DRUPlaySound::playEffect(SoundType::COMMON_CLICK);
    dismiss();
  };
  OnClick(mask, cancel, {.hasAudio = false, .isScale = false});
}

void BaseDialog::setBGOpacity(int opacity) { mask.setColor({0, 0, 0, uint8_t(opacity)}); }

void BaseDialog::popIn() {
  node().setOpacity(0);
  node().run(FadeIn(kPopIn).eased(sineOut));
}

void dismissAllDialogs() { runningScene().dialogStack.clean(); }
