// The geometry of the battlefield. A diagonal divides it, which falls to the right by 45 degrees. The left side drives
// up from the lower left, the right side down from the upper right, and the ground moves beneath each of them.
#pragma once
#include <cmath>
#include <numbers>

#include "battle/CombatRecord.h"
#include "engine/Geometry.h"

namespace battle::BattleConfig {

inline constexpr float SPEED = 150;            // of the ground and of all that lies on it, in units a second
inline constexpr float SHOOT_INTERVAL = 0.2f;  // seconds between the shots of a burst
inline constexpr float TANK_DESTROY_TIME = 7;  // seconds until the ground has carried a thing out of sight

// The width is half the distance between neighbours in a row, the height is the distance between the rows.
inline constexpr Size FORMATION_CELL_SIZE{75, 170};
inline constexpr float FORMATION_ANGLE1 = std::numbers::pi_v<float> / 4;   // the slope of a row
inline constexpr float MAP_ANGLE = std::numbers::pi_v<float> / 12 + 0.1f;  // the slope of the way to the enemy
inline constexpr int FORMATION_COLS = 3;

// The picture of a battleground. It repeats at distances of `offset`.
struct Ground {
  Point offset;
  float dx;        // how far the right side's picture reaches beyond the window's right edge
  Point start1{};  // the lower left corner of the left side's picture, from that of the window
};
inline constexpr Ground GROUND[] = {{{934, 346}, 0},   {{944, 334}, 0},   {{983, 379}, 100, {0, -50}},
                                    {{752, 286}, 0},   {{740, 373}, 200}, {{740, 373}, 200},
                                    {{727, 368}, 200}, {{749, 373}, 200}};

// The directions in which a tank can move, as its own side sees them: forward is towards the enemy.
enum Direction { Forward = 1, Back, ToLeft, ToRight };
inline Point way(Side side, Direction direction) {
  const bool isAside = direction >= ToLeft;
  const Point step = isAside ? Point{-std::cos(FORMATION_ANGLE1), std::sin(FORMATION_ANGLE1)}
                             : Point{std::cos(MAP_ANGLE), std::sin(MAP_ANGLE)};
  return step * ((side == Left) == (direction == Forward || direction == ToLeft) ? 1 : -1);
}
inline Point forward(Side side) { return way(side, Forward); }

inline float panOf(Side side) { return side == Left ? -0.5f : 0.5f; }  // where the sounds of this side come from

// The rows are staggered, so each of the six positions has a half-column of its own. Half-columns are counted from the
// top, and tanks in later ones are drawn over those in earlier ones.
inline int halfColumn(Spot spot) {
  const bool isFront = spot.pos <= FORMATION_COLS;
  return 2 * ((spot.pos - 1) % FORMATION_COLS) + (isFront == (spot.side == Right));
}

// What lies in a formation, from back to front. Tanks and the effects on them are ordered by their half-columns, too.
enum Depth { Wrecks = -2, Beneath, Effects = 10, Smoke = 17, Signs = 20, Tips = 30 };

inline Point gridPoint(Spot spot, float stageWidth) {
  const Point origin = spot.side == Left ? Point{stageWidth / 5, 430} : Point{stageWidth * 4 / 7, 510};
  const int row = (spot.pos - 1) / FORMATION_COLS;
  return origin + way(Left, ToRight) * (halfColumn(spot) * FORMATION_CELL_SIZE.width) -
         forward(spot.side) * (row * FORMATION_CELL_SIZE.height);
}

}  // namespace battle::BattleConfig
