#include "ui/SweepingLight.h"

#include "engine/Motion.h"

Own<Node> sweepingLight(std::string_view shape, Point middle, float pause, float scale) {
  constexpr float kSweep = 1, kOverhang = 1.1f;
  auto stencil = make<Stencil>(shape);
  stencil->shape().setPosition(middle);
  stencil->shape().setScale(scale);
  Sprite& light = stencil->add(make<Sprite>("Resources/main_city/q2.png"));
  const Size size = stencil->shape().size() * scale;
  const float fitting = std::max(1.f, kOverhang * size.height / light.size().height);
  const Point out{(size.width + light.size().width * fitting) / 2, 0};
  light.setScale(fitting);
  light.setGlowing(true);
  light.setPosition(middle - out);
  light.run(Forever(Sequence(MoveTo(kSweep, middle + out), Place(middle - out), Wait(pause))));
  return stencil;
}
