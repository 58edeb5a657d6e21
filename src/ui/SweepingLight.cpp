/*
 * Builds a light inside a stencil and moves it across in an endless loop, which rests beneath
 * dialogs.
 */
#include "ui/SweepingLight.h"

#include <cmath>

#include "engine/Motion.h"
#include "ui/Rest.h"

Own<Node> sweepingLight(std::string_view shape, Point middle, float pause) {
  constexpr float kOverhang = 1.1f;
  auto stencil = make<Stencil>(shape);
  stencil->shape().setPosition(middle);
  Sprite& light = stencil->add(make<Sprite>("Resources/main_city/q2.png"));
  const Size size = stencil->shape().size();
  // Makes the light a tenth higher than the shape, but never shrinks it: heights of 200 and 100
  // give a scale of 2.2.
  const float fitting = std::max(1.f, kOverhang * size.height / light.size().height);
  // Half of both widths, so the light starts and ends just outside the shape.
  const Point out{(size.width + light.size().width * fitting) / 2, 0};
  light.setScale(fitting);
  light.setGlowing(true);
  light.setPosition(middle - out);
  sweep(light, out * 2, pause);
  return stencil;
}

void sweep(Node& light, Point by, float pause) {
  constexpr float kSeconds = 1, kSteps = 16;  // few steps, as each draws the whole stage
  const auto inSteps = [](float progress) { return std::floor(progress * kSteps) / kSteps; };
  // Place() returns the light to where it stood when sweep() was called, so it must be in its
  // starting position by then.
  light.run(Forever(Sequence(MoveBy(kSeconds, by).eased(inSteps), Place(light.position()), Wait(pause))));
  restBeneathDialogs(light);
}
