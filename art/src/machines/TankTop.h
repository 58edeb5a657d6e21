// The last step of building a tank: the gun, and what carries it on the hull. That is a turret (TankTurret.cpp), a
// casemate, a fort or an open mount (TankCasemate.cpp), or a frame for rockets (TankRockets.cpp). The gun itself, a
// lorry's canopy and the fortress stand in TankTop.cpp.
#pragma once
#include "machines/TankHull.h"

class TankTop : private TankHull {
 public:
  explicit TankTop(const TankDesign& design) : TankHull(design) {}
  Tank build();

 private:
  static V3 ahead(float degrees) { return {std::cos(radians(degrees)), 0, std::sin(radians(degrees))}; }  // and up
  void gun(V3 root, float degrees);
  float muzzleBrake(V3 root, V3 aim, float tube);

  // The measures of a turret. `face` is where its front is at the gun's height, `side` half its width there, and
  // `flank` tells from where to where its sides are flat.
  struct Shell {
    float x, ring, face = 0, side = 0, rear = 0, floor, roof, gunZ;
    V2 flank{};
  };
  void turret(), openTurret(), smallTurrets();
  Shell turretShell(TopShape shape, float x, float y, float ring, float z);
  void openWalls(V3 middle, const std::vector<V2>& outline, float tall, float lean);
  void mantlet(const Shell& shell, float y);
  void turretFittings(const Shell& shell);
  void spareLinks(const Shell& shell, float from);
  void smokeDischargers(const Shell& shell);
  void frameAerial(const Shell& shell);
  void apron(const Shell& shell);
  // Moves a wreck's turret, which is all triangles from `first` on, off its ring.
  void liftOff(size_t first, V3 ring, const Pose& off);

  void casemate(), fort(), mount();
  void casemateMantlet(V3 root, float high);
  void shield(float back, float face, float half, float tall);

  void rockets(), rails(), canopy();

  void fortress();
  void bridge(float stern, float y, float deck);
  void battery(float y, float deck);
};
