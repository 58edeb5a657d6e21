/*
 * Connects gear, fragments and alloys with the rest of the game. `install` registers, for each
 * kind of award, how it is described to the player and how it is credited to the models; it also
 * fills the models at login and lists what they hold. The describing functions write into an
 * ItemData that the caller supplies, and the crediting ones change EquipModel or AlloyModel.
 */
#include "equip/install.h"

#include "award/AwardKind.h"
#include "core/Config.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/TextUtil.h"
#include "equip/AlloyModel.h"
#include "equip/EquipModel.h"

namespace equip {
using namespace award;

namespace {
constexpr TextId kFragment = 8023_text, kInGear = 8025_text, kAlloyLevel = 41004_text, kAlloy = 41005_text;

std::string equipIdOf(const Value& award) {
  // The id may stand in three places. The nested record comes first, then `equip_id`, and `id`
  // only if both are missing.
  return award["equip"]["equip_id"].text(award["equip_id"].text(award["id"].text()));
}

void describeGear(const Value& award, ItemData& item) {
  const std::string id = equipIdOf(award);
  const Value& row = config("equip")[id];
  describeByRow(row, item);
  item.icon = "equip/icon/" + id + ".png";
  item.hasFlame = row["suit_id"].whole() > 0;
  item.num = 1;
}

void describeFragment(const Value& award, ItemData& item) {
  // This has to come first: it sets the number to 1 and the plain name, which the lines below
  // replace and extend.
  describeGear(award, item);
  item.name += text(kFragment);
  item.num = award["num"].whole();
  item.corner = {"Resources/equip/suipian.png", {-8, 8}};
}

void creditFragment(const Value& award) {
  model<EquipModel>().addFragments(Value(equipIdOf(award)).whole(), award["num"].whole());
}

struct AlloyKind {
  const char* picture;
  TextId attribute;  // its name
};
// Indexed by `kind`, so the order must be that of ALLOY_1 to ALLOY_3.
const AlloyKind kAlloys[] = {{"attack", 41001_text}, {"defense", 41002_text}, {"blood", 41003_text}};

void describeAlloy(const Value& award, ItemData& item) {
  // An award without the alloy's own record carries the level in `id`.
  const int64_t level = award["alloy"]["level"].whole(award["id"].whole());
  // Relies on the three alloy types having consecutive numbers.
  const int kind = item.type - AwardType::ALLOY_1;
  // For ALLOY_2 at level 5, `kind` is 1 and the key "2_5". The level falls into band 1, so the
  // picture is alloy_defense_2.png and the name is green.
  const Value& row = config("alloy")[std::to_string(kind + 1) + "_" + std::to_string(level)];
  // Without a row the item stays as the caller passed it.
  if (!row.exists()) return;
  // Levels up to 3 are band 0, 4 to 6 band 1, and from 7 on band 2.
  const int band = level < 4 ? 0 : level < 7 ? 1 : 2;
  constexpr Color colors[] = {{255, 255, 255}, {0, 244, 2}, {251, 136, 0}};
  const std::string attribute = text(kAlloys[kind].attribute);
  item.bg = itemFrame(1);
  item.icon = fillIn("equip/alloy/alloy_%s_%d.png", kAlloys[kind].picture, band + 1);
  item.name = text(kAlloyLevel, level) + attribute + text(kAlloy);
  item.intro = attribute + "+" + row["plus"].text() + text(kInGear);
  item.nameTextColor = colors[band];
}
}  // namespace

// A piece of gear or an alloy is credited from the record nested in the award, under the name that
// `record` gives. Fragments have no such record, just an id and a count.
void install() {
  onAward({AwardType::EQUIP}, {.describe = describeGear,
                               .credit = [](const Value& award) { model<EquipModel>().add(award["equip"]); },
                               .record = "equip"});
  onAward({AwardType::EQUIP_FRAGMENT}, {.describe = describeFragment, .credit = creditFragment});
  onAward({AwardType::ALLOY_1, AwardType::ALLOY_2, AwardType::ALLOY_3},
          {.describe = describeAlloy,
           .credit = [](const Value& award) { model<AlloyModel>().totalAlloyList.update(award["alloy"]); },
           .record = "alloy"});
  onLogin(LoginStep::Equip, [](const Value& reply) { model<EquipModel>().init(reply["main"]); });
  onLogin(LoginStep::Alloys,
          [](const Value& reply) { model<AlloyModel>().totalAlloyList.updateAll(reply["main"]["alloy"]); });
  onHoldings("gear", [] {
    return holdingsOf(model<EquipModel>().totalEquipList,
                      [](const EquipEntity& gear) { return recordOf(gear.equip_id, gear.level, gear.tank_unique_id); });
  });
  onHoldings("alloys", [] {
    return holdingsOf(model<AlloyModel>().totalAlloyList, [](const AlloyEntity& alloy) {
      return recordOf(alloy.alloy_id, alloy.level, alloy.exp, alloy.equip_unique_id, alloy.pos);
    });
  });
  onHoldings("fragments", [] {
    Value held = Value::record();
    for (const auto& [id, count] : model<EquipModel>().fragments) held[std::to_string(id)] = count;
    return held;
  });
}

}  // namespace equip
