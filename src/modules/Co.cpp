#include "modules/Co.h"

#include "engine/Attempt.h"

struct Next::Course : std::enable_shared_from_this<Course> {
  Life::Watch owner;
  std::function<Steps()> function;  // must outlive the steps, which use what it has captured
  std::coroutine_handle<Steps::promise_type> place;
  int step = 0;  // the number of the step that is waited for
  bool isAsking = false;

  ~Course() {
    if (place) place.destroy();
  }
};

void co(const Life& owner, std::function<Steps()> function) {
  const auto course = std::make_shared<Next::Course>();
  course->owner = owner.watch();
  course->function = std::move(function);
  course->place = course->function().place;
  course->place.promise().course = course.get();
  course->place.resume();
}

void Next::operator()(const Value& answer) const {
  const auto course = course_;  // a copy, as the next steps may destroy this object
  if (course->step != step_ || course->owner.ended()) return;
  ++course->step;
  course->place.promise().answer = answer;
  if (!course->isAsking) course->place.resume();
}

bool Steps::promise_type::waitFor(const std::function<void(Next)>& step) {
  if (course->owner.ended()) return true;
  const int asked = ++course->step;
  course->isAsking = true;
  step(Next(course->shared_from_this(), asked));
  course->isAsking = false;
  return course->step == asked;
}

void Steps::promise_type::unhandled_exception() {
  attempt([] { throw; });
}
