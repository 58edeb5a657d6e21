/*
 * Plays music and effects through the stage's Sound under one stored switch. Between calls it
 * remembers which music was asked for last and how loud music was before it was softened.
 */
#include "core/DRUPlaySound.h"

#include <optional>
#include <utility>

#include "core/Dru.h"
#include "engine/Sound.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "rules/SoundType.h"

namespace {
constexpr float kEffectsVolume = 0.9f, kSoft = 0.3f;
constexpr char kSwitch[] = "local_SoundOn";

std::string current;        // the last music asked for, also while the switch is off
std::optional<float> full;  // the music's volume before it was softened
Sound& player() { return *Stage::current().sound; }
}  // namespace

// Before the storage is set, sound counts as on.
bool DRUPlaySound::soundOn() { return !dru.storage || dru.storage->read(kSwitch).flag(true); }

void DRUPlaySound::setsoundOn(bool on) {
  dru.storage->write(kSwitch, on);
  if (!on) player().pauseMusic();
}

void DRUPlaySound::setEffectsOn(bool on) {
  dru.storage->write(kSwitch, on);
  if (!on) player().stopEffects();
}

void DRUPlaySound::playMusic(const std::string& filename, bool isLoop, bool isFirstOpen) {
  if (filename == current && !isFirstOpen) return;
  player().stopMusic();
  // The exchange empties `full`, so the old volume is restored once, before the new music starts,
  // and the next softening measures afresh.
  if (full) player().setMusicVolume(*std::exchange(full, std::nullopt));
  current = filename;
  if (soundOn()) player().playMusic(filename, isLoop);
}

void DRUPlaySound::stopMusic(bool isReleaseData) {
  // With no current music, the same file can be started again without `isFirstOpen`, and
  // resumeMsAfterBattle has something to do.
  current.clear();
  player().stopMusic(isReleaseData);
}

void DRUPlaySound::softenMusic() {
  // Softening twice must not take kSoft for the full volume, so only the first call notes it.
  if (!full) full = player().musicVolume();
  player().setMusicVolume(kSoft);
}

void DRUPlaySound::resumeMsAfterBattle() {
  if (current.empty()) playMusic(SoundType::M_W_BG_MS);
}

int DRUPlaySound::playEffect(const std::string& filename, bool isLoop, float pan, bool isMirrored) {
  if (!soundOn()) return 0;
  player().setEffectsVolume(kEffectsVolume);
  return player().playEffect(filename, isLoop, pan, isMirrored);
}
