/*
 * Fills an icon from an ItemData, and can do so again when a list reuses the icon. The order in
 * setData matters: the frame's picture comes before the positions that depend on its size, and the
 * name is fitted before setTitlePosition reads its height.
 */
#include "award/ItemIcon.h"

#include "base/Text.h"
#include "core/InternationalUtil.h"
#include "engine/Effect.h"

namespace award {

namespace {
constexpr size_t kShortName = 8;  // a name with fewer characters gets a single line
constexpr float kOneLine = 25;
constexpr int kAboveAll = 999;
}  // namespace

void ItemIcon::setData(const ItemData& data) {
  // Stored first, because setTitlePosition takes `bgScale` from here.
  params_ = data;
  fatherSprite.setPicture(data.bg);
  fatherSprite.setScale(data.bgScale);
  childSprite.setPicture(data.icon);
  childSprite.setScale(data.iconScale);
  if (data.callback)
    OnClick(fatherSprite, data.callback, {.isScale = false, .beganFunc = data.beganFunc});
  else
    fatherSprite.setTouchable(false);

  num.setText(data.num > 0 ? std::to_string(data.num) : "");
  num.setFont("", data.fontSize);
  const Size frame = fatherSprite.size() * data.bgScale;
  // Positions count from the icon's middle: a frame of 100 x 100 at scale 1 puts the count at (39,
  // -42), near the lower right corner.
  num.setPosition({frame.width / 2 - 11 * data.bgScale, 8 - frame.height / 2});

  Size room = data.size;
  // The low room makes fitName shrink a short name instead of letting it wrap. An empty size must
  // stay empty, as fitName takes it for no limit.
  if (characterCount(data.name) < kShortName && room != Size{}) room.height = kOneLine;
  name.setText(data.name);
  fitName(room, InternationalUtil::getItemIconNameFontSize());
  name.setColor(data.nameTextColor);
  setTitlePosition(2);

  corner.setPicture(data.corner.cornerUrl);
  corner.setPosition(data.corner.pos);
  corner.setScale(data.bgScale);
  setFlame(data.hasFlame);
}

void ItemIcon::setTitlePosition(int position) {
  const Size frame = fatherSprite.size() * params_.bgScale;
  const float height = name.size().height;
  // The anchor is the middle of the name's upper edge. Below a frame 100 high that edge lies at 3
  // - 99 / 2 = -46.5, just inside the frame.
  name.setAnchor({0.5f, 1});
  switch (position) {
    case 1:
      return name.setPosition({0, frame.height / 2 + height});
    case 2:
      return name.setPosition({0, 3 - (frame.height - 1) / 2});
    case 3:
      return name.setPosition({0, 13 + height - frame.height / 2});
    case 4:
      return name.setPosition({frame.width + 75, height / 2});
    case 5:
      return name.setPosition({-46, 48});
  }
}

void ItemIcon::setFlame(bool burns) {
  // A reused icon may still carry the flame of its former award.
  if (flame_) flame_->remove();
  if (!burns) return;
  Effect& flame = fatherSprite.add(make<Effect>("fx/ui/Flame"), kAboveAll);
  const float middle = fatherSprite.size().width / 2;
  flame.setPosition({middle, middle});
  flame.play();
  flame_ = flame;
}

}  // namespace award
