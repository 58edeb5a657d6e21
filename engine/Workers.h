// Work that would hold up a frame, such as decoding pictures, done beside the main thread.
#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/Mailroom.h"

class Workers {
 public:
  explicit Workers(Mailroom& mailroom);
  ~Workers();  // drops all work that hasn't begun

  // `work` runs on another thread, then `done` on the main one, when the mailroom delivers.
  void run(std::function<void()> work, std::function<void()> done);

 private:
  struct Job {
    std::function<void()> work, done;
    Mailroom::Errand errand;
  };
  void serve();

  Mailroom& mailroom_;
  std::mutex lock_;
  std::condition_variable wake_;
  std::deque<Job> waiting_;
  bool closing_ = false;
  std::vector<std::thread> threads_;
};
