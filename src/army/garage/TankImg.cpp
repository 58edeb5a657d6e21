#include "garage/TankImg.h"

#include "core/Config.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "engine/Stage.h"

namespace garage {

namespace {
constexpr TextId kDead = 14012_text;
constexpr float kLoadsApart = 0.02f;  // seconds from one tank's loading to the next
}  // namespace

void ConditionBars::show(const Condition& condition) {
  constexpr int64_t full = 1000;
  node().setVisible(!condition.isDead);
  blood.show(roundedDown(condition.blood * full), full);
  morale.show(condition.morale);
}

TankImg::TankImg(const tank::TankEntity& tank, int direction, int position)
    : BaseView("view/garage/TankImg"),
      avatar_{tank.getResID(), direction == kOwnSide},
      height_(float(config("tank_res")[tank.getResID()]["buff_pos"]["y"].number())) {
  name.setText(tank.name());
  name.setColor(tank.getFontColor());
  dead.setText(text(kDead));
  bars.node().setPosition({-47, height_ - 12});
  showCondition({});

  // The tanks of a formation load their sheets one after the other, because six sheets at once would hold up a frame.
  const auto load = [this] { Stage::current().pictures->loadSheet(avatar_.sheet(), life(), [this] { showFrames(); }); };
  body.run(Sequence(Wait((position - 1) * kLoadsApart), Call(load)));
}

void TankImg::showCondition(const std::optional<Condition>& condition) {
  name.setPosition({0, height_ + (condition ? 10 : 0)});
  dead.setVisible(condition && condition->isDead);
  bars.node().setVisible(false);
  if (condition) bars.show(*condition);
}

void TankImg::setWrecked(bool isWrecked) {
  barrel.setVisible(!isWrecked);
  if (body.picture()) showFrames();
}

void TankImg::showFrames() {
  body.setPicture(barrel.visible() ? avatar_.body() : avatar_.wreck());
  barrel.setPicture(avatar_.barrel());
}

}  // namespace garage
