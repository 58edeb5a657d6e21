// People, as a wartime poster shows them.
#pragma once
#include "drawing/Canvas.h"
#include "faces/Person.h"

struct Sitting {
  int w, h;
  uint32_t ground;  // the poster's colour, which also lights the figure from behind
  bool facesLeft;
};

Canvas portrait(const Person& person, const Sitting& s);  // the head, close up, before the ground's colour
Canvas likeness(const Person& person, const Sitting& s);  // head and chest before a rayed sky
// A person cut out, as far down as the picture's shape allows; `fade` is the share of its height over which it fades,
// and `aside` how far the picture's middle lies beside the usual one.
Canvas figure(const Person& person, const Sitting& s, float fade, float aside);
Canvas parade(const Person& chief, const Sitting& s);  // with two of the staff, all looking one way
