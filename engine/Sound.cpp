#include "engine/Sound.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "engine/Assets.h"
#include "engine/Stage.h"

namespace {
constexpr int kChannels = 2;
constexpr int kBuffer = 1024;      // samples: sounds are heard 23 ms after they are asked for
constexpr double kOnItsWay = 0.1;  // seconds until the last of a sound has left the device
constexpr double kUnknown = 3600;  // for music that doesn't tell its length
constexpr size_t kMostVoices = 8;
constexpr double kAtOnce = 0.03;    // seconds in which the same effect isn't started twice
constexpr double kLongestFade = 1;  // seconds to wait for a fade, which never ends on a stalled device

void mix(void* mixer, uint8_t* samples, int bytes) {
  static_cast<Mixer*>(mixer)->mix({reinterpret_cast<int16_t*>(samples), size_t(bytes) / sizeof(int16_t)});
}

std::span<const int16_t> samplesOf(const Mix_Chunk& take) {
  return {reinterpret_cast<const int16_t*>(take.abuf), take.alen / sizeof(int16_t)};
}

// The file of a sound's take: shot.wav is the first, shot.2.wav the second.
std::string takeOf(const std::string& name, size_t number) {
  const size_t end = std::min(name.rfind('.'), name.size());
  return number == 1 ? name : name.substr(0, end) + "." + std::to_string(number) + name.substr(end);
}

// Reads all takes of a sound. Any thread may do so once the device is open, as reading one file doesn't touch what
// reading another one uses.
std::vector<std::shared_ptr<Mix_Chunk>> readTakes(const std::vector<std::string>& paths) {
  std::vector<std::shared_ptr<Mix_Chunk>> takes;
  for (const std::string& path : paths) takes.emplace_back(Mix_LoadWAV(path.c_str()), Mix_FreeChunk);
  return takes;
}
}  // namespace

Sound::Sound(Timetable& clock, bool silent) : silent_(silent) {
  clock.every(life_, 0, [this](float seconds) { goOn(seconds); });
}

Sound::~Sound() {
  readers_.reset();  // its threads read sound files, which needs the device open
  if (!opened_) return;
  Mix_SetPostMix(nullptr, nullptr);
  for (auto& [name, file] : musicFiles_) Mix_FreeMusic(file);
  effectFiles_.clear();
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// Opens the sound device, for the first sound. If the machine has none, a dummy device takes its place.
bool Sound::open() {
  for (bool real : {true, false}) {
    if (opened_) break;
    if (real && silent_) continue;
    if (!real) SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO)) continue;
    opened_ = !Mix_OpenAudio(Mixer::kRate, AUDIO_S16SYS, kChannels, kBuffer);
    if (opened_)
      Mix_SetPostMix(mix, &mixer_);
    else
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  return opened_;
}

// The path of a sound's file; empty if it can't be played.
std::string Sound::find(const std::string& name) {
  if (name.empty() || !open()) return {};
  std::string path = assets().find(name);
  if (path.empty() && missing_.insert(name).second) reportFault("no such sound: " + name);
  return path;
}

Mix_Music* Sound::findMusic(const std::string& name) {
  if (auto known = musicFiles_.find(name); known != musicFiles_.end()) return known->second;
  std::string path = find(name);
  if (path.empty()) return nullptr;
  Mix_Music* music = Mix_LoadMUS(path.c_str());
  if (!music) reportFault("music cannot be read: " + name);
  return musicFiles_[name] = music;
}

std::vector<std::string> Sound::findTakes(const std::string& name) {
  std::vector<std::string> paths;
  const auto folder = [](const std::string& path) { return path.substr(0, path.rfind('/')); };
  for (std::string path = find(name); !path.empty(); path = assets().find(takeOf(name, paths.size() + 1))) {
    // A recorded sound has no takes of the made one that it replaces.
    if (!paths.empty() && folder(path) != folder(paths[0])) break;
    paths.push_back(path);
  }
  return paths;
}

void Sound::keep(const std::string& name, const std::vector<std::string>& paths, std::vector<Take> takes) {
  for (size_t i = 0; i < takes.size(); ++i)
    if (!takes[i]) reportFault("sound cannot be read: " + paths[i]);
  std::erase(takes, nullptr);
  effectFiles_[name].all = std::move(takes);
}

Sound::Takes& Sound::findEffect(const std::string& name) {
  const auto [known, isNew] = effectFiles_.try_emplace(name);
  if (isNew) {
    const auto paths = findTakes(name);
    keep(name, paths, readTakes(paths));
  }
  return known->second;
}

void Sound::goOn(double seconds) {
  auto run = [seconds](Playing& sound) {
    sound.age += seconds;
    if (!sound.loops && !sound.paused) sound.left -= seconds;
  };
  run(music_);  // music that has ended isn't removed, so that it can be rewound
  for (auto& [handle, effect] : effects_) run(effect);
  std::erase_if(effects_, [](auto& effect) { return effect.second.left <= 0; });
  changeMusic();
}

// --- Music

void Sound::playMusic(const std::string& name, bool loops) {
  stopMusic();
  Mix_Music* file = findMusic(name);
  if (!file) return;
  double length = Mix_MusicDuration(file);
  music_ = {name, (length > 0 ? length : kUnknown) + kOnItsWay, loops};
  music_.age = -kLongestFade;
  waits_ = true;
  forgotten_.erase(name);
  changeMusic();
}

void Sound::rewindMusic() {
  if (music_.name.empty()) return;
  Playing music = music_;
  playMusic(music.name, music.loops);
  if (music.paused) pauseMusic();
}

void Sound::pauseMusic() {
  music_.paused = true;
  changeMusic();
}

void Sound::resumeMusic() {
  music_.paused = false;
  if (opened_) Mix_ResumeMusic();
  changeMusic();
}

void Sound::stopMusic(bool forgets) {
  if (forgets && !music_.name.empty()) forgotten_.insert(music_.name);
  music_ = {};
  waits_ = false;
  changeMusic();
}

void Sound::setMusicVolume(float volume) {
  musicVolume_ = volume;
  changeMusic();
}

// Begins the next music, if any, once the former one has faded.
void Sound::changeMusic() {
  if (!opened_) return;
  const bool isHeard = !music_.name.empty() && !music_.paused && !waits_;
  mixer_.fadeMusic(isHeard ? std::clamp(musicVolume_, 0.f, 1.f) : 0);
  const bool hasFaded = silent_ || mixer_.isMusicSilent() || (waits_ && music_.age >= 0);
  if (isHeard || !hasFaded) return;
  if (!music_.name.empty() && !waits_) return Mix_PauseMusic();
  Mix_HaltMusic();
  for (const std::string& name : std::exchange(forgotten_, {})) {
    Mix_FreeMusic(musicFiles_[name]);
    musicFiles_.erase(name);
  }
  if (!waits_) return;
  Mix_PlayMusic(musicFiles_[music_.name], music_.loops ? -1 : 1);
  waits_ = false;
  music_.age = 0;
  changeMusic();
}

std::string Sound::music() const { return music_.paused || music_.left <= 0 ? "" : music_.name; }

// --- Effects

void Sound::preloadEffect(const std::string& name) {
  if (!effectFiles_.try_emplace(name).second) return;
  const auto paths = findTakes(name);
  if (paths.empty()) return;
  if (!readers_) readers_ = std::make_unique<Workers>(Stage::current().mailroom);
  const auto takes = std::make_shared<std::vector<Take>>();
  readers_->run([=] { *takes = readTakes(paths); },
                guarded(life_, [=, this] { keep(name, paths, std::move(*takes)); }));
}

int Sound::playEffect(const std::string& name, bool loops, float pan, bool isMirrored) {
  Takes& takes = findEffect(name);
  if (takes.all.empty()) return 0;
  for (const auto& [handle, effect] : effects_)
    if (effect.name == name && effect.loops == loops && effect.pan == pan && effect.age < kAtOnce) return handle;
  const Mix_Chunk* take = takes.all[takes.next++ % takes.all.size()].get();
  const auto passing = [](const auto& effect) { return !effect.second.loops && !effect.second.paused; };
  const auto former = std::find_if(effects_.begin(), effects_.end(),
                                   [&](const auto& effect) { return passing(effect) && effect.second.take == take; });
  if (former != effects_.end() && !loops) stopEffect(former->first);
  if (size_t(std::count_if(effects_.begin(), effects_.end(), passing)) >= kMostVoices)
    stopEffect(std::find_if(effects_.begin(), effects_.end(), passing)->first);

  mixer_.play(++lastHandle_, samplesOf(*take), loops, pan, isMirrored);
  const double length = double(samplesOf(*take).size()) / (Mixer::kRate * kChannels);
  effects_[lastHandle_] = {name, length + kOnItsWay, loops, take, pan};
  return lastHandle_;
}

void Sound::pauseEffect(int handle) {
  auto effect = effects_.find(handle);
  if (effect == effects_.end()) return;
  mixer_.setPaused(handle, true);
  effect->second.paused = true;
}

void Sound::resumeEffect(int handle) {
  auto effect = effects_.find(handle);
  if (effect == effects_.end()) return;
  mixer_.setPaused(handle, false);
  effect->second.paused = false;
}

void Sound::stopEffect(int handle) {
  if (effects_.erase(handle)) mixer_.stop(handle);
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
  mixer_.setEffectsVolume(std::clamp(volume, 0.f, 1.f));
}

std::vector<std::string> Sound::effects() const {
  std::vector<std::string> names;
  for (auto& [handle, effect] : effects_)
    if (!effect.paused) names.push_back(effect.name);
  return names;
}
