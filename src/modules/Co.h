// Steps that wait for something, written one after the other. A step gets `next` and has it called when what it waits
// for has come, at once or much later, with a value or without:
//
//   co(life(), [this]() -> Steps {
//     co_yield [this](Next next) { Stage::current().realClock.after(life(), 2, next); };
//     const Value reply = co_yield [this](Next next) { checkPayment(token, {life(), next}); };
//     showThanks(reply["award"]);
//   });
//
// The steps end with their owner, and when nobody is left who could call `next`.
#pragma once
#include <coroutine>
#include <functional>
#include <memory>

#include "base/Life.h"
#include "base/Value.h"

struct Steps;
void co(const Life& owner, std::function<Steps()> steps);

class Next {
 public:
  struct Course;  // the running function and the step that it has reached; every `next` holds it
  Next(std::shared_ptr<Course> course, int step) : course_(std::move(course)), step_(step) {}

  void operator()(const Value& answer = {}) const;  // only the first call in a step counts

 private:
  std::shared_ptr<Course> course_;
  int step_;
};

// What a function of steps returns.
struct Steps {
  struct promise_type;
  std::coroutine_handle<promise_type> place;
};

struct Steps::promise_type {
  struct Answer {
    promise_type& promise;
    std::function<void(Next)> step;
    bool await_ready() const { return false; }
    bool await_suspend(std::coroutine_handle<>) { return promise.waitFor(step); }
    Value await_resume() { return std::move(promise.answer); }
  };
  Steps get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  Answer yield_value(std::function<void(Next)> step) { return {*this, std::move(step)}; }
  void return_void() {}
  void unhandled_exception();

  bool waitFor(const std::function<void(Next)>& step);  // false when the step has called `next` already

  Next::Course* course = nullptr;
  Value answer;
};
