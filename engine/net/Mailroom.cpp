/*
 * Collects letters from any thread and runs them on the thread that calls deliver(). Arrivals
 * gather under the mutex, then move to a queue that only deliver() touches, where they stay until
 * they are due. Tickets count the errands under way, which is how deliver() can wait for them.
 */
#include "engine/net/Mailroom.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"

struct Mailroom::Errand::Ticket {
  Mailroom& room;
  const int64_t number;
  const Where where;

  // Runs when the last copy of the errand goes. The room must still exist then.
  ~Ticket() {
    std::lock_guard lock(room.mutex_);
    if (--room.underWay_ == 0) room.errandEnded_.notify_all();
  }
};

void Mailroom::Errand::post(Letter letter) const {
  ticket_->room.arrive({ticket_->number, ticket_->where, std::move(letter)});
}

Mailroom::Errand Mailroom::begin(Where where) {
  std::lock_guard lock(mutex_);
  ++underWay_;
  Errand errand;
  // Numbers start at 1, which leaves 0 to news that nobody asked for.
  errand.ticket_.reset(new Errand::Ticket{*this, ++lastErrand_, where});
  return errand;
}

void Mailroom::post(Letter letter) { arrive({0, Outside, std::move(letter)}); }

void Mailroom::arrive(Arrival arrival) {
  std::lock_guard lock(mutex_);
  arrived_.push_back(std::move(arrival));
}

void Mailroom::deliver() {
  if (keepsStep_) {
    if (onWait) onWait(true);
    // First come the answers to the last frame, then those to the errands that the calls below
    // begin.
    awaitErrands();
    for (const auto& ask : askedBeforeSteps_) ask();
    awaitErrands();
    if (onWait) onWait(false);
  }
  std::vector<Arrival> arrived;
  {
    std::lock_guard lock(mutex_);
    arrived.swap(arrived_);
  }
  // Errands 7, 0, 5 become 0, 5, 7; letters of the same errand keep their order.
  std::ranges::stable_sort(arrived, {}, &Arrival::errand);
  const double now = wakingTime();
  for (Arrival& arrival : arrived) {
    // Goes behind what is already due but ahead of delayed letters: at time 10 with a lag of 2, it
    // passes a letter due at 12.
    if (arrival.where == InTheHouse)
      waiting_.insert(std::ranges::find_if(waiting_, [now](const Waiting& other) { return other.due > now; }),
                      {now, std::move(arrival.letter)});
    else
      waiting_.push_back({now + lag_, std::move(arrival.letter)});
  }
  while (!waiting_.empty() && waiting_.front().due <= now) {
    const Letter letter = std::move(waiting_.front().letter);
    waiting_.pop_front();  // first, so that a letter that throws is not delivered twice
    letter();
  }
}

void Mailroom::awaitErrands() {
  std::unique_lock lock(mutex_);
  errandEnded_.wait(lock, [this] { return underWay_ == 0; });
}

void Mailroom::keepStep(bool keepsStep) { keepsStep_ = keepsStep; }

void Mailroom::beforeEachStep(const Life& owner, std::function<void()> ask) {
  askedBeforeSteps_.push_back(guarded(owner, std::move(ask)));
}
