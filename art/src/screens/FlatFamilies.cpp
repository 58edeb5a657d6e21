#include "Family.h"
#include "screens/Flats.h"

FamilyGroup flatFamilies() {
  return {
      {"panel",
       [](const Recipe& r) {
         return panel(r.w, r.h, r.colour("colour", "dark"), r.colour("edge", "7c7a66"), r.number("alpha", .82f));
       }},
      // A field in which the player writes, ticks or reads an amount.
      {"box", [](const Recipe& r) { return panel(r.w, r.h, 0x0c0f10, 0xd4c090, .82f); }},
      {"cushion",
       [](const Recipe& r) { return cushion(r.w, r.h, r.colour("colour", "0a0c0a"), r.number("alpha", .6f)); }},
      {"counter", [](const Recipe& r) { return counter(r.w, r.h); }},
      {"ground", [](const Recipe& r) { return ground(r.w, r.h, r.colour("colour", "dark")); }},
      {"strip",
       [](const Recipe& r) {
         return strip(r.w, r.h, r.colour("colour", "dark"), r.number("alpha", .85f), r.number("align", .5f));
       }},
      {"cloth", [](const Recipe& r) { return cloth(r.w, r.h, r.colour("colour", "dark"), r.seed()); }},
      {"felt",
       [](const Recipe& r) {
         return felt(r.w, r.h, r.colour("colour", "green"), r.colour("edge", "7c7a66"), r.seed());
       }},
      {"paper", [](const Recipe& r) { return paper(r.w, r.h, r.seed()); }},
      {"shade",
       [](const Recipe& r) {
         return shade(r.w, r.h, r.colour("colour", "000000"), r.number("alpha", .8f), r.number("from"));
       }},
      {"plain",
       [](const Recipe& r) {  // one colour
         Canvas c(r.w, r.h);
         uint32_t colour = r.colour("colour", "000000");
         float alpha = r.number("alpha", 1);
         c.eachPixel([=](int, int, Canvas::Px& p) { p = Canvas::Px::of(colour, alpha); });
         return c;
       }},
      {"rays", [](const Recipe& r) { return rays(r.w, r.h, r.colour("colour", "ffc860")); }},
      {"glow", [](const Recipe& r) { return glow(r.w, r.h, r.colour("colour", "ffc040")); }},
      {"halo", [](const Recipe& r) { return halo(r.w, r.h, r.colour("colour", "ffc040")); }},
      {"sweep", [](const Recipe& r) { return sweep(r.w, r.h); }},
      {"speck", [](const Recipe& r) { return speck(r.w, r.h); }},
      {"rule", [](const Recipe& r) { return rule(r.w, r.h, r.colour("colour", "d4ae60")); }},
      {"underline", [](const Recipe& r) { return underline(r.w, r.h, r.colour("colour", "cream")); }},
      {"chevron", [](const Recipe& r) { return chevron(r.w, r.h, r.colour("colour", "gold")); }},
      {"route", [](const Recipe& r) { return route(r.w, r.h, r.colour("colour", "b03424")); }},
      {"place", [](const Recipe& r) { return place(r.w, r.h, r.whole("open")); }},
      {"pencil", [](const Recipe& r) { return pencil(r.w, r.h, r.colour("colour", "c03020"), r.seed()); }},
      {"pointer", [](const Recipe& r) { return pointer(r.w, r.h, r.colour("colour", "f0a030")); }},
      {"hoop", [](const Recipe& r) { return hoop(r.w, r.h, r.colour("colour", "ffc040"), r.whole("arcs", 3)); }},
      {"bubble", [](const Recipe& r) { return bubble(r.w, r.h, r.whole("right") > 0); }},
      {"dot", [](const Recipe& r) { return redDot(r.w, r.h); }},
      {"bar", [](const Recipe& r) { return barFill(r.w, r.h, r.colour("colour", "green")); }},
      {"trough", [](const Recipe& r) { return trough(r.w, r.h); }},
      {"stamp",
       [](const Recipe& r) { return stamp(r.w, r.h, r.words(), r.colour("colour", "b03424"), r.number("turn", -12)); }},
      {"ribbon", [](const Recipe& r) { return ribbon(r.w, r.h, r.words(), r.colour("colour", "red")); }},
      {"bang", [](const Recipe& r) { return bang(r.w, r.h, r.words(), r.colour("colour", "red")); }},
      {"corner",
       [](const Recipe& r) { return corner(r.w, r.h, r.words(), r.colour("colour", "red"), r.number("align")); }},
  };
}
