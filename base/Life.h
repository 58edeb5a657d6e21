#pragma once

#include <memory>
#include <utility>

// A Life tells how long callbacks may run. A view, a scene or a login has one; when it ends, callbacks registered for
// it do nothing any more.
//
//   timer.after(3, guarded(life_, [this] { close(); }));
class Life {
 public:
  // A token that outlives its Life and tells whether that has ended.
  class Watch {
   public:
    bool ended() const { return life_.expired(); }

   private:
    friend Life;
    std::weak_ptr<const bool> life_;
  };

  Life() = default;
  Life(const Life&) : Life() {}  // callbacks know the original, not its copy
  Life& operator=(const Life&) { return *this; }

  Watch watch() const {
    Watch watch;
    watch.life_ = life_;
    return watch;
  }

  // Ends the life before its owner is destroyed, so that no callback meets an owner that is half taken down.
  void end() { life_.reset(); }

 private:
  std::shared_ptr<const bool> life_ = std::make_shared<bool>();
};

// Wraps a function so that it only works while the life lasts. After that, a call does nothing and gives an empty
// result.
template <class Function>
auto guarded(const Life& life, Function function) {
  return [watch = life.watch(), function = std::move(function)](auto&&... arguments) mutable {
    using Result = decltype(function(std::forward<decltype(arguments)>(arguments)...));
    if (watch.ended()) return Result();
    return function(std::forward<decltype(arguments)>(arguments)...);
  };
}
