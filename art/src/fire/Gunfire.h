// Shots and explosions. Each puts its pictures into an effect once, and can then be set off in any of its movements.
#pragma once
#include "drawing/Movement.h"

// When and where something goes off, and how large.
struct Cue {
  float time = 0;
  V2 at{};
  float scale = 1;
};

Movement mirrored(Movement m);  // left for right

class Gunshot {
 public:
  struct Gun {
    float reach = 100;  // of the flame, in pixels
    float fat = 1;
    bool brake = false;  // throws flames to both sides
    float length = .5f;  // seconds until the smoke has thinned out
  };
  Gunshot(EffectFile& effect, const Gun& gun, uint32_t seed);
  void fire(Movement& m, const Cue& cue, float degrees = 0) const;  // the cue is the gun's mouth

 private:
  Gun gun_;
  std::vector<std::string> smoke_;
  std::string flash_, light_, shine_;
};

class Explosion {
 public:
  struct Charge {
    float size = 150;  // across the ball, in pixels
    float fire = 1;    // how long it burns, against the usual
    float length = 1;
    uint32_t smoke = 0x4a443e;
    int jets = 5;        // arms that shoot out of the ball
    float shine = 1;     // how far it lights the ground, against the usual
    bool earth = false;  // a shell that missed: it throws up soil
  };
  Explosion(EffectFile& effect, const Charge& charge, uint32_t seed);
  void setOff(Movement& m, const Cue& cue) const;

 private:
  Charge charge_;
  uint32_t seed_;
  std::vector<std::string> ball_, debris_;
  std::string star_, light_, shine_, wave_, scorch_, spark_, dust_;
};

Canvas streak(int w, int h);  // a spark that flies to the right
