/*
 * Registers how awards of passengers and of their fragments are described. Both go through
 * `describe`, and a fragment then adjusts the result.
 */
#include "passenger/install.h"

#include "award/AwardKind.h"
#include "core/Config.h"
#include "core/TextUtil.h"

namespace passenger {
using namespace award;

namespace {
constexpr TextId kFragment = 8023_text;

void describe(const Value& award, ItemData& item) {
  // An award may name its passenger in either field, and `id` takes precedence.
  const std::string id = award["id"].text(award["passenger_id"].text());
  Value row = config("passenger")[id];
  if (!row.exists()) return;
  // The award's own quality replaces the table's, and must do so before `describeByRow` reads the
  // row.
  if (award["quality"].exists()) row["quality"] = award["quality"];
  describeByRow(row, item);
  item.icon = "res/passenger/" + id + "_1.png";
  item.num = award["num"].whole(1);
}

void describeFragment(const Value& award, ItemData& item) {
  describe(award, item);
  item.name += text(kFragment);
  item.num = award["num"].whole();
  item.corner = {"Resources/equip/suipian2.png", {-10, 27}};
}
}  // namespace

void install() {
  onAward({AwardType::PASSENGER}, {.describe = describe});
  onAward({AwardType::PASSENGER_FRAGMENT}, {.describe = describeFragment});
}

}  // namespace passenger
