#pragma once

#include <memory>
#include <utility>

// How long the callbacks of an owner may run: a view, a scene, a login has a Life, and what was registered for it does
// nothing any more once that is over.
//
//   timer.after(3, guarded(life_, [this] { close(); }));
class Life {
 public:
  // A token that outlives its life and tells when that has ended.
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

  // Ends it before its owner is destroyed: no callback shall meet an owner that is half taken down.
  void end() { life_.reset(); }

 private:
  std::shared_ptr<const bool> life_ = std::make_shared<bool>();
};

// The function for as long as the life lasts; from then on a call does nothing and gives an empty result.
template <class Function>
auto guarded(const Life& life, Function function) {
  return [watch = life.watch(), function = std::move(function)](auto&&... arguments) mutable {
    using Result = decltype(function(std::forward<decltype(arguments)>(arguments)...));
    if (watch.ended()) return Result();
    return function(std::forward<decltype(arguments)>(arguments)...);
  };
}
