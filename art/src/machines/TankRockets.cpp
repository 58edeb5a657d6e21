// Tanks and lorries that fire rockets.
#include "machines/TankTop.h"

// turret() goes first: it builds a dome for this shape and sets tank.height to its roof, from
// which z is measured. The aim and muzzle it left are then replaced by those of the frame.
void TankTop::rockets() {  // sixty tubes in a frame above an ordinary turret
  turret();
  const float tilt = 14, reach = design.barrel, calibre = .062f * design.turret, x = design.at.value_or(.04f) * length,
              z = tank.height + .62f;
  const V3 aim = ahead(tilt), up{-aim.z, 0, aim.x};
  const V3 root = V3{x - .15f, 0, z} - aim * (reach * .45f);
  tank.gunDir = aim, tank.muzzle = root + aim * reach;
  // A wreck keeps the aim and muzzle but gets no frame, and its height stays at the turret's roof.
  if (design.wreck) return;
  part(1);
  const std::vector<V2> tubeProfile{
      {0, calibre * .6f}, {0, calibre}, {reach, calibre}, {reach, calibre * .75f}, {reach - .15f, calibre * .7f}};
  const auto bank = [&](int rows, int across, float y, float high) {
    for (int row = 0; row < rows; ++row)
      for (int column = 0; column < across; ++column) {
        // calibre is a tube's radius here, so a pitch of 2.2 leaves a fifth of a radius between
        // neighbours.
        const V3 from =
            root + up * (high + row * calibre * 2.2f) + V3{0, y + fromMiddle(column, across) * calibre * 2.2f, 0};
        use(armour).lathe(from, aim, tubeProfile, 8);
        use(design.quality >= 4 ? trim : dark);  // the rockets' heads
        // The head starts .12 inside the mouth and is .14 long, so its tip shows by .02.
        lathe(from + aim * (reach - .12f), aim, {{0, calibre * .72f}, {.08f, calibre * .5f}, {.14f, 0}}, 6);
      }
  };
  const float wide = calibre * 2.2f * 12;
  bank(3, 12, 0, 0);
  // Two banks of 2 x 6 join the 3 x 12 above to make sixty. Their upper row lies 3.4 calibres
  // below that bank's lowest, which leaves room for the cross beams.
  for (float side : kSides) bank(2, 6, side * wide * .29f, -calibre * 5.6f);
  use(steel);
  for (float at : {.22f, .75f})
    box({reach * at - .05f, -wide * .54f, -calibre * 1.5f}, {reach * at + .05f, wide * .54f, -calibre * .9f}, .01f,
        {root, 0, tilt});
  for (float side : kSides)  // the arms that stand on the turret's cheeks
    tube({root + aim * (reach * .5f) + V3{0, side * wide * .5f, -.05f},
          {x, side * width * .30f * design.turret, tank.height - .35f}},
         .05f, 6);
  part(0);
  // Set last, because the arms above still measure from the turret's roof.
  tank.height = z + .35f;
}

void TankTop::rails() {  // side by side, a rocket on and under each
  constexpr int kRails = 8;
  // The outermost rails stand .88 of the width apart, with seven gaps between the eight. A wreck's
  // rails sink from 11 degrees to 4.
  const float tilt = design.wreck ? 4 : 11, reach = design.barrel, calibre = design.calibre * .72f,
              apart = width * .88f / (kRails - 1);
  const V3 root{rear + .35f, 0, zDeck + .62f};
  const V3 aim = ahead(tilt), up{-aim.z, 0, aim.x};
  tank.gunDir = aim, tank.muzzle = root + aim * reach;
  tank.height = zDeck + 1.7f;
  aerial({glacis + .1f, -width * .35f, 2.2f}, 1.2f);
  use(steel);
  for (float side : kSides) {
    tube({{root.x + .5f, side * .6f, zDeck}, root + aim * .7f + V3{0, side * .6f, 0}}, .06f);
    tube({{root.x + 1.5f, side * .5f, zDeck}, root + aim * 2.4f + V3{0, side * .6f, 0}}, .05f);
  }
  part(1);
  for (float at : {.6f, reach * .48f, reach * .9f})
    box({at - .05f, -width * .47f, -.13f}, {at + .05f, width * .47f, -.05f}, .01f, {root, 0, tilt});
  for (int i = 0; i < kRails; ++i) {
    const float y = fromMiddle(i, kRails) * apart;
    use(armour);
    box({0, y - .02f, -.06f}, {reach, y + .02f, .06f}, .008f, {root, 0, tilt});
    box({0, y - .05f, .05f}, {reach, y + .05f, .075f}, .005f, {root, 0, tilt});
    if (design.wreck) continue;
    for (float way : kSides) {
      // The rail reaches .075 up, so a rocket whose radius is calibre clears it by .005.
      const V3 from = root + aim * .1f + up * (way * (.08f + calibre)) + V3{0, y, 0};
      use(dark);
      // Each plate runs right through the body, so two crossed plates make four fins.
      for (float turn : {45.f, 135.f})  // fins
        box({0, -calibre * 1.9f, -.01f}, {.28f, calibre * 1.9f, .01f}, 0, {from, 0, tilt, turn});
      use(armour).lathe(from, aim, {{0, 0}, {0, calibre}, {1.25f, calibre}, {1.25f, 0}}, 10);
      use(trim).lathe(from + aim * 1.25f, aim, {{0, calibre * 1.02f}, {.3f, calibre * .8f}, {.55f, 0}}, 10);
    }
  }
  part(0);
}
