// What explodes in the open: guns, shells and wrecks. The land throws every bang back, later and duller.
#pragma once
#include "Sound.h"

// `weight` tells the caliber: .5 is a light gun, 1 a heavy tank's, 2 artillery.
Sound gun(float weight, int take);  // each take is the same gun, heard from elsewhere
void fire(Sound& s, float at, float weight, Place from = {});
void burst(Sound& s, float at, float weight, Place from = {});

void earth(Sound& s, float at, float weight, Place from = {});       // thrown up by a shell, it rains down
void answer(Sound& s, float at, const Wave& bang, Place from = {});  // what the land gives back of any bang
