#include "engine/net/Mailroom.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"

struct Mailroom::Errand::Ticket {
  Mailroom& room;
  const int64_t number;

  ~Ticket() {
    std::lock_guard lock(room.mutex_);
    if (--room.underWay_ == 0) room.errandEnded_.notify_all();
  }
};

void Mailroom::Errand::post(Letter letter) const { ticket_->room.arrive(ticket_->number, std::move(letter)); }

Mailroom::Errand Mailroom::begin() {
  std::lock_guard lock(mutex_);
  ++underWay_;
  Errand errand;
  errand.ticket_.reset(new Errand::Ticket{*this, ++lastErrand_});
  return errand;
}

void Mailroom::post(Letter letter) { arrive(0, std::move(letter)); }

void Mailroom::arrive(int64_t errand, Letter letter) {
  std::lock_guard lock(mutex_);
  arrived_.push_back({errand, std::move(letter)});
}

void Mailroom::deliver() {
  if (keepsStep_) {
    awaitErrands();
    for (const auto& ask : askedBeforeSteps_) ask();
    awaitErrands();
  }
  std::vector<Arrival> arrived;
  {
    std::lock_guard lock(mutex_);
    arrived.swap(arrived_);
  }
  std::ranges::stable_sort(arrived, {}, &Arrival::errand);
  const double now = steadyTime();
  for (Arrival& arrival : arrived) waiting_.push_back({now + delay_, std::move(arrival.letter)});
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

void Mailroom::keepStep(double delay) {
  keepsStep_ = true;
  delay_ = delay;
}

void Mailroom::beforeEachStep(const Life& owner, std::function<void()> ask) {
  askedBeforeSteps_.push_back(guarded(owner, std::move(ask)));
}
