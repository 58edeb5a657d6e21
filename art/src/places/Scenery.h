// Trees (Plants.cpp), buildings (SceneryBuildings.cpp) and smaller things for landscapes. Each stands on the ground
// around the origin, its length along x. All is told in metres.
#pragma once
#include "drawing/Solid.h"

namespace scenery {
// `leaves` is their colour. The more `detail`, the more and the smaller they are.
Solid leafyTree(float height, uint32_t leaves, uint32_t seed, float detail = 1.5f);
Solid bush(float height, uint32_t leaves, uint32_t seed);
Solid fir(float height, uint32_t seed, float detail = 1);
Solid deadTree(float height, uint32_t seed);
Solid palm(float height, uint32_t seed);
Solid tuft(float height, uint32_t colour, uint32_t seed);  // grass or reeds
Solid boulder(float size, uint32_t colour, uint32_t seed);
void rock(Solid& solid, V3 at, float size, int paint, uint32_t seed);  // adds one to a solid

Paint plaster(uint32_t colour);  // on bricks, which show where it has fallen off
Paint bricks(uint32_t colour);
Paint boards(uint32_t colour);
Solid house(V3 size, const Paint& walls, uint32_t roof, bool isLit = false);  // the size is up to the eaves
Solid hall(V3 size, const Paint& walls, uint32_t roof);                       // of a factory
Solid ruin(V3 size, const Paint& walls, uint32_t seed);
Solid rubble(float radius, uint32_t colour, uint32_t seed);
Solid hut(float length);  // half a barrel of corrugated iron
Solid tent(uint32_t colour);
Solid bunker();
Solid sandbags();
Solid waterTower();
Solid haystack();

Solid fence(float length, uint32_t seed);
Solid telegraphPole(float toNext);  // with wires that reach to the next pole
Solid streetLamp();
Solid tankTrap();
Solid stores(uint32_t seed);  // crates and drums
Solid boat(uint32_t colour);
Solid jetty(float length);

Solid rails(float length);
enum class Load { Closed, Open, Oil, Logs };
Solid wagon(Load load, uint32_t colour);

Solid snowedOn(Solid s, float flat = .58f);  // snow lies where the thing is at least so flat; level ground is 1
}  // namespace scenery
