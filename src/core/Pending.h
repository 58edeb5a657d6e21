// Tells whether a request is still under way. It is for requests that must not be sent twice, such as a claim, but
// don't show the spinner, which would hold off further taps:
//
//   if (!claiming) FundService::claim(level, claiming.until({life(), [this](const Value&) { refresh(); }}));
#pragma once
#include <memory>

#include "core/Http.h"

class Pending {
 public:
  explicit operator bool() const { return *isWaiting_; }

  // The answer to send the request with. However the request ends, the waiting is over before the caller hears of it.
  Answer until(Answer answer) {
    *isWaiting_ = true;
    const auto ending = [isWaiting = isWaiting_](auto callback) {
      return [=](const auto&... reply) {
        *isWaiting = false;
        if (callback) callback(reply...);
      };
    };
    answer.onSuccess = ending(answer.onSuccess);
    answer.onError = ending(answer.onError);
    answer.ioError = ending(answer.ioError);
    return answer;
  }

 private:
  std::shared_ptr<bool> isWaiting_ = std::make_shared<bool>();
};
