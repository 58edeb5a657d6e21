#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/net/Mailroom.h"
#include "engine/net/NativeSide.h"

class Storage;

// Plays the phone platform where there is none: for tests, for drives (docs/playing.md) and for the desktop. Logins,
// purchases and sharing succeed at once unless told otherwise, and nothing leaves the machine. A method or a signature
// that the real platform lacks fails here, too.
class StandInNativeSide : public NativeSide {
 public:
  StandInNativeSide(Platform platform, Mailroom& mailroom);

  // Stores what a phone tells of itself and of the installed client before the game starts. This waits for the disk, as
  // a player without a password is known by the device's id alone.
  void describeDevice(Storage& storage) const;

  enum class Outcome {
    Succeeds,
    IsCancelled,  // answers with a false `status`, as if the player had given up
    Fails,        // the call itself fails
    StaysSilent,  // never calls back
  };
  void let(const std::string& method, Outcome outcome);
  void setAnswer(const std::string& method, Value answer);  // instead of the usual one: setAnswer("Channel", "google")

  struct Call {
    std::string className, method, signature;  // no signature on iOS and the desktop
    Value arguments;                           // a list on Android, else a record
  };
  // From now on `player` answers that method instead of this class, whenever it likes. So a window can play the store.
  using Player = std::function<void(const Call& call, std::function<void(const Value& answer)> answer)>;
  void leaveTo(const std::string& method, Player player) { players_[method] = std::move(player); }

  const std::vector<Call>& calls() const { return calls_; }

  Platform platform() const override { return platform_; }
  std::optional<Value> callBySignature(const std::string& className, const std::string& method,
                                       const std::string& signature, const std::vector<Value>& arguments,
                                       TextCallback callback) override;
  std::optional<Value> callWithRecord(const std::string& className, const std::string& method, const Value& record,
                                      ValuesCallback callback) override;

 private:
  std::optional<Value> act(const Call& call, std::function<void(const Value&)> callback);

  const Platform platform_;
  Mailroom& mailroom_;
  std::map<std::string, Outcome> outcomes_;
  std::map<std::string, Value> answers_;
  std::map<std::string, Player> players_;
  std::vector<Call> calls_;
};
