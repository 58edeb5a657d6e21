// A head without its hair: skull, light and shadow, features and years.
#pragma once
#include "drawing/Pen.h"
#include "faces/Person.h"

void drawNeck(const Pen& pen, const Person& person);
// `above` draws hair and hat; only their shadow on the brow is shown.
void drawFace(const Pen& pen, const Person& person, const Pen::Drawing& above);
void drawMark(const Pen& pen, const Person& person);  // glasses, an eye patch, a pipe or a cigar
