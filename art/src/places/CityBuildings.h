// The houses of the main city and of a clan's base. Metres; their fronts look along -y.
#pragma once
#include "drawing/Paints.h"

struct Windows {
  float storey = 3.1f, apart = 2.3f;  // from one window to the next, upwards and sideways
  float half = .6f, tall = 1.6f;      // half a window's width, and its height
};

struct CityBuilder : Solid {
  const int brick = masonry(0x8a5f46, .5f), stone = masonry(0xa39b84, 1.1f), cream = masonry(0xb3a37c, 2),
            concrete = masonry(0x85857a, 2.4f), roofRed = tiles(0x7d4a36), roofGrey = tiles(0x555d5e),
            window = panes(0x44545c, 0), lit = panes(0xe0a850, .75f), gate = openGate(),
            wood = addPaint(plain(0x7a6040, .08f)), steel = addPaint(wornSteel(0x666c6c, 9)),
            dark = addPaint(plain(0x22262a, .3f, .2f)), white = addPaint(plain(0xc9c4b0, .15f)), earth = soil();

  void block(V3 lo, V3 hi, int paint, Windows windows = {});                 // with rows of windows on all four sides
  void gable(V2 lo, V2 hi, float eaves, float rise, int paint, char ridge);  // a roof; its ridge runs along 'x' or 'y'
  void chimney(V3 foot, float height, float radius);
  void pole(V3 foot, float height);
  void flag(V3 foot, float height, uint32_t colour);

  void commandCentre(), trainingGround(), supplyDepot(), laboratory(), factory(), mine();
  void club(), clanHall(), musterGround(), barracks(), convoyYard(), warRoom(), bossPen(), fortress();

 private:
  int masonry(uint32_t colour, float course);  // in courses of this height
  int tiles(uint32_t colour);
  int panes(uint32_t colour, float glow);
  int openGate(), soil();
  void fence(V2 lo, V2 hi), target(float x), watchTower(), headframe();
};

Solid lorry(bool isCovered);
