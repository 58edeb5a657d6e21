// Hair, in two layers: what hangs behind the neck, and what lies on the head.
#pragma once
#include "drawing/Pen.h"
#include "faces/Person.h"

void drawHairBehind(const Pen& pen, const Person& person);
void drawHair(const Pen& pen, const Person& person);
