/*
 * Works through the buffer one stereo pair at a time: the effects are summed first, their power
 * decides how far the music is turned down, and both together pass the limiter. The calls from
 * outside only add voices, set goals and flags, or read; volumes move and voices are dropped while
 * mixing. One mutex guards all this state and is held for a whole buffer.
 */
#include "engine/Mixer.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float kMusicFade = 0.33f, kMusicRise = 0.05f, kEffectFade = 0.04f;  // seconds

constexpr float kCeiling = 0.8f;     // 2 dB below the loudest that a device can play
constexpr float kLoud = 0.0032f;     // effects of more power turn the music down: a gun does, a tap doesn't
constexpr float kStepsBack = 0.63f;  // the music's share under loud effects: 4 dB less

// The step per stereo pair that crosses the range 0 to 1 in the given time: 0.04 seconds give
// 1/1764.
constexpr float perSample(float seconds) { return 1 / (seconds * Mixer::kRate); }

// Clamps at the goal, so that a fade ends exactly there and the tests for volume 0 can succeed.
void approach(float& value, float goal, float step) {
  value = value < goal ? std::min(goal, value + step) : std::max(goal, value - step);
}
}  // namespace

// The samples are borrowed, not copied. They must stay alive until the voice is dropped, which
// after a stop is only when its fade has ended.
void Mixer::play(int handle, std::span<const int16_t> samples, bool loops, float pan, bool isMirrored) {
  if (samples.size() < 2) return;
  std::lock_guard lock(mutex_);
  // Pan 0.5 gives 0.5 and 1, scaled by 1.265 to 0.63 and 1.26; the squares still add up to 2, as
  // for pan 0.
  const float left = std::min(1.f, 1 - pan), right = std::min(1.f, 1 + pan);
  // Makes a sound as loud from a side as from the middle.
  const float whole = std::sqrt(2 / (left * left + right * right));
  voices_[handle] = {.samples = samples,
                     .loops = loops,
                     .isMirrored = isMirrored,
                     .share = {left * whole, right * whole},
                     .volume = effectsVolume_};
}

void Mixer::setPaused(int handle, bool isPaused) {
  std::lock_guard lock(mutex_);
  if (const auto voice = voices_.find(handle); voice != voices_.end()) voice->second.isPaused = isPaused;
}

void Mixer::stop(int handle) {
  std::lock_guard lock(mutex_);
  if (const auto voice = voices_.find(handle); voice != voices_.end()) voice->second.isStopping = true;
}

void Mixer::setEffectsVolume(float volume) {
  std::lock_guard lock(mutex_);
  effectsVolume_ = volume;
}

void Mixer::fadeMusic(float volume) {
  std::lock_guard lock(mutex_);
  musicGoal_ = volume;
}

bool Mixer::isMusicSilent() {
  std::lock_guard lock(mutex_);
  return music_ == 0;
}

void Mixer::mute(bool isMuted) {
  std::lock_guard lock(mutex_);
  isMuted_ = isMuted;
}

void Mixer::mix(std::span<int16_t> samples) {
  constexpr float kFull = 32767;
  std::lock_guard lock(mutex_);
  for (size_t i = 0; i + 1 < samples.size(); i += 2) {
    const Moment over = effects();
    const float music = musicShare(over) / kFull;
    const Moment out = limiter_({samples[i] * music + over.left, samples[i + 1] * music + over.right});
    // Muting only silences the output: fades and effects go on meanwhile.
    samples[i] = isMuted_ ? 0 : int16_t(std::lrint(out.left * kFull));
    samples[i + 1] = isMuted_ ? 0 : int16_t(std::lrint(out.right * kFull));
  }
  // A paused voice isn't advanced and so would never fade to 0; once stopped, it is dropped at
  // once.
  std::erase_if(voices_, [](const auto& entry) {
    const Voice& voice = entry.second;
    return voice.at + 1 >= voice.samples.size() || (voice.isStopping && (voice.isPaused || voice.volume == 0));
  });
}

Mixer::Moment Mixer::effects() {
  constexpr float kFull = 32768;
  Moment sum;
  for (auto& [handle, voice] : voices_) {
    if (voice.isPaused || voice.at + 1 >= voice.samples.size()) continue;
    approach(voice.volume, voice.isStopping ? 0 : effectsVolume_, perSample(kEffectFade));
    sum.left += voice.samples[voice.at + voice.isMirrored] / kFull * voice.volume * voice.share.left;
    sum.right += voice.samples[voice.at + !voice.isMirrored] / kFull * voice.volume * voice.share.right;
    voice.at += 2;
    if (voice.loops && voice.at + 1 >= voice.samples.size()) voice.at = 0;
  }
  return sum;
}

float Mixer::musicShare(Moment effects) {
  const float power = (effects.left * effects.left + effects.right * effects.right) / 2;
  loudness_ += (power - loudness_) * perSample(0.15f);
  const float room = loudness_ > kLoud ? kStepsBack : 1;
  // Room shrinks fast when effects get loud and returns over seconds, so the music doesn't flutter
  // between shots.
  room_ += (room - room_) * perSample(room < room_ ? 0.03f : 2);
  approach(music_, musicGoal_, perSample(music_ < musicGoal_ ? kMusicRise : kMusicFade));
  return music_ * room_;
}

// Each moment is played 128 calls after it came in. A peak of 1.6 at gain 1 sets the goal 0.5 and
// a step of 0.5/128, so the gain arrives just in time.
Mixer::Moment Mixer::Limiter::operator()(Moment in) {
  const float peak = std::max(std::abs(in.left), std::abs(in.right));
  if (peak > kCeiling) {
    goal_ = std::min(goal_, kCeiling / peak);
    // An earlier peak may still need its steeper step, hence the maximum.
    step_ = std::max(step_, (gain_ - goal_) / coming_.size());  // the sound is at its quietest when the peak is played
    held_ = coming_.size();
  } else if (held_ > 0) {
    --held_;
  } else {
    goal_ += (1 - goal_) * perSample(0.15f);
    step_ = 0;
  }
  gain_ = gain_ > goal_ ? std::max(goal_, gain_ - step_) : goal_;
  std::swap(in, coming_[next_]);
  next_ = (next_ + 1) % coming_.size();
  return {in.left * gain_, in.right * gain_};
}
