// Headquarters sends the next parcel when the last one is taken.
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/gifts/Gifts.h"

namespace gifts {
using namespace events;
using namespace ModuleType;

namespace {
// The wait runs from the moment the last parcel was taken, or from the start of the run if none
// was.
constexpr int64_t kParcelWay = 120;  // seconds: short enough to be waited for

// Both ends of a band count. A level outside all bands gets the row whose id equals the number of
// rows, so with ids 1 to 5 it is row 5.
Value parcelFor(const Commander& commander) {
  const Value& bands = table(HEADQUATER_SUPPORT);
  for (const auto& [id, row] : bands.fields())
    if (row["level_min"].whole() <= commander.level() && commander.level() <= row["level_max"].whole()) return row;
  return bands[std::to_string(bands.size())];
}

int64_t arrivalOf(const Commander& commander, const Run& run) {
  return commander["events"][HEADQUATER_SUPPORT]["sent"].whole(run.start) + kParcelWay;
}

Value supportOf(Commander& commander, const Run& run) {
  return Value::record(
      {{"extends_data", Value::record()}, {"showlist", parcelFor(commander)}, {"uptime", arrivalOf(commander, run)}});
}
}  // namespace

void addParcels(Game& game) {
  const auto mark = [](Commander& commander, const Run& run) {
    return redIf(worldTime() >= arrivalOf(commander, run));
  };
  const auto claim = [&game](Commander& commander, const Run& run, const Value&) {
    // The claim checks the time itself and doesn't rely on the red mark that the client was shown.
    if (worldTime() < arrivalOf(commander, run))
      return game.refuse("The parcel is still on its way.", "物资仍在途中。");
    // This must come before supportOf, which reckons the next arrival from it: a parcel taken at
    // 1000 gives an uptime of 1120.
    commander["events"][HEADQUATER_SUPPORT]["sent"] = worldTime();
    const Value award = commander.receive(parcelFor(commander)["award"]);
    return Value::record({{"award", award}, {"activity_info", supportOf(commander, run)}});
  };
  onEvent(game, HEADQUATER_SUPPORT, {.season = {.days = 7}, .mark = mark, .info = supportOf, .claim = claim});
}

}  // namespace gifts
