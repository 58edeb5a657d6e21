#include "Sound.h"

#include <kiss_fftr.h>
#include <sndfile.hh>

#include <algorithm>
#include <cmath>
#include <complex>
#include <memory>
#include <numbers>
#include <numeric>
#include <stdexcept>

#include "Loudness.h"

namespace {
const char* const kLoops = "loops";

// Adds samples to a channel. In a loop, what runs over the end goes on at the start.
void lay(std::vector<float>& channel, size_t start, const float* samples, size_t count, float gain) {
  for (size_t i = start % channel.size(), k = 0; k < count; ++k) {
    channel[i] += samples[k] * gain;
    if (++i == channel.size()) i = 0;
  }
}

// Adds the same long echo to every sample of a channel: a convolution, done piece by piece by way of the spectrum.
class Answer {
 public:
  explicit Answer(const std::vector<float>& answer)
      : length_(answer.size()),
        size_(kiss_fftr_next_fast_size_real(int(4 * answer.size()))),
        forth_(kiss_fftr_alloc(size_, 0, nullptr, nullptr), free),
        back_(kiss_fftr_alloc(size_, 1, nullptr, nullptr), free),
        spectrum_(transform(answer.data(), answer.size())) {}

  void operator()(const std::vector<float>& in, std::vector<float>& out) const {
    size_t step = size_ - length_;
    std::vector<float> piece(size_);
    for (size_t at = 0; at < in.size(); at += step) {
      size_t count = std::min(step, in.size() - at);
      std::vector<Bin> bins = transform(in.data() + at, count);
      for (size_t i = 0; i < bins.size(); ++i) bins[i] *= spectrum_[i];
      kiss_fftri(back_.get(), reinterpret_cast<const kiss_fft_cpx*>(bins.data()), piece.data());
      lay(out, at, piece.data(), count + length_, 1.f / size_);
    }
  }

 private:
  using Bin = std::complex<float>;
  using Plan = std::unique_ptr<kiss_fftr_state, void (*)(void*)>;

  std::vector<Bin> transform(const float* samples, size_t count) const {
    std::vector<float> padded(samples, samples + count);
    padded.resize(size_);
    std::vector<Bin> bins(size_ / 2 + 1);
    kiss_fftr(forth_.get(), padded.data(), reinterpret_cast<kiss_fft_cpx*>(bins.data()));
    return bins;
  }

  size_t length_;
  int size_;
  Plan forth_, back_;
  std::vector<Bin> spectrum_;
};

// The echo of a single clap in a room: dense noise, whose deep part stays longest and whose bright part goes first.
Wave clap(float seconds) {
  Wave wave(seconds);
  wave.add(noise(seconds).low(250).decay(seconds), 0, 1.6f);
  wave.add(noise(seconds * .85f).band(700, .6f).decay(seconds * .85f), 0, 1.2f);
  wave.add(noise(seconds * .55f).band(2600, .6f).decay(seconds * .55f), 0, .8f);
  wave.high(120).rise(.012f).fade(.05f);
  float power = 0;
  for (float s : wave.samples) power += s * s;
  return wave.gain(.42f / std::sqrt(power));
}
}  // namespace

Sound& Sound::add(const Wave& wave, double at, Place place) {
  const size_t start = size_t(at * kRate), count = wave.samples.size();
  if (!loops_ && start + count > size()) resize(start + count);
  float angle = (place.pan + 1) * std::numbers::pi_v<float> / 4;
  float toLeft = place.gain * std::cos(angle), toRight = place.gain * std::sin(angle);
  auto share = [&](std::vector<float>& channel, float gain) { lay(channel, start, wave.samples.data(), count, gain); };
  share(left, toLeft * (1 - .6f * place.depth));
  share(right, toRight * (1 - .6f * place.depth));
  if (place.depth > 0) share(farLeft_, toLeft * place.depth), share(farRight_, toRight * place.depth);
  return *this;
}

Sound& Sound::echo(float seconds) {
  constexpr float kWay = .015f;  // to the wall and back
  std::vector<float> heard[] = {farLeft_, farRight_};
  if (!loops_) resize(size() + size_t((seconds + kWay) * kRate) + 1);
  for (const auto& source : heard)
    for (auto* channel : {&left, &right}) {
      Wave answer(kWay);
      answer.add(clap(seconds), kWay);
      Answer{answer.samples}(source, *channel);
    }
  return *this;
}

// Evens out the loudness of the passages. Basses don't count for it, or a passage of low strings alone would vanish on
// a phone.
Sound& Sound::even() {
  constexpr size_t kAround = 15;     // tenths of a second
  constexpr float kFaintest = .03f;  // of the usual power; passages fainter than this stay faint
  const size_t count = size() * 10 / kRate + 1;
  const double step = double(size()) / count;  // steps are equally long, so that a loop has no seam
  std::vector<float> power(count);
  for (const auto* channel : {&left, &right}) {
    Wave heard(0);
    heard.samples = *channel;
    heard.high(300);
    for (size_t i = 0; i < size(); ++i) power[size_t(i / step)] += heard.samples[i] * heard.samples[i];
  }
  const float usual = std::accumulate(power.begin(), power.end(), 0.f) / count;
  std::vector<float> gain;
  for (size_t i = 0; i < count; ++i) {
    float sum = 0;
    for (size_t k = i + count - kAround; k <= i + count + kAround; ++k)
      sum += power[loops_ ? k % count : std::clamp(k, count, 2 * count - 1) - count];
    gain.push_back(std::pow(sum / (2 * kAround + 1) / usual + kFaintest, -.15f));
  }
  for (auto* channel : {&left, &right})
    for (size_t i = 0; i < size(); ++i) {
      const size_t k = size_t(i / step);
      (*channel)[i] *= std::lerp(gain[k], gain[loops_ ? (k + 1) % count : std::min(k + 1, count - 1)], i / step - k);
    }
  return *this;
}

// Brings a sound to this loudness. Its peaks are rounded off rather than cut.
Sound& Sound::loudness(float lufs) {
  constexpr float kRound = .5f, kRest = .12f;
  for (int pass = 0; pass < 3; ++pass) {  // rounding takes a little of the loudness
    float gain = std::pow(10.f, (lufs - loudnessOf(*this)) / 20);
    for (auto* channel : {&left, &right})
      for (float& s : *channel) {
        s *= gain;
        if (std::abs(s) > kRound) s = std::copysign(kRound + kRest * std::tanh((std::abs(s) - kRound) / kRest), s);
      }
  }
  return *this;
}

Sound& Sound::trim() {
  if (loops_) return *this;
  constexpr float kSilence = .00035f;  // -69 dB
  while (!left.empty() && std::abs(left.back()) < kSilence && std::abs(right.back()) < kSilence) resize(size() - 1);
  size_t n = std::min(size(), size_t(.03f * kRate));
  for (size_t i = 0; i < n; ++i) left[size() - 1 - i] *= float(i) / n, right[size() - 1 - i] *= float(i) / n;
  return *this;
}

void Sound::save(const std::filesystem::path& file) const {
  std::filesystem::path part = file;
  part += ".part";
  {
    SndfileHandle out(part.string(), SFM_WRITE,
                      file.extension() == ".ogg" ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16,
                      2, kRate);
    if (!out) throw std::runtime_error(part.string() + ": " + out.strError());
    if (loops_) out.setString(SF_STR_COMMENT, kLoops);
    double quality = .6;
    out.command(SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    out.command(SFC_SET_CLIPPING, nullptr, SF_TRUE);
    std::vector<float> both(2 * 4096);
    for (size_t at = 0; at < size(); at += both.size() / 2) {
      size_t count = std::min(both.size() / 2, size() - at);
      for (size_t i = 0; i < count; ++i) both[2 * i] = left[at + i], both[2 * i + 1] = right[at + i];
      if (out.writef(both.data(), count) != sf_count_t(count))
        throw std::runtime_error(part.string() + ": " + out.strError());
    }
  }
  std::filesystem::rename(part, file);
}

Sound Sound::load(const std::filesystem::path& file) {
  SndfileHandle in(file.string());
  if (!in || in.channels() != 2 || in.samplerate() != kRate)
    throw std::runtime_error(file.string() + ": " + in.strError());
  std::vector<float> both(size_t(in.frames()) * 2);
  both.resize(size_t(in.readf(both.data(), in.frames())) * 2);
  Sound sound;
  const char* comment = in.getString(SF_STR_COMMENT);
  sound.loops_ = comment && comment == std::string(kLoops);
  sound.resize(both.size() / 2);
  for (size_t i = 0; i < sound.size(); ++i) sound.left[i] = both[2 * i], sound.right[i] = both[2 * i + 1];
  return sound;
}
