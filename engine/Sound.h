// What is heard: one music at a time, and any number of effects, each known by the handle that playing it gives. Where
// there is no device nothing is heard, yet all goes its way: what is playing can still be asked.
//
// A name without a file plays nothing. Volumes go from 0 to 1. The game itself needs only a part of this; the rest
// serves the screens of modules.
#pragma once
#include <atomic>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/Life.h"
#include "engine/Timetable.h"

struct Mix_Chunk;
struct _Mix_Music;

class Sound {
 public:
  // `clock` tells when something has ended.
  Sound(Timetable& clock, bool silent);
  ~Sound();
  Sound(const Sound&) = delete;

  // While muted, all goes its way unheard, so that nothing is made up for afterwards.
  void mute(bool isMuted) { muted_ = isMuted; }

  // --- Music. A new one takes the place of the former.
  void preloadMusic(const std::string& name) { findMusic(name); }
  void playMusic(const std::string& name, bool loops = true);
  void rewindMusic();
  void pauseMusic();
  void resumeMusic();
  void stopMusic(bool forgets = false);  // and takes no more memory
  void setMusicVolume(float volume);
  float musicVolume() const { return musicVolume_; }
  std::string music() const;  // the one that is playing now

  // --- Effects. 0 is the handle of none; the handle of one that has ended does nothing.
  void preloadEffect(const std::string& name) { findEffect(name); }
  int playEffect(const std::string& name, bool loops = false);
  void pauseEffect(int handle);
  void resumeEffect(int handle);
  void stopEffect(int handle);
  void pauseEffects();
  void resumeEffects();
  void stopEffects();
  void setEffectsVolume(float volume);  // of all, also of those that are playing
  float effectsVolume() const { return effectsVolume_; }
  std::vector<std::string> effects() const;  // those that are playing now, the earliest first

 private:
  struct Playing {
    std::string name;
    double left;  // seconds
    bool loops;
    int channel = 0;
    bool paused = false;
  };
  bool open();
  std::string find(const std::string& name);
  _Mix_Music* findMusic(const std::string& name);
  Mix_Chunk* findEffect(const std::string& name);
  void goOn(double seconds);

  bool silent_, opened_ = false;
  std::atomic<bool> muted_ = false;  // the device's thread reads it
  std::set<std::string> missing_;    // already reported
  std::map<std::string, _Mix_Music*> musicFiles_;
  std::map<std::string, Mix_Chunk*> effectFiles_;
  Playing music_{};  // without a name: none
  std::map<int, Playing> effects_;
  int lastHandle_ = 0;
  float musicVolume_ = 1, effectsVolume_ = 1;
  Life life_;
};
