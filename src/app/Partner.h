// A drive's second client: another player on another device, in the same world. The two take turns, and the time that
// the one has played passes for the other, too.
#pragma once
#include <sys/types.h>

#include <optional>
#include <string>
#include <vector>

class Partner {
 public:
  explicit Partner(const std::vector<std::string>& command);  // starts the second client, which has the first turn
  explicit Partner(const std::string& ends);                  // in the second client: `ends` is what --partner tells
  ~Partner();
  Partner(const Partner&) = delete;

  void giveTurn(double time) const;
  std::optional<double> awaitTurn() const;  // the time at which to go on; nothing when the other has ended
  bool hasEndedWell() const;                // waits until the second client has ended

 private:
  int in_ = -1, out_ = -1;
  pid_t process_ = 0;
};
