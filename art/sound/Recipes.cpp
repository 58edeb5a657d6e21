#include "Recipes.h"

#include "Blasts.h"
#include "Machines.h"
#include "Places.h"
#include "Score.h"
#include "rules/SoundType.h"

namespace {
// ---- What several sounds are made of. The comment behind a function's name tells what is heard.

Wave knock(float hz, float seconds) {  // wood, or a boot on a board
  return struck({{hz, 1, seconds}, {hz * 1.83f, .6f, seconds * .7f}, {hz * 3.1f, .35f, seconds * .45f}});
}

Wave thud(float hz, float seconds) {  // something heavy on soft ground, with higher tones for a phone's small speaker
  return tone({hz * 2.5f, hz, .3f}, seconds)
      .decay(seconds)
      .gain(.5f)
      .add(noise(seconds * .6f).band(hz * 5, .5f).decay(seconds * .5f), 0, 1.4f)
      .add(noise(seconds * .5f).band({1300, 650}, .8f).decay(seconds * .45f), 0, 1.8f);
}

Wave swish(Glide hz, float seconds) {  // air that gives way
  return noise(seconds).band(hz, .9f).rise(seconds * .45f).fade(seconds * .5f);
}

// ---- Buttons and hints

Sound click() {  // a switch is flipped and snaps in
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
  Sound sound;
  sound.add(metal(720, .16f), 0, {.35f, -.1f, .2f})
      .add(thud(62, .5f), .09f, {.5f, 0, .2f})
      .add(knock(640, .14f), .09f, {.7f, 0, .2f})
      .add(metal(560, .3f), .09f, {.6f, .1f, .2f});
  return sound.echo(.5f);
}

Sound menu() {  // a drawer on its rails
  return Sound().add(swish({600, 1700}, .22f)).add(knock(260, .05f), .19f, {.35f});
}

Sound hint() {  // two beeps of a radio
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
  Sound sound;
  for (float at : {0.f, .24f})
    for (int i = 0; i < 9; ++i)
      sound.add(
          thud(chance(100, 140), .1f).gain(.3f).add(noise(.06f).band(chance(700, 1500), .8f).decay(.06f), 0, 1.6f),
          at + chance(0, .03f), {.5f, chance(-.6f, .6f), .15f});
  return sound.echo(.35f);
}

Sound tank() {  // a touch on the accelerator
  const Ride ride = {{0, 12, .2f, 0}, {.06f, 13, 1, 0}, {.3f, 30, 1, 1.5f}, {.36f, 30, .1f, 1.5f}, {.9f, 14, .1f, 0}};
  Sound sound;
  sound.add(metal(380, .12f, 8), 0, {.25f})
      .add(engine(ride).rise(.03f).fade(.4f), .03f)
      .add(tracks(ride).fade(.3f), .03f, {.9f, .2f});
  return sound;
}

Sound strengthen() {  // a hammer on an anvil, then a high ring
  Sound sound;
  const Wave anvil =
      struck({{1210, .5f, .5f}, {2040, .6f, .7f}, {3310, .45f, .5f}, {4870, .25f, .3f}, {690, .4f, .12f}});
  for (float at : {0.f, .23f}) sound.add(anvil, at, {at > 0 ? .6f : .4f, 0, .3f}).add(thud(150, .09f), at, {.7f});
  sound.add(struck({{2637, .5f, .9f}, {3951, .3f, .7f}, {5274, .15f, .5f}}).rise(.02f), .4f, {.4f, .1f, .4f});
  return sound.echo(.7f);
}

Sound coins() {
  Sound sound;
  for (int i = 0; i < 9; ++i) {
    float hz = chance(2600, 4300);
    sound.add(struck({{hz, .6f, .22f}, {hz * 1.53f, .4f, .16f}, {hz * 2.31f, .2f, .1f}}), .045f * i + chance(0, .03f),
              {chance(.3f, .8f) * (1 - .06f * i), chance(-.4f, .4f), .2f});
  }
  return sound.echo(.3f);
}

Sound page() {  // a page is taken by its corner, carried over and laid down
  Sound sound;
  sound.add(crackle(.12f, 1800).band(3200, .8f).rise(.03f).fade(.06f), 0, {1.1f, .3f});
  sound.add(swish({1400, 3800}, .26f), .05f, {.5f, 0}).add(noise(.06f).band(900, .6f).decay(.06f), .29f, {.6f, -.3f});
  return sound;
}

Sound checkpoint() {  // a pin goes into the map
  return Sound()
      .add(knock(880, .03f))
      .add(noise(.05f).band(1500, .7f).decay(.05f), .004f, {.4f})
      .add(thud(140, .06f), .004f, {.4f});
}

Sound flag() {  // cloth snaps in the wind, the pole drives into the ground
  Sound sound;
  for (int i = 0; i < 4; ++i)
    sound.add(noise(.11f).band({1400, 700}, .7f).rise(.025f).decay(.12f), .17f + .12f * i, {.7f - .13f * i, .2f, .1f});
  sound.add(swish({1800, 700}, .2f), 0, {.4f}).add(thud(75, .22f), .17f, {.4f}).add(knock(620, .09f), .17f, {.6f});
  return sound.echo(.3f);
}

Sound paratroopers() {  // one lands with a thud beside a bursting shell, his gear rattles, his parachute sinks down
  Sound sound;
  burst(sound, .2f, .5f, {.3f});
  sound.add(swish({2200, 500}, .3f), 0, {.5f}).add(thud(52, .5f), .2f, {1.2f, 0, .2f});
  for (float at : {.22f, .34f, .43f}) sound.add(metal(chance(300, 420), .18f), at, {.3f, chance(-.3f, .3f), .2f});
  for (int i = 0; i < 3; ++i)
    sound.add(noise(.16f).band({700, 300}, .7f).rise(.05f).decay(.2f), .42f + .15f * i, {.35f - .08f * i, -.2f, .1f});
  return sound.echo(.6f);
}

// ---- Battle

// Several tanks at once. They come fast, ease off, and drive on under the battle's music.
Sound tanksMove(float side) {
  Sound sound;
  for (float apart : {-.3f, 0.f, .3f}) {
    const float pan = side * .6f + apart, fast = chance(.88f, 1.12f), eases = chance(.5f, .65f);
    const Ride ride = {{0, 29 * fast, 1, 7},
                       {eases, 36 * fast, 1, 7.5f},
                       {eases + .07f, 35 * fast, .2f, 7},
                       {1.2f, 27 * fast, .3f, 5.5f},
                       {1.8f, 27 * fast, .5f, 5.5f}};
    sound.add(engine(ride, fast).rise(.05f).fade(1.45f), chance(0, .04f), {.9f, pan, .1f});
    sound.add(tracks(ride).rise(.05f).fade(1.45f), 0, {.5f, pan, .1f});
  }
  return sound.echo(.4f);
}

Sound trainingShot() {  // a light gun; its case falls out
  Sound sound;
  fire(sound, 0, .6f);
  sound.add(metal(610, .1f), .2f, {.15f, .2f});
  for (float at : {.38f, .49f, .56f})
    sound.add(struck({{2350, .5f, .2f}, {3720, .3f, .14f}, {5100, .15f, .1f}}), at, {.16f - .2f * (at - .38f), .35f});
  return sound;
}

Sound hit() {  // a shell on armor: a crack, and the plate rings
  Sound sound;
  Wave blow = pressure(.0012f).gain(.8f).add(noise(.05f).high(2500).low(9000).decay(chance(.035f, .05f)), 0, 1.1f);
  blow.add(noise(.16f).low({4500, 900, .5f}).high(350).rise(.001f).decay(.14f), 0, 1.3f);
  blow.add(noise(.25f).band(chance(190, 260), 1.2f).rise(.002f).decay(.2f), 0, 3.6f);
  sound.add(blow);
  std::vector<Mode> plate;  // its pitches stand in no simple ratio, so it clangs and holds no note
  for (float hz = chance(650, 910); hz < 8000; hz *= chance(1.09f, 1.3f))
    plate.push_back({hz, chance(.35f, 1), chance(.7f, 1.1f) * std::min(1.f, 1900 / hz + .25f)});
  sound.add(struck(plate), 0, {.3f});
  for (int i = 0; i < 6; ++i) {  // splinters
    const float at = chance(.12f, .6f);
    sound.add(metal(chance(2400, 5200), .09f, 4), at, {chance(.03f, .07f) * (1 - at), chance(-.7f, .7f)});
  }
  answer(sound, 0, blow, {.5f});
  return sound;
}

Sound miss() {  // a shell strikes beside the tank: the ground thuds, and earth rains down
  Sound sound;
  const float soft = chance(.8f, 1.25f);  // sand or clay
  Wave blow = tone({190 / soft, 65, .35f}, .35f).rise(.004f).decay(.36f * soft).gain(.6f);
  blow.add(noise(.4f).low({1000 / soft, 260, .4f}).high(110).rise(.004f).decay(.36f * soft), 0, 3.2f);
  blow.add(noise(.3f).band({800 / soft, 480}, .8f).rise(.006f).decay(.28f), .002f, 3.8f);
  blow.low(1200);
  sound.add(blow);
  earth(sound, .1f, .7f / soft);
  answer(sound, 0, blow, {.4f});
  return sound;
}

Sound tankDies() {  // the tank's ammunition explodes, and pieces fall down, unseen in the smoke
  Sound sound;
  burst(sound, .03f, 1.5f);  // after the hit
  burst(sound, chance(.16f, .24f), 1, {.6f, chance(-.3f, .3f)});
  for (int i = 0; i < 4; ++i) fire(sound, chance(.4f, 1.1f), .5f, {chance(.1f, .2f), chance(-.4f, .4f)});
  sound.add(noise(1.8f).band({900, 350}, .5f).rise(.2f).fade(1.3f), .1f, {.35f});
  const float falls = chance(1.0f, 1.2f);
  sound.add(metal(150, .7f, 16).low(1500).rise(.01f), falls, {.09f, .2f}).add(thud(60, .4f), falls, {.08f, .2f});
  return sound;
}

// ---- The films that are shown when a tank with full morale uses its combined skill

Wave whistle(Glide hz, float seconds) {  // a shell or a bomb on its way down
  return tone(hz, seconds).add(noise(seconds).band(hz, 9), 0, 2).rise(seconds * .6f).fade(.04f);
}

// The artillery barrage. In a faster fight its sounds come sooner, but none is higher. The times of its pictures stand
// in art/src/fire/ShowFamilies.cpp.
Sound barrage(float pace) {
  Sound sound;
  for (float at : {.14f, .26f, .38f, .52f, .64f}) fire(sound, at / pace, 1.4f, {.73f, chance(-.9f, -.2f)});
  for (int i = 0; i < 3; ++i) {
    const float lands = (1.05f + .22f * i) / pace, falls = .5f / pace, pan = .1f + .3f * i;
    sound.add(whistle({2100, 800}, falls), lands - falls, {.16f, pan});
    burst(sound, lands, 1.3f, {.8f + .1f * i, pan});
  }
  return sound;
}

Sound airRaid(float pace) {
  Sound sound;
  for (float off : {1.f, 1.013f, 1.031f})  // the motors of diving planes
    sound.add(hum({86 * off, 148 * off, 1.6f}, 1.4f / pace, 3000).low({450, 1600}).rise(.5f / pace).fade(.3f),
              .03f * off, {.3f, (off - 1.015f) * 30});
  const float falls = .7f / pace;
  sound.add(whistle({1700, 620}, falls), 1.35f / pace - falls, {.16f, .1f});
  for (float at : {1.35f, 1.52f, 1.74f}) burst(sound, at / pace, 1.4f, {.9f, (at - 1.5f) * 2});
  return sound;
}

Sound rockets(float pace) {
  Sound sound;
  for (int i = 0; i < 8; ++i) {
    const float pan = -.8f + .1f * i, at = (.12f + .11f * i) / pace;
    sound.add(noise(.6f).band({420, 1800, .6f}, 1.6f).rise(.03f).decay(.75f), at, {.9f, pan})
        .add(tone({330, 760, .5f}, .5f).rise(.08f).fade(.35f), at, {.08f, pan});
  }
  for (int i = 0; i < 4; ++i) burst(sound, (1.25f + .13f * i) / pace, 1, {.7f, .6f - .3f * i});
  return sound;
}

Sound charge(float pace) {
  Sound sound;
  for (float pan : {-.7f, -.4f, 0.f, .4f}) {
    const float fast = chance(.88f, 1.12f);
    const Ride ride = {{0, 18 * fast, 1, 3}, {1.4f / pace, 36 * fast, 1, 9}, {1.9f / pace, 36 * fast, .6f, 9}};
    sound.add(engine(ride, fast).rise(.2f).fade(.6f / pace), chance(0, .1f), {1.15f, pan})
        .add(tracks(ride).rise(.2f).fade(.5f / pace), chance(0, .1f), {.9f, pan});
  }
  for (float at : {.95f, 1.12f, 1.3f, 1.52f}) fire(sound, at / pace, 1, {.9f, chance(-.6f, 0)});
  for (float at : {1.12f, 1.52f}) burst(sound, at / pace, 1.1f, {.8f, at > 1.3f ? .75f : .5f});
  return sound;
}

// ---- The opening film. Its pictures' times stand in src/home/guide/CGView.cpp and in each shot's file in
// art/src/film, those of its music in scores/film.txt. Each function is one of its shots.

void wind(Sound& film, float from, float seconds, float gain) {
  for (float pan : {-.7f, .7f})
    for (Glide howls : {Glide{240, 620}, Glide{700, 330}})
      film.add(noise(seconds).band(howls, 2.5f).rise(seconds * chance(.3f, .5f)).fade(seconds * .45f), from,
               {gain * chance(.7f, 1.2f), pan});
}

void morning(Sound& film) {
  wind(film, 0, 6, .10f);
  for (int i = 0; i < 9; ++i) {  // a bird, and one that answers
    const float at = chance(.4f, 4), hz = i % 3 ? 3300 : 2500;
    for (int call = 0; call < 3; ++call)
      film.add(tone({hz * 1.2f, hz}, .07f).rise(.02f).fade(.04f), at + .11f * call, {.035f, i % 3 ? -.5f : .6f});
  }
}

void border(Sound& film) {  // tanks come straight on, and break a barrier
  for (float pan : {-.4f, .3f}) {
    const float fast = chance(.9f, 1.1f);
    const Ride ride = {{0, 20 * fast, .8f, 4}, {3.2f, 24 * fast, 1, 5}, {5.3f, 32 * fast, 1, 7}};
    film.add(engine(ride, fast).rise(4.5f).fade(.5f), 4.3f, {.2f, pan});
    film.add(tracks(ride).rise(4.6f).fade(.4f), 4.3f, {.16f, pan});
  }
  for (float at : {6.3f, 6.9f, 8.4f, 9.1f})
    film.add(noise(1.3f).low(260).high(60).rise(.02f).decay(1.2f), at, {.5f, chance(-.9f, .9f)});
  film.add(knock(310, .16f).gain(1.5f).add(crackle(.3f, 700).band(1300, .6f).decay(.3f), 0, 3), 7.7f, {.3f});
}

void town(Sound& film) {  // it burns
  wind(film, 9.5f, 5.4f, .26f);
  film.add(crackle(4.4f, 30).band(1500, .8f).rise(.5f).fade(.8f), 9.8f, {.5f, -.2f});
  for (float salvo : {10.8f, 12.9f})
    for (int i = 0; i < 5; ++i)
      film.add(noise(.12f).low({2500, 400}).decay(.1f), salvo + .12f * i, {.2f, salvo > 12 ? .6f : -.6f});
  burst(film, 11.9f, 1.6f, {.3f, .2f});
}

void stand(Sound& film) {  // shells strike beside the player's tank, and then it fires
  for (float at : {15.6f, 16.8f}) burst(film, at, 1.2f, {.4f, at > 16 ? .5f : -.5f});
  fire(film, 17.9f, 1.3f, {.58f});
}

Sound film() {
  Sound film = perform("film");
  morning(film), border(film), town(film), stand(film);
  return film;
}

// ---- The list

constexpr float kMusic = -19, kWar = -15.5f, kThing = -18, kTap = -28;  // how loud they are, in LUFS
constexpr float kStrength[] = {-2.2f, 1.7f, .1f};  // how loud takes 2, 3 and 4 are, in dB against the first take

// Adds the further takes of a sound. The game expects gun.wav to be followed by gun.2.wav, gun.3.wav and so on.
std::vector<Recipe> eachTake(std::vector<Recipe> all) {
  for (size_t i = 0, count = all.size(); i < count; ++i)
    for (int take = 2; take <= all[i].takes; ++take) {
      Recipe next = all[i];
      next.file.insert(next.file.rfind('.'), "." + std::to_string(take));
      next.take = take;
      next.loudness += kStrength[take - 2];
      all.push_back(next);
    }
  return all;
}

// Adds the films of the combined skills, at each speed of a fight.
std::vector<Recipe> withSkills(std::vector<Recipe> all) {
  static constexpr Sound (*kShows[])(float pace) = {barrage, airRaid, rockets, charge};
  for (int skill = 1; skill <= 4; ++skill)
    for (int speed = 1; speed <= 3; ++speed)
      all.push_back({SoundType::SKILL(skill, speed), kWar,
                     [=](int) { return kShows[skill - 1](SoundType::kPaces[speed - 1]); }, 1});
  return all;
}
}  // namespace

const std::vector<Recipe>& recipes() {
  using namespace SoundType;
  static const std::vector<Recipe> all = eachTake(withSkills({
      {M_W_BG_MS, kMusic, [] { return garrison(perform("home")); }},
      {CAMP_BG_MS, kMusic, [] { return front(perform("campaign")); }},
      {BATTLE_BG_MS, kMusic - 1, [] { return column(perform("battle")); }},
      {BATTLE_W_BG_MS, kMusic - 3, [] { return campfire(perform("victory"), 11); }},
      {OPENING_FILM, kMusic + 1, film},
      {BATTEL_BEGAN, kWar, [] { return perform("battle_begins"); }},
      {GET_AWARD, kThing, [] { return perform("award"); }},
      {T_FIRE(1), kWar - 3.6f, [](int take) { return gun(.5f, take); }, 4},
      {T_FIRE(10), kWar - 1, [](int take) { return gun(1, take); }, 4},
      {T_FIRE(11), kWar + 1, [](int take) { return gun(2, take); }, 4},
      {TANK_HIT, kWar - 3, hit, 4},
      {TANK_MISSED, kWar - 3, miss, 4},
      {TANK_DIES, kWar - 1, tankDies, 4},
      {T_FIRE_2, kWar - 4, trainingShot},
      {T_MOVE_LEFT, kThing + 2.3f, [] { return tanksMove(-1); }},
      {T_MOVE_RIGHT, kThing + 2.3f, [] { return tanksMove(1); }},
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
      {OPEN_MENU, kTap, menu},
  }));
  return all;
}
