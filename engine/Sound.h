// The game's sound: one piece of music at a time, and some effects, each known by the handle that playEffect returns.
// Without a sound device nothing is heard, but all else works: what is playing can still be asked.
//
// A name without a file plays nothing. Volumes go from 0 to 1. Some of these functions are only there for the screens
// of downloaded modules.
#pragma once
#include <SDL_mixer.h>

#include <algorithm>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "base/Life.h"
#include "engine/Mixer.h"
#include "engine/Timetable.h"
#include "engine/Workers.h"

class Sound {
 public:
  // `clock` tells when a sound has ended. A `silent` one leaves the real device alone.
  Sound(Timetable& clock, bool silent);
  ~Sound();
  Sound(const Sound&) = delete;

  // While muted, sounds go on unheard: none is played later instead.
  void mute(bool isMuted) { mixer_.mute(isMuted); }

  // --- Music. A new one begins when the former has faded.
  void preloadMusic(const std::string& name) { findMusic(name); }
  void playMusic(const std::string& name, bool loops = true);
  void rewindMusic();
  void pauseMusic();
  void resumeMusic();
  void stopMusic(bool forgets = false);  // `forgets` also frees its memory
  void setMusicVolume(float volume);
  float musicVolume() const { return musicVolume_; }
  std::string music() const;                                     // the name of what is playing now
  double musicTime() const { return std::max(0., music_.age); }  // seconds since it began; 0 while the former one fades

  // --- Effects. The handle 0 stands for no effect; the handle of an effect that has ended does nothing.
  //
  // shot.wav, shot.2.wav and shot.3.wav are takes of one sound, which are played in turn. A take that is still playing
  // starts over. Too many effects at once are noise: a ninth one, not counting loops, ends the earliest, and a sound
  // that has only just begun isn't started again: the call returns the handle of the running one.
  //
  // A sound's file is read when it is first played, which suits short ones. Long ones are preloaded on another thread.
  // If one is played while that goes on, it isn't heard at all, as it would come too late.
  void preloadEffect(const std::string& name);
  // `pan` goes from -1, left, to 1, right; `isMirrored` swaps left and right, for the sound of a mirrored picture.
  int playEffect(const std::string& name, bool loops = false, float pan = 0, bool isMirrored = false);
  void pauseEffect(int handle);
  void resumeEffect(int handle);
  void stopEffect(int handle);
  void pauseEffects();
  void resumeEffects();
  void stopEffects();
  void setEffectsVolume(float volume);  // of all effects, also of those that are playing
  float effectsVolume() const { return effectsVolume_; }
  std::vector<std::string> effects() const;  // those that are playing now, the earliest first

 private:
  struct Playing {
    std::string name;
    double left;  // seconds until it ends
    bool loops;
    const Mix_Chunk* take = nullptr;
    float pan = 0;
    double age = 0;
    bool paused = false;
  };
  using Take = std::shared_ptr<Mix_Chunk>;
  struct Takes {
    std::vector<Take> all;
    size_t next = 0;
  };
  bool open();
  std::string find(const std::string& name);
  std::vector<std::string> findTakes(const std::string& name);
  void keep(const std::string& name, const std::vector<std::string>& paths, std::vector<Take> takes);
  Mix_Music* findMusic(const std::string& name);
  Takes& findEffect(const std::string& name);
  void goOn(double seconds);
  void changeMusic();

  bool silent_, opened_ = false;
  Mixer mixer_;
  std::set<std::string> missing_;  // names without a file, which are reported once
  std::map<std::string, Mix_Music*> musicFiles_;
  std::set<std::string> forgotten_;  // music to free once it has faded
  std::map<std::string, Takes> effectFiles_;
  std::unique_ptr<Workers> readers_;  // preload effects beside the main thread
  Playing music_{};                   // its name is empty while there is no music
  bool waits_ = false;                // `music_` hasn't begun, as the former music still fades
  std::map<int, Playing> effects_;
  int lastHandle_ = 0;
  float musicVolume_ = 1, effectsVolume_ = 1;
  Life life_;
};
