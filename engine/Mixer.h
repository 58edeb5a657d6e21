// Mixes what the sound device plays: the music, and the effects over it. At the end a limiter keeps many loud effects
// at once from being distorted.
//
// No sound breaks off: a stopped effect fades away within 0.04 seconds, music within a third of a second. Music gets
// quieter under loud effects. The sound device's thread calls `mix`, the game's thread calls all the rest.
#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <mutex>
#include <span>

class Mixer {
 public:
  static constexpr int kRate = 44100;  // samples a second for each ear; those of the left and the right one alternate

  // `pan` goes from -1, left, to 1, right. A mirrored sound has its left and right swapped.
  void play(int handle, std::span<const int16_t> samples, bool loops, float pan, bool isMirrored = false);
  void setPaused(int handle, bool isPaused);
  void stop(int handle);
  void setEffectsVolume(float volume);

  void fadeMusic(float volume);
  bool isMusicSilent();
  void mute(bool isMuted);

  void mix(std::span<int16_t> samples);  // adds the effects to the music, which `samples` already hold

 private:
  struct Moment {
    float left = 0, right = 0;
  };
  struct Voice {
    std::span<const int16_t> samples;
    bool loops, isMirrored;
    Moment share;
    size_t at = 0;
    float volume;
    bool isPaused = false, isStopping = false;
  };
  // Keeps the sound below the limit: turns it down just before a loud peak, and slowly up again.
  class Limiter {
   public:
    Moment operator()(Moment in);

   private:
    std::array<Moment, 128> coming_{};  // the 3 ms of sound that are played next
    size_t next_ = 0, held_ = 0;
    float gain_ = 1, goal_ = 1, step_ = 0;
  };
  Moment effects();
  float musicShare(Moment effects);

  std::mutex mutex_;
  std::map<int, Voice> voices_;
  float effectsVolume_ = 1;
  float music_ = 0, musicGoal_ = 0;  // the music's volume now, and the one to which it fades
  float loudness_ = 0, room_ = 1;    // the effects' power, and the share of its volume that the music keeps
  Limiter limiter_;
  bool isMuted_ = false;
};
