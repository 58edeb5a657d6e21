// What people wear. Badges are the game's own: a lozenge, with wings for officers.
#pragma once
#include "drawing/Pen.h"
#include "faces/Person.h"

void drawCoat(const Pen& pen, const Person& person);
void drawArms(const Pen& pen, const Person& person);  // only arms that are folded or salute
void drawHat(const Pen& pen, const Person& person);
Pen::Curve roomForHair(const Person& person);  // all that the hat leaves free
