// Calls functions when their time has come. The stage has two of them: one follows the stage clock, which can run
// faster in a battle, the other the real clock, which nothing hurries.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "base/Life.h"

class Timetable {
 public:
  struct Entry;
  class Handle {
   public:
    Handle() = default;
    explicit Handle(const std::shared_ptr<Entry>& entry) : entry_(entry) {}
    void stop();
    bool isRunning() const;

   private:
    std::weak_ptr<Entry> entry_;
  };

  // Calls the function whenever at least that many seconds have passed since the last call, with the seconds that
  // really passed; 0 means every frame. Missed calls are not made up. The calls end with the owner.
  Handle every(const Life& owner, float seconds, std::function<void(float passed)> function);
  Handle after(const Life& owner, float seconds, std::function<void()> function);

  void advance(double seconds);  // passes the time, then calls what is due
  void pass(double seconds) { now_ += seconds; }
  void callDue();
  double now() const { return now_; }

 private:
  std::vector<std::shared_ptr<Entry>> entries_;
  double now_ = 0;
};
