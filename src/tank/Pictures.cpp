/*
 * Finds a tank's row in the table and builds the paths of its pictures.
 */
#include "tank/Pictures.h"

#include "base/Text.h"
#include "core/Config.h"

namespace tank {

const Value& tankRowOf(const Value& award) {
  const Value& id = award["tank_id"].exists() ? award["tank_id"] : award["id"];
  // The record under "tank" goes first, then the award's own "tank_id", then its "id".
  return config("tank")[award["tank"]["tank_id"].text(id.text())];
}

std::string tankCard(const Value& row) {
  // The cards of these two are exchanged.
  const int64_t id = row["tank_id"].whole();
  return fillIn("tank/card/card_t%d.jpg", id == 1 ? 19 : id == 19 ? 1 : id);
}

std::string tankSeal(const Value& row) {
  // Attack, burst, defence, support, control
  constexpr const char* seals[] = {"b4", "b5", "b1", "b3", "b2"};
  const int64_t role = row["location"].whole();
  // Role 3 gives b1.png; a role outside 1 to 5 has no seal.
  return role >= 1 && role <= 5 ? fillIn("Resources/common/icon/%s.png", seals[role - 1]) : "";
}

}  // namespace tank
