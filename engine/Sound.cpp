#include "engine/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>

#include "base/Log.h"
#include "engine/Assets.h"

namespace {
constexpr int kRate = 44100, kChannels = 2, kSampleBytes = 2;
constexpr int kBuffer = 1024;      // samples: 23 ms from the tap to the click
constexpr double kOnItsWay = 0.1;  // seconds until the last of a sound has left the device
constexpr double kUnknown = 3600;  // for music that doesn't tell its length

int mixerVolume(float volume) { return int(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME + 0.5f); }

// Has the last word on what goes to the device.
void silence(void* isMuted, uint8_t* samples, int bytes) {
  if (*static_cast<std::atomic<bool>*>(isMuted)) std::fill_n(samples, bytes, uint8_t(0));
}
}  // namespace

Sound::Sound(Timetable& clock, bool silent) : silent_(silent) {
  clock.every(life_, 0, [this](float seconds) { goOn(seconds); });
}

Sound::~Sound() {
  if (!opened_) return;
  for (auto& [name, file] : musicFiles_) Mix_FreeMusic(file);
  Mix_HaltChannel(-1);
  for (auto& [name, file] : effectFiles_) Mix_FreeChunk(file);
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// The device is opened for the first sound. Where there is none, a make-believe one takes the sounds in.
bool Sound::open() {
  for (bool real : {true, false}) {
    if (opened_) break;
    if (real && silent_) continue;
    if (!real) SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO)) continue;
    opened_ = !Mix_OpenAudio(kRate, AUDIO_S16SYS, kChannels, kBuffer);
    if (opened_)
      Mix_SetPostMix(silence, &muted_);
    else
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  return opened_;
}

// The path of a file that can be played.
std::string Sound::find(const std::string& name) {
  if (name.empty() || !open()) return {};
  std::string path = assets().find(name);
  if (path.empty() && missing_.insert(name).second) reportFault("no such sound: " + name);
  return path;
}

_Mix_Music* Sound::findMusic(const std::string& name) {
  if (auto known = musicFiles_.find(name); known != musicFiles_.end()) return known->second;
  std::string path = find(name);
  if (path.empty()) return nullptr;
  Mix_Music* music = Mix_LoadMUS(path.c_str());
  if (!music) reportFault("music cannot be read: " + name);
  return musicFiles_[name] = music;
}

Mix_Chunk* Sound::findEffect(const std::string& name) {
  if (auto known = effectFiles_.find(name); known != effectFiles_.end()) return known->second;
  std::string path = find(name);
  if (path.empty()) return nullptr;
  Mix_Chunk* effect = Mix_LoadWAV(path.c_str());
  if (!effect) reportFault("sound cannot be read: " + name);
  return effectFiles_[name] = effect;
}

void Sound::goOn(double seconds) {
  auto run = [seconds](Playing& sound) {
    if (!sound.loops && !sound.paused) sound.left -= seconds;
  };
  run(music_);  // once over it stays at hand to be rewound
  for (auto& [handle, effect] : effects_) run(effect);
  std::erase_if(effects_, [](auto& effect) { return effect.second.left <= 0; });
}

// --- Music

void Sound::playMusic(const std::string& name, bool loops) {
  stopMusic();
  Mix_Music* file = findMusic(name);
  if (!file) return;
  Mix_PlayMusic(file, loops ? -1 : 1);
  Mix_VolumeMusic(mixerVolume(musicVolume_));
  double length = Mix_MusicDuration(file);
  music_ = {name, (length > 0 ? length : kUnknown) + kOnItsWay, loops};
}

void Sound::rewindMusic() {
  if (music_.name.empty()) return;
  Playing music = music_;
  playMusic(music.name, music.loops);
  if (music.paused) pauseMusic();
}

void Sound::pauseMusic() {
  if (music_.name.empty()) return;
  Mix_PauseMusic();
  music_.paused = true;
}

void Sound::resumeMusic() {
  if (music_.name.empty()) return;
  Mix_ResumeMusic();
  music_.paused = false;
}

void Sound::stopMusic(bool forgets) {
  if (music_.name.empty()) return;
  Mix_HaltMusic();
  if (forgets) {
    Mix_FreeMusic(musicFiles_[music_.name]);
    musicFiles_.erase(music_.name);
  }
  music_ = {};
}

void Sound::setMusicVolume(float volume) {
  musicVolume_ = volume;
  if (opened_) Mix_VolumeMusic(mixerVolume(volume));
}

std::string Sound::music() const { return music_.paused || music_.left <= 0 ? "" : music_.name; }

// --- Effects

int Sound::playEffect(const std::string& name, bool loops) {
  Mix_Chunk* file = findEffect(name);
  if (!file) return 0;
  auto taken = [this](int channel) {
    return std::any_of(effects_.begin(), effects_.end(), [=](auto& e) { return e.second.channel == channel; });
  };
  int channel = 0;
  while (taken(channel)) ++channel;
  if (channel >= Mix_AllocateChannels(-1)) Mix_AllocateChannels(channel * 2);
  Mix_Volume(channel, mixerVolume(effectsVolume_));
  Mix_PlayChannel(channel, file, loops ? -1 : 0);
  double length = double(file->alen) / (kRate * kChannels * kSampleBytes);
  effects_[++lastHandle_] = {name, length + kOnItsWay, loops, channel};
  return lastHandle_;
}

void Sound::pauseEffect(int handle) {
  auto effect = effects_.find(handle);
  if (effect == effects_.end()) return;
  Mix_Pause(effect->second.channel);
  effect->second.paused = true;
}

void Sound::resumeEffect(int handle) {
  auto effect = effects_.find(handle);
  if (effect == effects_.end()) return;
  Mix_Resume(effect->second.channel);
  effect->second.paused = false;
}

void Sound::stopEffect(int handle) {
  auto effect = effects_.find(handle);
  if (effect == effects_.end()) return;
  Mix_HaltChannel(effect->second.channel);
  effects_.erase(effect);
}

void Sound::pauseEffects() {
  for (auto& [handle, effect] : effects_) pauseEffect(handle);
}

void Sound::resumeEffects() {
  for (auto& [handle, effect] : effects_) resumeEffect(handle);
}

void Sound::stopEffects() {
  while (!effects_.empty()) stopEffect(effects_.begin()->first);
}

void Sound::setEffectsVolume(float volume) {
  effectsVolume_ = volume;
  if (opened_) Mix_Volume(-1, mixerVolume(volume));
}

std::vector<std::string> Sound::effects() const {
  std::vector<std::string> names;
  for (auto& [handle, effect] : effects_)
    if (!effect.paused) names.push_back(effect.name);
  return names;
}
