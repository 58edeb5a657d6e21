// Draws solids as a camera sees them, in soft light.
#pragma once
#include "drawing/Solid.h"

struct Camera {
  V3 eye, right, up, back;  // `back` points from the scene to the eye
  float scale = 1;          // pixels per unit (at distance 1 for a perspective view)
  bool perspective = false;
  V2 centre;  // where the eye's axis meets the picture
  static Camera slanted(float elevationDegrees, float pixelsPerUnit, V2 centre, V3 target = {});
  static Camera lens(V3 eye, V3 target, float pixelsAtDistance1, V2 centre);
  V2 project(V3 p) const;  // picture point, y down
};

struct Light {
  V3 towards;
  Rgb colour;
  bool key;  // belongs to the sun or another main light, not to the sky
};

struct Shot {  // one drawn picture
  int w = 0, h = 0;
  std::vector<float> rgba;  // linear light, premultiplied
};

struct DrawOptions {
  int samples = 3;        // per pixel and axis
  bool shadow = false;    // draw the shadow on the ground z = 0
  int onlyPart = -1;      // keep only pixels whose nearest surface is this part
  int hidePart = -1;      // leave this part out of the picture (its shadow stays)
  Shot* front = nullptr;  // a second picture, for all parts but 0: something may be drawn between both
  float exposure = 1;
  float shadowMap = 420;  // points along each side of a key light's map, see Lighting; others have half
  int skyLights = 36, keyLights = 14;
  Rgb sky{.52f, .60f, .72f}, key{2.55f, 2.28f, 1.85f}, bounce{.20f, .17f, .12f};
  V3 keyFrom{-.62f, -.28f, .80f};           // where the key light stands: to the camera's right, away from it, up
  std::vector<Light> extra;                 // more lights; their `towards` has the axes of `keyFrom`
  std::function<Rgb(Rgb seen, V3 at)> air;  // the colour of a place, seen through the air before it
};

class Lighting;  // drawing/Lighting.h
Shot draw(const Solid& solid, const Camera& camera, int w, int h, const DrawOptions& options = {});
Shot draw(const Solid& solid, const Camera& camera, int w, int h, const DrawOptions& options, const Lighting& lighting);
