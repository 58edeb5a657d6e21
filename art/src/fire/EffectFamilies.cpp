/*
 * Gives each still picture a name and a small adapter that unpacks a recipe into plain arguments,
 * so the painters themselves never see a recipe; vignette also reads a strength, with .6 as
 * fallback.
 */
#include "Family.h"
#include "fire/Effects.h"
#include "fire/Gunfire.h"

FamilyGroup effectFamilies() {
  return {
      {"crater", [](const Recipe& r) { return crater(r.w, r.h, r.seed()); }},
      {"trackmark", [](const Recipe& r) { return trackMark(r.w, r.h); }},
      {"farfield", [](const Recipe& r) { return farField(r.w, r.h); }},
      {"tracer", [](const Recipe& r) { return tracer(r.w, r.h); }},
      {"wake", [](const Recipe& r) { return wake(r.w, r.h, r.seed()); }},
      {"wire", [](const Recipe& r) { return wire(r.w, r.h, r.seed()); }},
      {"vignette", [](const Recipe& r) { return vignette(r.w, r.h, r.number("strength", .6f)); }},
  };
}
