/*
 * Builds short motions out of moves and scalings and starts them on a node.
 */
#include "modules/Shakes.h"

#include "engine/Motion.h"

static void shakeAlong(Node& node, Point way, float seconds) {
  // The node comes to rest where it is now, so it should be still when this is called. From x =
  // 100 with amplitude 10 it goes to 110, 90 and back to 100.
  const Point here = node.position();
  node.run(Sequence(MoveTo(seconds, here + way), MoveTo(seconds, here - way), MoveTo(seconds, here)));
}

void horizontalShake(Node& node, float amplitude, float seconds) { shakeAlong(node, {amplitude, 0}, seconds); }
void verticalShake(Node& node, float amplitude, float seconds) { shakeAlong(node, {0, amplitude}, seconds); }

void scaleShake(Node& node, float seconds) {
  const float x = node.scaleX(), y = node.scaleY();
  node.run(Sequence(ScaleTo(seconds, x * 1.1f, y * 1.1f), ScaleTo(seconds, x, y)));
}

void equipSuitParticleAnim(Node& particle) {
  constexpr float kSide = 80, kSeconds = 0.5f;
  particle.setOpacity(190);
  particle.setPosition({9, 9});
  // The four moves add up to zero, so the square doesn't drift; one round takes two seconds.
  particle.run(Forever(Sequence(MoveBy(kSeconds, {0, kSide}), MoveBy(kSeconds, {kSide, 0}),
                                MoveBy(kSeconds, {0, -kSide}), MoveBy(kSeconds, {-kSide, 0}))));
}
