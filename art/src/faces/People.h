// People, as a wartime poster shows them.
#pragma once
#include "drawing/Canvas.h"
#include "faces/Person.h"

struct Sitting {
  int w, h;
  uint32_t ground;  // the poster's colour, which also lights the figure from behind
  bool facesLeft;
};

Canvas portrait(const Person& person, const Sitting& sitting);  // close up before a rayed sky, in a frame
Canvas likeness(const Person& person, const Sitting& sitting);  // the same without a frame
// A person cut out, as far down as the picture's shape allows. `fade` is the share of the picture's height over which
// he fades at its lower edge; `aside` moves him sideways, away from where he looks, in the units of Person.h.
Canvas figure(const Person& person, const Sitting& sitting, float fade, float aside);
Canvas parade(const Person& chief, const Sitting& sitting);  // with two of the staff, all looking one way
