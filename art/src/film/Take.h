// A shot of the opening film: flat pictures that stand and move in a world of metres, past which the eye glides. x runs
// to the right, y away from the eye, z up. Places on the screen are told in the game's units, from the
// screen's middle, y up.
#pragma once
#include "drawing/Movement.h"
#include "drawing/Solid.h"

constexpr float kLength = 4.5f;  // seconds of each shot; CGView.cpp and the soundtrack count on this length, too

// What the air is made of: the sky, and the haze into which all fades that is far away.
struct Sky {
  uint32_t high, middle, low, light;
  V2 sun;                                 // from the horizon's middle
  float glow = 1, haze = .01f, mist = 0;  // haze: how much a metre of air has; mist: how much more near the ground
  Rgb at(V2 fromHorizon) const;
};

class Take {
 public:
  struct Eye {
    V3 from, to;
    float lens = 1000, horizon = -40;  // units that a metre measures at a metre's distance; the horizon's height
  };
  Take(const std::string& name, const Eye& eye, const Sky& sky, uint32_t seed);

  const Eye eye;
  const Sky sky;
  EffectFile effect;
  Movement movement;
  DrawOptions light;

  V3 eyeAt(float t) const { return mix(eye.from, eye.to, t / kLength); }
  V2 seen(V3 p, float t) const;
  // How many units a metre measures on the screen at that place and time.
  float near(V3 p, float t) const { return eye.lens / std::max(.3f, p.y - eyeAt(t).y); }

  // Where a picture is at one moment, and how it looks.
  struct Look {
    V3 at;
    float opacity = 255, turn = 0;
    V2 scale{1, 1};
  };
  using Course = std::function<Look(float t)>;
  struct Span {
    float from, to, step = .25f;  // seconds; the course is asked once in each `step`
  };
  // Shows pictures of which `pixels` pixels make a metre. They are invisible outside the time span `when`.
  Part& show(const std::vector<std::string>& frames, float pixels, Span when, const Course& course);
  Part& show(const std::string& frame, float pixels, const Course& course);

  // A picture taken of a solid, which can be shown where the solid stood, or moved from there.
  struct Photo {
    std::string frame;
    float pixels;
    V3 at;
  };
  // Takes a picture of the solid at its place, as the eye sees it at that moment. `distance` says how many metres from
  // the eye the flat picture will stand, and `fine` how many pixels a unit has.
  Photo photograph(const Solid& solid, float distance, float moment, float fine = 1);
  // Shows the solid through the whole shot.
  void stand(const Solid& solid, float distance, float fine = 1);
  // Where and how large to show a flame or a light that belongs to a solid's picture, `distance` metres away: in the
  // plane of that picture, or it would drift against it while the eye glides.
  struct Pinned {
    V3 at;
    float size;  // by which the thing's own size is multiplied
  };
  Pinned pinned(V3 at, float distance) const;
  void mirror(const Solid& solid, float distance);  // shows the solid's reflection in water at z = 0

  void paintWater(uint32_t deep);

  // Paints the sky, with clouds that drift by `drift` units.
  void paintSky(Output& out, const std::string& file, float cloudy, float drift);
  void write(Output& out);

 private:
  using Develop = std::function<void(Canvas& picture, V2 horizon)>;
  Photo photograph(const Solid& solid, float distance, float moment, float fine, DrawOptions options,
                   const Develop& develop);
  float wave(float x, float down, uint32_t seed) const;
  void addGlitter(int i, int high, float middle);
  const uint32_t seed_;
};
