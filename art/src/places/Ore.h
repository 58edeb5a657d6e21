// What is dug in the mines: stones with veins of metal, and heaps of them.
#pragma once
#include "drawing/Canvas.h"

constexpr uint32_t kSilver = 0xd8e4f4, kGold = 0xf0c040;

Paint ore(uint32_t colour);     // brown stone with veins of metal, and dust on all that looks up
Paint nugget(uint32_t colour);  // the metal itself

Solid stone(float size, const Paint& paint, Rng& rng);

constexpr float kSteep = .86f;  // a heap's height, as a share of its radius
// A cone of lumps, some of which may be `bare` metal.
Solid heap(float radius, float lump, const Paint& paint, uint32_t seed, const Paint& bare = nullptr);

constexpr float kHill = 32;  // how far the eye stands above the horizon, in degrees
// Takes a picture from the hill. The ground's middle lies `foot` of the picture's height below its upper edge.
Canvas fromTheHill(const Solid& solid, int w, int h, float pixelsPerMetre, float foot, bool castsShadow = true);
