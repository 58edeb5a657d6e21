#include "Recipes.h"

#include "Score.h"
#include "rules/SoundType.h"

namespace {
// ---- What several sounds are made of

Wave knock(float hz, float seconds) {  // wood, or a boot on a board
  return struck({{hz, 1, seconds}, {hz * 1.83f, .6f, seconds * .7f}, {hz * 3.1f, .35f, seconds * .45f}});
}

Wave thud(float hz, float seconds) {  // something heavy on soft ground
  return tone({hz * 2.5f, hz, .3f}, seconds)
      .decay(seconds)
      .gain(.7f)
      .add(noise(seconds * .6f).band(hz * 5, .5f).decay(seconds * .5f), 0, 1.6f);
}

Wave swish(Glide hz, float seconds) {  // air that gives way
  return noise(seconds).band(hz, .9f).rise(seconds * .45f).fade(seconds * .5f);
}

Wave engine(Glide firing, float seconds) {  // a large motor: twelve cylinders, none quite like the next
  std::vector<Wave> cylinders;
  for (int i = 0; i < 12; ++i) {
    float size = chance(.85f, 1.15f);
    cylinders.push_back(struck({{92 * size, .5f, .08f},
                                {171 * size, .6f, .06f},
                                {318 * size, .9f, .05f},
                                {590 * size, .9f, .035f},
                                {1130 * size, .5f, .02f}}));
    cylinders.back().add(noise(.03f).band(900, .7f).rise(.003f).decay(.03f), 0, 1.4f).gain(chance(.6f, 1));
  }
  Wave w(seconds);
  int next = 0;
  for (float t = 0; t < seconds; t += chance(.96f, 1.04f) / firing.at(t / seconds)) w.add(cylinders[next++ % 12], t);
  return w.gain(.5f).drive(1).high(50);
}

Wave tracks(float seconds) {  // links that run over wheels
  Wave w(seconds);
  for (float t = 0; t < seconds - .1f; t += chance(.05f, .07f))
    w.add(metal(chance(430, 620), .08f, 6), t, chance(.15f, .4f));
  return w.low(3200);
}

// `weight` 1 is a tank's gun; less is smaller and brighter.
Wave gun(float weight) {
  Wave w = noise(.6f * weight).low({7000, 350 / weight, .7f}).decay(.5f * weight);
  w.add(noise(.3f * weight).band(620 / weight, .6f).decay(.26f * weight), 0, 1.8f);
  w.add(tone({190 / weight, 48, .3f}, .35f * weight).decay(.32f * weight), 0, .8f);
  return w.drive(1.7f).fade(.05f);
}

Wave blast(float weight) {  // earth and iron in the air
  Wave w = noise(.9f * weight).low({3600, 260, .6f}).rise(.004f).decay(.75f * weight);
  w.add(noise(.7f * weight).band({900, 300}, .6f).decay(.55f * weight), 0, 1.6f);
  w.add(tone({95, 40, .4f}, .5f * weight).decay(.45f * weight), 0, .8f);
  w.drive(1.8f);
  return w.add(crackle(.7f * weight, 300).band(1700, .7f).rise(.05f).decay(.8f * weight), .06f, 2.5f).fade(.1f);
}

// ---- Buttons and hints

Sound click() {  // a switch: over, and home
  return Sound()
      .add(knock(1450, .022f).add(noise(.003f).high(2500).decay(.004f), 0, .4f))
      .add(knock(1900, .016f), .024f, {.45f});
}

Sound close() {  // the lid of a field case
  return Sound()
      .add(knock(1700, .015f), 0, {.3f})
      .add(knock(430, .07f).add(noise(.03f).low(1800).decay(.03f), 0, .5f), .03f);
}

Sound toBattle() {  // a breech falls shut
  Sound s;
  s.add(metal(520, .16f), 0, {.35f, -.1f, .2f})
      .add(thud(62, .5f), .09f, {1, 0, .2f})
      .add(metal(290, .3f), .09f, {.55f, .1f, .2f});
  return s.echo(.5f);
}

Sound menu() {  // a drawer on its rails
  return Sound().add(swish({600, 1700}, .22f)).add(knock(260, .05f), .19f, {.35f});
}

Sound hint() {  // two marks on the wireless
  auto mark = [](float hz, float seconds) {
    return tone(hz, seconds).add(tone(hz * 2, seconds), 0, .15f).rise(.006f).fade(.03f);
  };
  return Sound()
      .add(mark(740, .07f))
      .add(mark(988, .11f), .085f)
      .add(noise(.2f).band(1800).rise(.02f).fade(.1f), 0, {.06f});
}

// ---- Garage, storage and maps

Sound formation() {  // a column halts: two steps of many boots
  Sound s;
  for (float at : {0.f, .24f})
    for (int i = 0; i < 9; ++i)
      s.add(thud(chance(100, 140), .1f).add(noise(.05f).band(chance(1300, 2200), .8f).decay(.05f), 0, .8f),
            at + chance(0, .03f), {.5f, chance(-.6f, .6f), .15f});
  return s.echo(.35f);
}

Sound tank() {  // a touch on the accelerator
  Sound s;
  s.add(metal(380, .12f, 8), 0, {.25f})
      .add(engine({56, 104, .6f}, .55f).rise(.06f).fade(.3f), .03f)
      .add(tracks(.35f).fade(.2f), .08f, {.9f, .2f});
  return s;
}

Sound strengthen() {  // hammer and anvil, and a last look at the edge
  Sound s;
  const Wave anvil =
      struck({{1210, .5f, .5f}, {2040, .6f, .7f}, {3310, .45f, .5f}, {4870, .25f, .3f}, {690, .4f, .12f}});
  for (float at : {0.f, .23f}) s.add(anvil, at, {at > 0 ? .6f : .4f, 0, .3f}).add(thud(150, .09f), at, {.7f});
  s.add(struck({{2637, .5f, .9f}, {3951, .3f, .7f}, {5274, .15f, .5f}}).rise(.02f), .4f, {.4f, .1f, .4f});
  return s.echo(.7f);
}

Sound coins() {
  Sound s;
  for (int i = 0; i < 9; ++i) {
    float hz = chance(2600, 4300);
    s.add(struck({{hz, .6f, .22f}, {hz * 1.53f, .4f, .16f}, {hz * 2.31f, .2f, .1f}}), .045f * i + chance(0, .03f),
          {chance(.3f, .8f) * (1 - .06f * i), chance(-.4f, .4f), .2f});
  }
  return s.echo(.3f);
}

Sound page() {  // taken by its corner, carried over, laid down
  Sound s;
  s.add(crackle(.12f, 1800).band(3200, .8f).rise(.03f).fade(.06f), 0, {1.1f, .3f});
  s.add(swish({1400, 3800}, .26f), .05f, {.5f, 0}).add(noise(.06f).band(900, .6f).decay(.06f), .29f, {.6f, -.3f});
  return s;
}

Sound checkpoint() {  // a pin goes into the map
  return Sound()
      .add(knock(880, .03f))
      .add(noise(.05f).band(1500, .7f).decay(.05f), .004f, {.4f})
      .add(thud(140, .06f), .004f, {.4f});
}

Sound flag() {  // cloth snaps in the wind, the pole drives into the ground
  Sound s;
  for (int i = 0; i < 4; ++i)
    s.add(noise(.11f).band({1100, 420}, .7f).rise(.025f).decay(.12f), .17f + .12f * i, {.7f - .13f * i, .2f, .1f});
  s.add(swish({1800, 700}, .2f), 0, {.4f}).add(thud(75, .22f), .17f, {1}).add(knock(310, .09f), .17f, {.5f});
  return s.echo(.3f);
}

Sound paratroopers() {  // down at the end of a canopy, springs and all
  Sound s;
  s.add(swish({2200, 500}, .3f), 0, {.5f}).add(thud(52, .5f), .2f, {1.2f, 0, .2f}).add(blast(.5f), .2f, {.35f, 0, .2f});
  for (float at : {.22f, .34f, .43f}) s.add(metal(chance(300, 420), .18f), at, {.3f, chance(-.3f, .3f), .2f});
  for (int i = 0; i < 3; ++i)
    s.add(noise(.16f).band({700, 300}, .7f).rise(.05f).decay(.2f), .42f + .15f * i, {.35f - .08f * i, -.2f, .1f});
  return s.echo(.6f);
}

// ---- Battle

Sound tanksMove() {  // several at once, and they brake
  Sound s;
  for (float pan : {-.5f, 0.f, .5f}) {
    float hz = chance(62, 84);
    s.add(engine({hz * .8f, hz * 1.25f, .5f}, .95f).rise(.08f).fade(.45f), chance(0, .05f), {.6f, pan, .1f})
        .add(tracks(.75f).fade(.35f), chance(0, .05f), {.7f, pan, .1f});
  }
  return s.add(thud(58, .3f), .5f, {.5f, 0, .1f}).echo(.4f);
}

Sound shot() { return Sound().add(gun(1), 0, {1, 0, .3f}).echo(.9f); }

Sound trainingShot() {  // a lighter gun; its case falls out
  Sound s;
  s.add(gun(.7f), 0, {1, 0, .25f}).add(metal(610, .1f), .2f, {.15f, .2f, .2f});
  for (float at : {.38f, .49f, .56f})
    s.add(struck({{2350, .5f, .2f}, {3720, .3f, .14f}, {5100, .15f, .1f}}), at, {.16f - .2f * (at - .38f), .35f, .2f});
  return s.echo(.6f);
}

Sound hit() {  // a shell on armour
  return Sound().add(blast(.75f), 0, {1, 0, .25f}).add(metal(260, .55f, 14).low(3800), 0, {.8f, 0, .25f}).echo(.6f);
}

// ---- Films of the combined skills

Wave whistle(Glide hz, float seconds) {  // a shell or a bomb on its way down
  return tone(hz, seconds).add(noise(seconds).band(hz, 9), 0, 2).rise(seconds * .6f).fade(.04f);
}

Sound barrage() {
  Sound s;
  for (int i = 0; i < 5; ++i) s.add(gun(1.2f).low(500), .12f * i + chance(0, .05f), {.5f, chance(-.8f, .8f), .7f});
  for (int i = 0; i < 3; ++i)
    s.add(whistle({1900, 700}, .55f), .5f + .2f * i, {.10f, -.5f + .5f * i, .3f})
        .add(blast(1.1f), 1.05f + .22f * i, {.9f, -.5f + .5f * i, .35f});
  return s.echo(1.1f);
}

Sound airRaid() {
  Sound s;
  for (float off : {1.f, 1.013f, 1.031f})  // the motors of a flight, diving
    s.add(hum({86 * off, 148 * off, 1.6f}, 1.3f, 3000).low({450, 1300}).rise(.9f).fade(.3f), .03f * off,
          {.22f, (off - 1.015f) * 30, .35f});
  s.add(whistle({1700, 620}, .7f), .65f, {.12f, .1f, .3f});
  for (float at : {1.35f, 1.52f, 1.74f}) s.add(blast(1.2f), at, {.9f, (at - 1.5f) * 2, .35f});
  return s.echo(1.1f);
}

Sound rockets() {
  Sound s;
  for (int i = 0; i < 8; ++i) {
    float pan = -.7f + .2f * i;
    s.add(noise(.6f).band({420, 1500, .6f}, 1.6f).rise(.05f).decay(.75f), .11f * i, {.8f, pan, .3f})
        .add(tone({330, 760, .5f}, .5f).rise(.08f).fade(.35f), .11f * i, {.10f, pan, .3f});
  }
  for (int i = 0; i < 4; ++i) s.add(blast(.9f), 1.25f + .13f * i, {.7f, .6f - .4f * i, .4f});
  return s.echo(1.1f);
}

Sound charge() {
  Sound s;
  for (float pan : {-.6f, -.2f, .2f, .6f}) {
    float hz = chance(56, 74);
    s.add(engine({hz, hz * 1.7f, .7f}, 1.7f).rise(.35f).fade(.6f), chance(0, .1f), {.5f, pan, .2f})
        .add(tracks(1.4f).rise(.3f).fade(.5f), chance(0, .1f), {.6f, pan, .2f});
  }
  for (float at : {.95f, 1.12f, 1.3f, 1.52f}) s.add(gun(1), at, {.8f, chance(-.6f, .6f), .4f});
  return s.echo(1.1f);
}
}  // namespace

const std::vector<Recipe>& recipes() {
  using namespace SoundType;
  constexpr float kMusic = -18, kWar = -16, kThing = -20, kTap = -30;
  static const std::vector<Recipe> all = {
      {M_W_BG_MS, kMusic, [] { return perform("home"); }},
      {CAMP_BG_MS, kMusic, [] { return perform("campaign"); }},
      {BATTLE_BG_MS, kMusic, [] { return perform("battle"); }},
      {BATTLE_W_BG_MS, kMusic, [] { return perform("victory"); }},
      {BATTEL_BEGAN, kWar, [] { return perform("battle_begins"); }},
      {GET_AWARD, kThing, [] { return perform("award"); }},
      {SKILL(1), kWar, barrage},
      {SKILL(2), kWar, airRaid},
      {SKILL(3), kWar, rockets},
      {SKILL(4), kWar, charge},
      {T_MOVE, kThing, tanksMove},
      {T_FIRE, kWar, shot},
      {T_FIRE_2, kWar, trainingShot},
      {TANK_HIT, kWar, hit},
      {INVADE, kThing, paratroopers},
      {CLICK_BATTLE, kThing, toBattle},
      {FORMATION_CHANGE, kThing, formation},
      {SWITCH_TANK, kThing, tank},
      {EQUIP_STRENGTH, kThing, strengthen},
      {SALE, kThing, coins},
      {CAMP_FLAG, kThing, flag},
      {SWITCH_CHAPTER, kThing - 4, page},
      {SWITCH_CHECKPOINT, kTap + 2, checkpoint},
      {CHANNEL_2_TIPS, kTap + 2, hint},
      {BTN_CLOSE, kTap, close},
      {COMMON_CLICK, kTap, click},
      {OPEN_MENU, kTap - 6, menu},  // five parts of the menu start it at the same instant
  };
  return all;
}
