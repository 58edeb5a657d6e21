#include "Orchestra.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <numbers>
#include <stdexcept>

namespace {
struct Player {
  Place seat;
  int bank, preset;     // which of the recorded instruments
  float late = 0;       // seconds until a note has half its strength; the player begins so much before the beat
  float vibrato = 0;    // in hundredths of a semitone, on long notes
  int desks = 1;        // how many play this part
  int key = 0;          // a drum's key; other instruments play the note's
  float strokes = 0;    // strokes a second, for a roll
  float longest = 100;  // seconds for which a note is held at most, for short strokes of the bow
};

constexpr int kDrums = 128;
// clang-format off
const std::map<std::string, Player> players = {
    // name            gain   pan    depth  bank, preset, late, vibrato, desks, key, strokes, longest
    {"violins",       {{3.70f, -.45f, .45f}, 20, 49, .12f}},
    {"violas",        {{2.80f,  .10f, .45f}, 30, 49, .14f}},
    {"cellos",        {{2.60f,  .45f, .45f}, 40, 49, .16f}},
    {"basses",        {{2.70f,  .60f, .45f}, 50, 48, .17f}},
    {"short violins", {{5.00f, -.45f, .30f}, 20, 48, .07f, 0, 1, 0, 0, .15f}},
    {"short cellos",  {{7.50f, .35f, .25f}, 40, 48, .065f, 0, 1, 0, 0, .15f}},
    {"flute",         {{.92f, -.10f, .50f},  0, 73, .04f, 14}},
    {"clarinet",      {{1.28f,  .08f, .50f},  0, 71, .03f}},
    {"oboe",          {{.93f, -.02f, .50f},  0, 68, .03f, 10}},
    {"horns",         {{1.70f, -.20f, .55f},  0, 60, .025f}},
    {"trumpets",      {{1.37f,  .20f, .50f},  0, 56, .012f, 5, 3}},
    {"trombones",     {{.88f,  .35f, .50f},  0, 57, .06f, 0, 3}},
    {"harp",          {{2.35f, -.55f, .40f},  0, 46}},
    {"pizzicato",     {{2.90f,  .30f, .40f},  0, 45, .04f}},
    {"bells",         {{2.50f, -.30f, .50f},  0,  9}},
    {"timpani",       {{2.40f,  .15f, .55f},  0, 47}},
    {"timpani roll",  {{1.30f,  .15f, .55f},  0, 47, 0, 0, 1, 0, 14}},
    {"snare",         {{1.90f, -.12f, .45f}, kDrums, 48, 0, 0, 1, 38}},
    {"snare roll",    {{.98f, -.12f, .45f}, kDrums, 48, 0, 0, 1, 38, 23}},
    {"bass drum",     {{2.40f,  .00f, .50f}, kDrums, 48, 0, 0, 1, 35}},
    {"drum",          {{1.40f,  .10f, .45f},  0, 116, 0, 0, 1, 45}},
    {"cymbal",        {{2.50f,  .25f, .50f}, kDrums, 48, 0, 0, 1, 57}},
    {"cymbal roll",   {{.60f,  .25f, .50f}, kDrums, 48, 0, 0, 1, 57, 12}},
};
// clang-format on

// The velocity by which the synthesizer plays a note: a force of 0 sounds 24 dB quieter than 1.
int velocity(float force) { return int(std::clamp(127 * std::pow(10.f, -.6f * (1 - force)), 1.f, 127.f)); }
int keyOf(float hz) { return int(std::lround(69 + 12 * std::log2(hz / 440))); }

class Instrument {
 public:
  explicit Instrument(const Player& player) {
    fluid_set_log_function(FLUID_WARN, nullptr, nullptr);  // FluidSynth warns of its own default settings
    fluid_settings_setnum(settings_.get(), "synth.sample-rate", kRate);
    fluid_settings_setnum(settings_.get(), "synth.gain", .5);
    fluid_settings_setint(settings_.get(), "synth.dynamic-sample-loading", 1);
    for (const char* room : {"synth.reverb.active", "synth.chorus.active"})
      fluid_settings_setint(settings_.get(), room, 0);  // all sit in one room, the stage's
    synth_.reset(new_fluid_synth(settings_.get()));
    const int font = fluid_synth_sfload(synth_.get(), SOUNDFONT, 0);
    fluid_synth_set_channel_type(synth_.get(), 0, player.bank == kDrums ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
    if (font < 0 || fluid_synth_program_select(synth_.get(), 0, font, player.bank, player.preset) != FLUID_OK)
      throw std::runtime_error(SOUNDFONT " lacks an instrument");
    // Recorded strings are as bright when soft as when loud; winds have some of the difference already.
    dull_ = player.bank > 0 ? 3300 : 1300;
    if (player.desks > 1) set(GEN_FINETUNE, chance(-6, 6));
    if (!player.vibrato) return;
    set(GEN_VIBLFOTOPITCH, player.vibrato);
    set(GEN_VIBLFOFREQ, -750);    // 5.3 times a second
    set(GEN_VIBLFODELAY, 10000);  // after a third of a second
  }

  void begin(int key, float force) { fluid_synth_noteon(synth_.get(), 0, key, velocity(force)); }
  void end(int key) { fluid_synth_noteoff(synth_.get(), 0, key); }

  // Has the notes that sound grow or fade by so much since they began.
  void swell(float change) {
    constexpr float kCalm = 90;  // of 127: a note begins with this expression, so it can still swell
    fluid_synth_cc(synth_.get(), 0, 11, std::min(127, int(kCalm * std::pow(10.f, .6f * change))));
  }
  void brighten(float force) { set(GEN_FILTERFC, -dull_ * std::clamp(1 - force, 0.f, 1.f)); }

  void sound(Wave& to, size_t from, size_t end) {
    std::vector<float> left(end - from), right(end - from);
    fluid_synth_write_float(synth_.get(), int(end - from), left.data(), 0, 1, right.data(), 0, 1);
    for (size_t i = from; i < end; ++i) to.samples[i] = (left[i - from] + right[i - from]) / 2;
  }

 private:
  void set(int what, float change) { fluid_synth_set_gen(synth_.get(), 0, what, change); }

  float dull_;  // hundredths of a semitone by which the softest note is duller than the loudest
  std::unique_ptr<fluid_settings_t, void (*)(fluid_settings_t*)> settings_{new_fluid_settings(), delete_fluid_settings};
  std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)> synth_{nullptr, delete_fluid_synth};
};

// A drum roll: each note becomes many strokes that grow or fade.
std::vector<Note> rolled(const std::vector<Note>& notes, float strokes) {
  std::vector<Note> all;
  for (const Note& n : notes)
    for (float t = 0; t < n.seconds; t += chance(.9f, 1.1f) / strokes) {
      const float force = std::lerp(n.force, n.end, t / n.seconds) * chance(.85f, 1);
      all.push_back({n.at + t, n.hz, .5f / strokes, force, force});
    }
  return all;
}

// For how many seconds a note is held. A tune's notes are bound together, others end a little early.
float heldFor(const Note& note, const std::vector<Note>& notes, bool isTune) {
  constexpr float kBound = .25f;
  const double over = note.at + note.seconds;
  const auto follows = [&](const Note& next) { return std::abs(next.at - over) < .02; };
  const auto repeats = [&](const Note& next) { return follows(next) && next.hz == note.hz; };
  const bool isBound = isTune && note.seconds > kBound && std::any_of(notes.begin(), notes.end(), follows) &&
                       std::none_of(notes.begin(), notes.end(), repeats);
  return isBound ? note.seconds + .03f : note.seconds - std::min(.05f, note.seconds * .2f);
}

using Gestures = std::multimap<double, std::function<void()>>;  // what a player does at which second

Wave record(Instrument& played, const Gestures& gestures) {
  constexpr double kEchoes = 4;  // seconds after the last gesture
  Wave wave(float(gestures.empty() ? kEchoes : gestures.rbegin()->first + kEchoes));
  size_t done = 0;
  for (const auto& [at, act] : gestures) {
    const size_t next = size_t(at * kRate);
    if (next > done) played.sound(wave, done, next), done = next;
    act();
  }
  played.sound(wave, done, wave.samples.size());
  while (!wave.samples.empty() && std::abs(wave.samples.back()) < 1e-5f) wave.samples.pop_back();
  return wave.fade(.01f);
}

// What one player makes of the notes. He shapes them as bow and breath do: a strong note is brighter, too, and a long
// one swells and sinks.
Wave part(const Player& player, const std::vector<Note>& notes) {
  constexpr float kLong = .8f;
  const bool isShaped = player.late > 0;  // what sounds at once was struck or plucked, and can't be changed any more
  Instrument played(player);
  Gestures gestures;
  for (const Note& note : notes) {
    const int key = player.key ? player.key : keyOf(note.hz);
    const bool isLong = isShaped && note.seconds > kLong;
    const double over = note.at + note.seconds,
                 ends = note.at + std::min(player.longest, heldFor(note, notes, isShaped));
    const auto shape = [&played, &note, isShaped, isLong](double t) {
      const float part = float((t - note.at) / note.seconds);
      const float bulge = isLong ? .07f * std::sin(std::numbers::pi_v<float> * part) : 0;
      const float change = (note.end - note.force) * part + bulge;
      played.swell(change);
      if (isShaped) played.brighten(note.force + change);
    };
    gestures.emplace(note.at, [=, &played, &note] { shape(note.at), played.begin(key, note.force); });
    if (note.end != note.force || isLong)
      for (double t = note.at + .05; t < std::min(ends, over - .05); t += .05) gestures.emplace(t, [=] { shape(t); });
    gestures.emplace(ends, [&played, key] { played.end(key); });
  }
  return record(played, gestures);
}
}  // namespace

void play(Sound& stage, const std::string& instrument, std::vector<Note> notes) {
  const auto found = players.find(instrument);
  if (found == players.end()) throw std::invalid_argument("nobody plays \"" + instrument + "\"");
  const Player& player = found->second;
  for (const Note& note : notes)
    if (!player.key && !note.hz) throw std::invalid_argument(instrument + " play notes, not strokes");
  if (player.strokes) notes = rolled(notes, player.strokes);

  constexpr float kNeighbour = .45f;  // how loud those are who play along with the first
  Place seat = player.seat;
  seat.gain /= std::sqrt(1 + kNeighbour * kNeighbour * float(player.desks - 1));
  for (int desk = 0; desk < player.desks; ++desk) {
    if (desk == 1) seat.gain *= kNeighbour;
    if (desk > 0)
      for (Note& note : notes) note.at += chance(0, .01f);
    Wave wave = part(player, notes);
    // In a loop the first notes begin before its end. A piece that is played once begins with them under way.
    const size_t early = size_t(player.late * kRate);
    if (!stage.loops()) wave.samples.erase(wave.samples.begin(), wave.samples.begin() + early);
    stage.add(wave.rise(.005f), stage.loops() ? double(stage.size() - early) / kRate : 0, seat);
  }
}
