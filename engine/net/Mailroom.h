#pragma once

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "base/Life.h"

// Brings to the main thread what happens outside: answers, pushes, the progress of a download. Background threads post
// letters, and the main loop delivers them once a frame. News from outside reaches the game in no other way.
//
// A drive, which plays the game from a file (docs/playing.md), steps the clocks by hand, faster than any network. Then
// the mailroom keeps step: no frame begins before everything asked for in the last one has been answered, so a drive
// runs alike on a slow machine and a fast one.
class Mailroom {
 public:
  using Letter = std::function<void()>;

  // An errand is something that was asked for outside. As long as a copy of it exists, its answer is still to come.
  class Errand {
   public:
    void post(Letter letter) const;  // from any thread

   private:
    friend Mailroom;
    struct Ticket;
    std::shared_ptr<const Ticket> ticket_;
  };
  enum Where { Outside, InTheHouse };  // InTheHouse: work of the game's own threads, which `setLag` doesn't delay
  Errand begin(Where where = Outside);
  void post(Letter letter);  // from any thread: news that nobody asked for

  // Runs the letters that have arrived: first the news, then the answers in the order in which they were asked for.
  // Letters that are posted meanwhile wait for the next delivery.
  void deliver();

  void keepStep(bool keepsStep = true);        // from now on deliver() waits for all errands
  std::function<void(bool isWaiting)> onWait;  // called when deliver() begins to wait, and when it has waited
  // Imitates a slow network: letters from outside wait for so many seconds of game time, and keep their order.
  void setLag(double seconds) { lag_ = seconds; }
  double lag() const { return lag_; }
  bool holdsLetters() const { return !waiting_.empty(); }
  // Pushes come without having been asked for, so keeping step needs help: before each step `ask` is called, in which
  // the receiver of pushes begins an errand that ends when no more of them are on their way.
  void beforeEachStep(const Life& owner, std::function<void()> ask);

 private:
  struct Arrival {
    int64_t errand;
    Where where;
    Letter letter;
  };
  struct Waiting {
    double due;
    Letter letter;
  };
  void arrive(Arrival arrival);
  void awaitErrands();

  std::mutex mutex_;
  std::condition_variable errandEnded_;
  std::vector<Arrival> arrived_;
  int underWay_ = 0;
  int64_t lastErrand_ = 0;

  // Used by the main thread alone:
  std::deque<Waiting> waiting_;
  std::vector<std::function<void()>> askedBeforeSteps_;
  bool keepsStep_ = false;
  double lag_ = 0;
};
