// A game server, as an entry of the server list.
#pragma once
#include <string>

#include "base/Value.h"
#include "engine/Geometry.h"

namespace account {

struct DistrictEntity {
  explicit DistrictEntity(const Value& record);

  Value index;                           // the server's id, a number or a text: it goes back as it came
  std::string name, s_name;              // "26th Army" and "S1"
  Value start_t;                         // when the server opened
  int full;                              // the server's state: 1 coming soon, 2 new, 3 hot, 4 in maintenance
  bool hasAccount = false;               // the player has a commander there
  std::string socket_host, socket_port;  // the address of the server's chat

  bool isOpen() const { return full == 2 || full == 3; }
  // The words and the colour for the server's state. For an unknown state the words are empty.
  std::string getStatusTxt() const;
  Color getStatusColor() const;
};

}  // namespace account
