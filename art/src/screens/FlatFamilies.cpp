/*
 * Lists the flat pictures of screens/Flats.h under the names by which a recipe asks for them. Each
 * entry is a small function that reads size, colours, numbers or words from the recipe, fills in
 * defaults for what may be left out, and hands them to the drawing function. Nothing is kept
 * between calls, and apart from "plain", which paints its single colour here, the drawing happens
 * elsewhere.
 */
#include "Family.h"
#include "screens/Flats.h"

// A default colour may be the name of a tone or six hex digits. Several names can share one
// drawing function, as "panel" and "box" do: the box fixes its colours and takes nothing but the
// size from the recipe.
FamilyGroup flatFamilies() {
  return {
      {"panel",
       [](auto& r) {
         // A missing edge has a meaning of its own, for panel() then draws a gleam along one side
         // instead of a line around. That is why has() is asked first and no default colour stands
         // in.
         const auto edge = r.has("edge") ? std::optional(r.colour("edge", "")) : std::nullopt;
         return panel(r.w, r.h, r.colour("colour", "dark"), edge, r.number("alpha", .82f));
       }},
      // A field in which the player writes, ticks or reads an amount.
      {"box", [](auto& r) { return panel(r.w, r.h, 0x0c0f10, 0xd4c090, .82f); }},
      {"cushion", [](auto& r) { return cushion(r.w, r.h, r.colour("colour", "0a0c0a"), r.number("alpha", .6f)); }},
      {"counter", [](auto& r) { return counter(r.w, r.h); }},
      {"ground", [](auto& r) { return ground(r.w, r.h, r.colour("colour", "dark")); }},
      {"strip",
       [](auto& r) {
         // Without an align both ends of the strip run out into nothing.
         return strip(r.w, r.h, r.colour("colour", "dark"), r.number("alpha", .85f), r.number("align", .5f));
       }},
      {"cloth", [](auto& r) { return cloth(r.w, r.h, r.colour("colour", "dark"), r.seed()); }},
      {"felt",
       [](auto& r) { return felt(r.w, r.h, r.colour("colour", "green"), r.colour("edge", "brass"), r.seed()); }},
      {"paper", [](auto& r) { return paper(r.w, r.h, r.seed()); }},
      {"shade",
       [](auto& r) { return shade(r.w, r.h, r.colour("colour", "000000"), r.number("alpha", .8f), r.number("from")); }},
      {"plain",
       [](auto& r) {  // one colour
         // Worked out once and copied into the painter, which returns it whatever the place.
         const Canvas::Px one = Canvas::Px::of(r.colour("colour", "000000"), r.number("alpha", 1));
         return Canvas::painted(r.w, r.h, [=](float, float) { return one; });
       }},
      {"rays", [](auto& r) { return rays(r.w, r.h, r.colour("colour", "ffc860")); }},
      {"glow", [](auto& r) { return glow(r.w, r.h, r.colour("colour", "ffc040")); }},
      {"halo", [](auto& r) { return halo(r.w, r.h, r.colour("colour", "ffc040")); }},
      {"sweep", [](auto& r) { return sweep(r.w, r.h); }},
      {"speck", [](auto& r) { return speck(r.w, r.h); }},
      {"rule", [](auto& r) { return rule(r.w, r.h, r.colour("colour", "d4ae60")); }},
      {"underline", [](auto& r) { return underline(r.w, r.h, r.colour("colour", "cream")); }},
      {"chevron", [](auto& r) { return chevron(r.w, r.h, r.colour("colour", "gold")); }},
      {"route", [](auto& r) { return route(r.w, r.h, r.colour("colour", "b03424")); }},
      {"place", [](auto& r) { return place(r.w, r.h, r.whole("open")); }},
      {"pencil", [](auto& r) { return pencil(r.w, r.h, r.colour("colour", "c03020"), r.seed()); }},
      {"pointer", [](auto& r) { return pointer(r.w, r.h, r.colour("colour", "f0a030")); }},
      {"hoop", [](auto& r) { return hoop(r.w, r.h, r.colour("colour", "ffc040"), r.whole("arcs", 3)); }},
      {"bubble", [](auto& r) { return bubble(r.w, r.h, r.whole("right") > 0); }},
      {"dot", [](auto& r) { return redDot(r.w, r.h); }},
      {"bar", [](auto& r) { return barFill(r.w, r.h, r.colour("colour", "green")); }},
      {"trough", [](auto& r) { return trough(r.w, r.h); }},
      {"stamp",
       [](auto& r) { return stamp(r.w, r.h, r.words(), r.colour("colour", "b03424"), r.number("turn", -12)); }},
      {"ribbon", [](auto& r) { return ribbon(r.w, r.h, r.words(), r.colour("colour", "red")); }},
      {"bang", [](auto& r) { return bang(r.w, r.h, r.words(), r.colour("colour", "red")); }},
      {"corner", [](auto& r) { return corner(r.w, r.h, r.words(), r.colour("colour", "red")); }},
  };
}
