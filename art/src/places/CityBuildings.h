// The houses of the main city and of a clan's base. Metres; their fronts look along -y.
#pragma once
#include "drawing/Solid.h"

struct Windows {
  float storey = 3.1f, apart = 2.3f;  // from one window to the next, upwards and sideways
  float half = .6f, tall = 1.6f;      // half a window's width, and its height
};

struct CityBuilder : Solid {
  CityBuilder();
  const int brick, stone, cream, concrete, roofRed, roofGrey, window, lit, gate, wood, steel, dark, white, earth;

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
  void fence(V2 lo, V2 hi), target(float x), watchTower(), headframe();
};

Solid lorry(bool isCovered);
