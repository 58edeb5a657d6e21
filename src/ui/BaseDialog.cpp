#include "ui/BaseDialog.h"

#include "core/DRUPlaySound.h"
#include "engine/Motion.h"
#include "engine/Stage.h"

namespace {
constexpr int kDimming = 190, kBehindAll = -100;
constexpr float kPopIn = 0.15f;
}  // namespace

BaseDialog::BaseDialog(std::string_view layout)
    : BaseView(layout), mask(node().add(make<Panel>(Stage::current().size()), kBehindAll)) {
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
