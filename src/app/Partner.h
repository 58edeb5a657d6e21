// The second client of a drive, which is a file by which the game plays itself. This client is another player on
// another device, in the same world. The two clients take turns, and the time that one has played passes for the other,
// too.
#pragma once
#include <sys/types.h>

#include <optional>
#include <string>
#include <vector>

class Partner {
 public:
  explicit Partner(const std::vector<std::string>& command);  // starts the second client, which has the first turn
  // For the second client itself; `ends` is the value of its switch --partner.
  explicit Partner(const std::string& ends);
  ~Partner();
  Partner(const Partner&) = delete;

  void giveTurn(double time) const;
  // Waits for the other client, and returns the time at which this one goes on; nothing if the other has ended.
  std::optional<double> awaitTurn() const;
  bool hasEndedWell() const;  // waits until the second client has ended; true if its drive has succeeded

 private:
  int in_ = -1, out_ = -1;
  pid_t process_ = 0;
};
