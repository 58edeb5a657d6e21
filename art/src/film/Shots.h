// The opening film's four shots (Morning.cpp, Border.cpp, Town.cpp and Stand.cpp), each an effect whose sky lies beside
// it as a picture.
#pragma once
#include <functional>

#include "Output.h"
#include "Recipe.h"
#include "film/Take.h"
#include "machines/Tank.h"

namespace shots {
void morning(const Recipe& r, Output& out);  // a river at dawn, with a bridge of steel and a village in the mist
void border(const Recipe& r, Output& out);   // before sunrise tanks come towards the eye, through the border's barrier
void town(const Recipe& r, Output& out);     // a town in flames at night; a tank crosses its street
void stand(const Recipe& r, Output& out);    // the player's tank on a road at sunset, all the enemy's tanks before it

// --- What several shots show

Canvas shadow();  // on the ground, 128 pixels wide
TankDesign enemy(TankKind kind, uint32_t seed);
Solid farTree(Rng& rng);  // one of the many that are drawn coarsely, as they stand far away
// Grass or corn where `height` is above nought, the finer the nearer it stands. `root` is a place on the ground.
void sow(Solid& field, uint32_t colour, const std::function<V3(V2)>& root, const std::function<float(V2)>& height,
         Rng& rng);
}  // namespace shots
