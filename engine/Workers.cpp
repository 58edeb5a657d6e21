#include "engine/Workers.h"

#include <SDL.h>

#include <algorithm>
#include <exception>

#include "base/Log.h"

Workers::Workers(Mailroom& mailroom) : mailroom_(mailroom) {
  unsigned count = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);
  for (unsigned i = 0; i < count; ++i)
    threads_.emplace_back([this] {
      serve();
      SDL_TLSCleanup();  // SDL remembers each thread's last error, and tidies up only after threads of its own
    });
}

Workers::~Workers() {
  {
    std::lock_guard guard(lock_);
    closing_ = true;
    waiting_.clear();
  }
  wake_.notify_all();
  for (std::thread& thread : threads_) thread.join();
}

void Workers::run(std::function<void()> work, std::function<void()> done) {
  {
    std::lock_guard guard(lock_);
    waiting_.push_back({std::move(work), std::move(done), mailroom_.begin(Mailroom::InTheHouse)});
  }
  wake_.notify_one();
}

void Workers::serve() {
  for (;;) {
    std::unique_lock guard(lock_);
    wake_.wait(guard, [this] { return closing_ || !waiting_.empty(); });
    if (closing_) return;
    Job job = std::move(waiting_.front());
    waiting_.pop_front();
    guard.unlock();
    try {
      job.work();
    } catch (const std::exception& error) {
      // For instance, there was too little memory for a picture. It is read once more when it is shown.
      logError("work beside the main thread failed: {}", error.what());
    }
    job.work = nullptr;  // before `done` can run: what both hold must end on the main thread
    job.errand.post(std::move(job.done));
  }
}
