#include "Orchestra.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

namespace {
constexpr float kTurn = 2 * std::numbers::pi_v<float>;

float loudness(float force) { return std::pow(10.f, -1.2f * (1 - force)); }  // 24 dB between a breath and full power

// ---- Bowed and blown: some players hold a note together, none quite in tune or in time with the others.

struct Resonance {
  float hz, octaves, db;
};

struct Section {
  Place seat;
  int players;
  float width;            // of their seats
  float attack, release;  // seconds
  float holds;            // seconds until a short stroke has died away; 0 holds on
  float detune, vibrato;  // cents
  float slope, evens;     // dB that harmonics lose per octave, and that every second one lacks
  float dull, bright;     // hertz up to which the spectrum reaches, barely touched and at full power
  float air;              // breath, or hair on a string
  std::vector<Resonance> body;
};

const std::vector<Resonance> fiddle = {{290, .35f, 3}, {520, .4f, 3}, {1100, .5f, -3}, {2600, .6f, 5}};
const std::vector<Resonance> cello = {{120, .5f, 3}, {230, .4f, 3}, {600, .5f, 2}, {1700, .7f, 3}};
// clang-format off
const std::map<std::string, Section> sections = {
    //                   seat             players   attack release holds  detune vibrato  slope evens  dull bright  air  body
    {"violins",       {{ .58f, -.45f, .45f}, 8, .35f, .110f, .22f,   0,       7, 16,      5.5f,  0,  1900, 5200, .012f, fiddle}},
    {"violas",        {{ .50f,  .10f, .45f}, 6, .30f, .120f, .24f,   0,       7, 14,      5.5f,  0,  1500, 4200, .012f, fiddle}},
    {"cellos",        {{ .55f,  .45f, .45f}, 6, .25f, .110f, .24f,   0,       6, 14,      5.5f,  0,  1100, 3600, .012f, cello}},
    {"basses",        {{ .60f,  .60f, .45f}, 4, .20f, .120f, .24f,   0,       5,  6,      5.0f,  0,   700, 2400, .010f, cello}},
    {"short violins", {{1.60f, -.45f, .30f}, 6, .35f, .008f, .06f, .32f,      6,  0,      5.0f,  0,  2400, 6000, .030f, fiddle}},
    {"short cellos",  {{1.30f,  .35f, .25f}, 6, .30f, .008f, .06f, .34f,      6,  0,      5.0f,  0,  1500, 4600, .030f, cello}},
    {"flute",         {{ .32f, -.10f, .50f}, 1,    0, .060f, .10f,   0,       2, 14,     11.0f,  2,  1800, 3600, .030f, {{900, 1, 2}}}},
    {"clarinet",      {{ .32f,  .08f, .50f}, 1,    0, .045f, .09f,   0,       2,  4,      5.0f, 16,  1200, 3200, .006f, {{1500, .7f, 3}}}},
    {"oboe",          {{ .30f, -.02f, .50f}, 1,    0, .050f, .09f,   0,       2, 12,      4.0f,  0,  2200, 4200, .006f, {{500, .8f, -3}, {1250, .5f, 7}, {3000, .4f, 4}}}},
    {"horns",         {{ .48f, -.20f, .55f}, 4, .45f, .060f, .10f,   0,       6,  9,      3.0f,  0,   550, 1900, .006f, {{420, .9f, 5}}}},
    {"trumpets",      {{ .38f,  .20f, .55f}, 3, .15f, .030f, .05f,   0,       5,  7,      2.0f,  0,  1300, 4600, .006f, {{1300, .8f, 6}}}},
    {"trombones",     {{ .36f,  .35f, .55f}, 3, .20f, .045f, .07f,   0,       5,  4,      2.0f,  0,   800, 3000, .006f, {{600, .8f, 5}}}},
};
// clang-format on

// One turn of a note's wave, softly and loudly played; harmonics beyond hearing are left out, so nothing folds back.
struct Turn {
  static constexpr int kSize = 2048;
  std::array<float, kSize + 1> soft{}, loud{};

  Turn(const Section& s, float hz) {
    draw(soft, s, hz, s.dull);
    draw(loud, s, hz, s.bright);
  }

 private:
  static void draw(std::array<float, kSize + 1>& out, const Section& s, float hz, float reach) {
    float power = 0;
    for (int n = 1; n * hz < 16000; ++n) {
      float db = -s.slope * std::log2(float(n)) - (n % 2 ? 0 : s.evens / std::sqrt(n / 2.f)) -
                 10 * std::log10(1 + std::pow(n * hz / reach, 4.f));
      for (const Resonance& r : s.body) db += r.db * std::exp(-std::pow(std::log2(n * hz / r.hz) / r.octaves, 2.f));
      float share = std::pow(10.f, db / 20), start = std::fmod(n * n * .37f, 1.f);
      if (share < 1e-4f) continue;
      power += share * share / 2;
      for (int i = 0; i < kSize; ++i) out[i] += share * std::sin(kTurn * (float((i * n) % kSize) / kSize + start));
    }
    for (float& v : out) v /= std::sqrt(power);
    out[kSize] = out[0];
  }
};

// One of a section while a note lasts.
class Player {
 public:
  struct Touch {
    float hz, level, bright;
  };

  Player(const Section& section, const Note& note) : section_(section), note_(note) {
    length_ = note.seconds - std::min(.05f, note.seconds * .25f);  // a breath before the next note
    release_ = std::min(section.release, note.seconds * .8f);
    attack_ = std::min(section.attack * chance(.8f, 1.2f) * (1.4f - .6f * note.force), length_ * .6f);
    bite_ = std::min(1.f, .02f / section.attack);  // quick players begin with a stroke of tongue or bow
  }

  float seconds() const { return length_ + release_; }

  Touch at(float t) const {
    float part = std::min(1.f, t / length_), force = std::lerp(note_.force, note_.end, part);
    float level = t < attack_ ? hill(t / attack_) : t > length_ ? hill(1 - std::min(1.f, (t - length_) / release_)) : 1;
    if (section_.holds > 0) level *= std::pow(.001f, t / section_.holds);
    float bright = std::min(1.f, force * level * level * 1.1f);  // the full spectrum blooms a little later
    level *= 1 + bite_ * std::exp(-t / .06f);
    level *= 1 + .10f * std::sin(kTurn / 2 * part) + .06f * std::sin(kTurn * (sway_ * 2.3f * t + start_));

    float vibrato = section_.vibrato * std::clamp((t - .15f) / .4f, 0.f, 1.f) * std::sin(kTurn * (beat_ * t + start_));
    float cents = tune_ + vibrato + 5 * std::sin(kTurn * (sway_ * t + start_)) - 25 * std::exp(-t / .03f);
    return {note_.hz * std::exp2(cents / 1200), level * loudness(force), bright};
  }

 private:
  static float hill(float part) { return .5f - .5f * std::cos(kTurn / 2 * part); }

  const Section& section_;
  Note note_;
  float length_, release_, attack_, bite_;
  float tune_ = section_.detune * (chance(-1, 1) + chance(-1, 1));
  float beat_ = chance(4.8f, 6.1f), sway_ = chance(.3f, .8f), start_ = chance();
};

Wave hold(const Player& player, const Turn& turn) {
  Wave w(player.seconds());
  constexpr int kPace = 32;  // samples between two looks at the player's hands
  Player::Touch touch{};
  float phase = chance() * Turn::kSize, level = 0;
  for (size_t i = 0; i < w.samples.size(); ++i) {
    if (i % kPace == 0) touch = player.at(float(i) / kRate);
    level += (touch.level - level) / kPace;
    int k = int(phase);
    float soft = std::lerp(turn.soft[k], turn.soft[k + 1], phase - k);
    float loud = std::lerp(turn.loud[k], turn.loud[k + 1], phase - k);
    w.samples[i] = level * std::lerp(soft, loud, touch.bright);
    phase += touch.hz / kRate * Turn::kSize;
    if (phase >= Turn::kSize) phase -= Turn::kSize;
  }
  return w;
}

void together(Sound& stage, const Section& s, double at, const Note& note) {
  thread_local std::map<std::pair<const Section*, float>, Turn> turns;
  const Turn& turn = turns.try_emplace({&s, note.hz}, s, note.hz).first->second;
  float all = 0;
  for (int i = 0; i < s.players; ++i) all += 1.f / (1 + i);
  for (int i = 0; i < s.players; ++i) {
    Place seat = s.seat;
    seat.gain *= std::sqrt(1 / ((1 + i) * all));  // the first leads: equals would swell and sink against each other
    if (s.players > 1) seat.pan += s.width * (float(i) / (s.players - 1) - .5f);
    stage.add(hold(Player(s, note), turn), at + (s.players > 1 ? chance(-.012f, .012f) : 0), seat);
  }
  Wave air = noise(note.seconds + s.release);
  air.band(std::clamp(note.hz * 4, 1500.f, 5000.f), .8f).rise(s.attack).fade(s.release);
  if (s.holds > 0) air.decay(s.holds * .6f);
  stage.add(air, at, {s.air * loudness(note.force) * s.seat.gain * 3, s.seat.pan, s.seat.depth});
}

// ---- Plucked and struck.

Wave string(const Note& note, float seconds, float softness) {
  std::vector<Mode> modes;
  float top = std::lerp(1200.f, 5000.f, note.force) * softness;
  for (int n = 1; n <= 30 && n * note.hz < 12000; ++n) {
    float hz = n * note.hz * std::sqrt(1 + .00012f * n * n);
    modes.push_back({hz, std::abs(std::sin(n * .21f * kTurn / 2)) / n / (1 + std::pow(hz / top, 2.f)),
                     seconds / (1 + .35f * (n - 1))});
  }
  return struck(modes).gain(loudness(note.force) * 2.2f);
}

Wave harp(const Note& n) {
  return string(n, std::clamp(900 / n.hz, 1.2f, 5.f), 1)
      .add(noise(.02f).band(1800).decay(.02f), 0, .05f * loudness(n.force));
}
Wave pizzicato(const Note& n) {
  return string(n, std::clamp(220 / n.hz, .35f, 1.1f), .7f)
      .add(noise(.05f).low(500).decay(.05f), 0, .5f * loudness(n.force));
}

Wave bells(const Note& n) {
  return struck({{n.hz, 1, 2.2f}, {n.hz * 2.76f, .35f * n.force, .9f}, {n.hz * 5.4f, .2f * n.force, .3f}})
      .gain(loudness(n.force));
}

Wave timpani(const Note& n) {
  float f = n.hz, up = .4f + .6f * n.force;
  Wave w = struck({{f, 1, 2.4f},
                   {f * 1.5f, .6f * up, 1.8f},
                   {f * 1.98f, .4f * up, 1.3f},
                   {f * 2.44f, .25f * up, .9f},
                   {f * 2.9f, .15f * up, .6f},
                   {f * .85f, .5f, .25f}});
  return w.add(noise(.08f).low(300 + 900 * n.force).decay(.07f), 0, .8f).gain(loudness(n.force) * 1.3f);
}

Wave snare(const Note& n) {
  Wave w = struck({{188, .6f, .15f}, {276, .3f, .12f}, {334, .4f, .11f}, {450, .25f, .08f}, {611, .2f, .06f}});
  w.add(noise(.3f).high(1100).low({9500, 4000}).decay(.27f), .002f, .8f + .4f * n.force);  // the wires
  return w.add(noise(.012f).band(2600).decay(.012f), 0, n.force).gain(loudness(n.force) * .8f);
}

Wave bassDrum(const Note& n) {
  Wave w = tone({82, 46, .35f}, 1.1f).decay(1);
  return w.add(struck({{98, .5f, .4f}, {141, .35f, .25f}, {203, .2f, .15f}}))
      .add(noise(.1f).low(500).decay(.08f), 0, .7f)
      .gain(loudness(n.force) * 1.4f);
}

Wave drum(const Note& n) {  // a big barrel drum
  Wave w = struck({{73, 1, .4f}, {110, .6f, .25f}, {147, .45f, .2f}, {208, .35f, .15f}, {281, .25f, .12f}});
  return w.add(noise(.06f).low(700 + 2200 * n.force).decay(.05f), 0, .9f).gain(loudness(n.force) * 1.2f);
}

Wave cymbal(const Note& n) {
  std::vector<Mode> modes;
  for (int i = 0; i < 160; ++i) {
    float hz = 300 + 11000 * std::pow(chance(), 1.5f);
    modes.push_back({hz, chance(.01f, .04f) * std::min(1.f, hz / 2000), chance(.6f, 1) * 3.2f / (1 + hz / 4000)});
  }
  Wave w = struck(modes);
  return w.add(noise(1.8f).high(3000).low(11000).decay(1.4f), 0, .25f).rise(.006f).gain(loudness(n.force) * 1.4f);
}

struct Struck {
  Place seat;
  Wave (*sound)(const Note&);
  float strokes = 0;  // a second, for a roll
};

const std::map<std::string, Struck> strucks = {
    {"harp", {{.7f, -.55f, .4f}, harp}},
    {"pizzicato", {{.8f, .3f, .4f}, pizzicato}},
    {"bells", {{.8f, -.3f, .5f}, bells}},
    {"timpani", {{.8f, .15f, .6f}, timpani}},
    {"timpani roll", {{.32f, .15f, .6f}, timpani, 11}},
    {"snare", {{2.6f, -.12f, .45f}, snare}},
    {"snare roll", {{1.4f, -.12f, .45f}, snare, 23}},
    {"bass drum", {{1.7f, 0, .5f}, bassDrum}},
    {"drum", {{1.0f, .1f, .45f}, drum}},
    {"cymbal", {{3.0f, .25f, .5f}, cymbal}},
    {"cymbal roll", {{.8f, .25f, .5f}, cymbal, 9}},
};

void strike(Sound& stage, const Struck& s, double at, Note note) {
  if (!s.strokes) return void(stage.add(s.sound(note), at, s.seat));
  for (float t = 0, start = note.force; t < note.seconds; t += chance(.9f, 1.1f) / s.strokes) {
    note.force = std::lerp(start, note.end, t / note.seconds) * chance(.85f, 1);
    stage.add(s.sound(note), at + t, s.seat);
  }
}
}  // namespace

void play(Sound& stage, const std::string& instrument, double at, const Note& note) {
  if (auto section = sections.find(instrument); section != sections.end()) {
    if (!note.hz) throw std::invalid_argument(instrument + " play notes, not strokes");
    together(stage, section->second, at, note);
  } else if (auto struck = strucks.find(instrument); struck != strucks.end()) {
    strike(stage, struck->second, at, note);
  } else {
    throw std::invalid_argument("nobody plays \"" + instrument + "\"");
  }
}
