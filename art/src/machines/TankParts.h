// The first step of building a tank: its measures, its paints, and the small parts that hulls and turrets share.
#pragma once
#include "machines/Tank.h"
#include "machines/TankPaint.h"

inline const float kSides[] = {-1, 1};
constexpr V3 kAhead{1, 0, 0}, kLeft{0, 1, 0};

class TankParts : protected Solid {
 protected:
  explicit TankParts(const TankDesign& design);
  TankParts(const TankParts&) = delete;

  void mixPaints();
  void bolt(V3 at, V3 dir, float size);
  void boltRing(V3 middle, V3 axis, float radius, int count, float size);  // around an axis along y
  void mark(V3 at, float size, float room = 9);  // the design's sign on both sides; a number shrinks to fit the room
  void star(V3 at, V3 out, float radius);        // a raised star of metal
  void cupola(V3 at, float radius);
  void hatch(V3 at, float radius);
  void grille(float x0, float x1, float y0, float y1, float z);
  void machineGun(V3 at);
  void aerial(V3 at, float height);
  void roll(V3 from, float wide, float radius, float end);          // of canvas, across the tank
  void boxes(V3 corner, V3 opposite, float bevel, Pose pose = {});  // on both sides, as mirror images
  void trimFlanks(V3 corner, V3 opposite);                          // along both sides of the best tanks

  const TankDesign design;  // what to build
  Rng rng;
  Tank tank;
  const float length, width, front, rear;        // the hull's measures and its ends
  float glacis = 2;                              // where its front plate meets the deck
  float track = .5f;                             // a track's width
  float zTrack = 1, zDeck = 1.5f, zNose = .95f;  // heights of the tracks, the deck and the foremost edge
  int armour, steel, rubber, dark, wood, canvas, lamp, trim;

 private:
  Markings marks_ = std::make_shared<std::vector<Marking>>();
};
