#include "Orchestra.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>

namespace {
struct Player {
  Place seat;
  int bank, preset;     // which of the recorded instruments
  int key = 0;          // a drum's key; other instruments play the note's
  float strokes = 0;    // strokes a second, for a roll
  float longest = 100;  // seconds for which a note is held at most, for short strokes of the bow
};

constexpr int kDrums = 128;
// clang-format off
const std::map<std::string, Player> players = {
    {"violins",       {{3.70f, -.45f, .45f}, 20, 49}},
    {"violas",        {{2.80f,  .10f, .45f}, 30, 49}},
    {"cellos",        {{2.60f,  .45f, .45f}, 40, 49}},
    {"basses",        {{2.70f,  .60f, .45f}, 50, 48}},
    {"short violins", {{5.00f, -.45f, .30f}, 20, 48, 0, 0, .15f}},
    {"short cellos",  {{7.50f, .35f, .25f}, 40, 48, 0, 0, .15f}},
    {"flute",         {{.92f, -.10f, .50f},  0, 73}},
    {"clarinet",      {{1.28f,  .08f, .50f},  0, 71}},
    {"oboe",          {{.93f, -.02f, .50f},  0, 68}},
    {"horns",         {{1.70f, -.20f, .55f},  0, 60}},
    {"trumpets",      {{1.37f,  .20f, .50f},  0, 56}},
    {"trombones",     {{.88f,  .35f, .50f},  0, 57}},
    {"harp",          {{2.35f, -.55f, .40f},  0, 46}},
    {"pizzicato",     {{2.90f,  .30f, .40f},  0, 45}},
    {"bells",         {{2.50f, -.30f, .50f},  0,  9}},
    {"timpani",       {{2.40f,  .15f, .55f},  0, 47}},
    {"timpani roll",  {{1.30f,  .15f, .55f},  0, 47, 0, 14}},
    {"snare",         {{1.90f, -.12f, .45f}, kDrums, 48, 38}},
    {"snare roll",    {{.98f, -.12f, .45f}, kDrums, 48, 38, 23}},
    {"bass drum",     {{2.40f,  .00f, .50f}, kDrums, 48, 35}},
    {"drum",          {{1.40f,  .10f, .45f},  0, 116, 45}},
    {"cymbal",        {{2.50f,  .25f, .50f}, kDrums, 48, 57}},
    {"cymbal roll",   {{.60f,  .25f, .50f}, kDrums, 48, 57, 12}},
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
  }

  void begin(int key, int velocity) { fluid_synth_noteon(synth_.get(), 0, key, velocity); }
  void end(int key) { fluid_synth_noteoff(synth_.get(), 0, key); }
  void swell(int expression) { fluid_synth_cc(synth_.get(), 0, 11, expression); }

  void sound(Wave& to, size_t from, size_t end) {
    std::vector<float> left(end - from), right(end - from);
    fluid_synth_write_float(synth_.get(), int(end - from), left.data(), 0, 1, right.data(), 0, 1);
    for (size_t i = from; i < end; ++i) to.samples[i] = (left[i - from] + right[i - from]) / 2;
  }

 private:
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
}  // namespace

void play(Sound& stage, const std::string& instrument, std::vector<Note> notes) {
  const auto found = players.find(instrument);
  if (found == players.end()) throw std::invalid_argument("nobody plays \"" + instrument + "\"");
  const Player& player = found->second;
  if (player.strokes) notes = rolled(notes, player.strokes);

  constexpr double kEchoes = 4;  // seconds after the last note
  constexpr int kCalm = 90;      // of 127: a note begins with this expression, so it can still swell
  Instrument played(player);
  std::multimap<double, std::function<void()>> score;
  double last = 0;
  for (const Note& note : notes) {
    const int key = player.key ? player.key : keyOf(note.hz);
    if (!player.key && !note.hz) throw std::invalid_argument(instrument + " play notes, not strokes");
    const double ends = note.at + std::min(player.longest, note.seconds - std::min(.05f, note.seconds * .2f));
    score.emplace(note.at, [&played, &note, key] { played.swell(kCalm), played.begin(key, velocity(note.force)); });
    for (double t = note.at + .05; t < ends && note.end != note.force; t += .05) {
      const float change = (note.end - note.force) * float((t - note.at) / note.seconds);
      score.emplace(t, [&played, change] { played.swell(std::min(127, int(kCalm * std::pow(10.f, .6f * change)))); });
    }
    score.emplace(ends, [&played, key] { played.end(key); });
    last = std::max(last, ends);
  }

  Wave wave(float(last + kEchoes));
  size_t done = 0;
  for (const auto& [at, act] : score) {
    const size_t next = size_t(at * kRate);
    if (next > done) played.sound(wave, done, next), done = next;
    act();
  }
  played.sound(wave, done, wave.samples.size());
  while (!wave.samples.empty() && std::abs(wave.samples.back()) < 1e-5f) wave.samples.pop_back();
  stage.add(wave.fade(.01f), 0, player.seat);
}
