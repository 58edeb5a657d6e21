// The last step of building a tank: its turret or whatever else stands on the hull, and the gun.
#pragma once
#include "machines/TankHull.h"

class TankTop : private TankHull {
 public:
  explicit TankTop(const TankDesign& design) : TankHull(design) {}
  Tank build();

 private:
  // The measures of a turret. `face` is where its front is at the gun's height, `side` half its width there, and
  // `flank` tells from where to where its sides are flat.
  struct Shell {
    float x, ring, face = 0, side = 0, rear = 0, floor, roof, gunZ;
    V2 flank{};
  };
  Shell turretShell(TopShape shape, float x, float y, float ring, float z);
  void turretFittings(const Shell& shell, float y);
  void smallTurrets();
  void apron(const Shell& shell);
  void mantlet(const Shell& shell, float y, float calibre);
  void gun(V3 root, float degrees, float barrel, float calibre, Brake brake);
  // Moves a wreck's turret, which is all triangles from `first` on, off its ring.
  void liftOff(size_t first, V3 ring, const Pose& off);

  void turret();
  void openTurret();
  void casemate();
  void fort();
  void mount();
  void rockets();
  void rails();
  void canopy();
  void fortress();
};
