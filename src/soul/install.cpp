/*
 * Teaches the award system about souls and keeps SoulModel up to date. Souls arrive by award, at
 * login under "main", and at the top level of other replies; all end in the same list. The tip
 * combines the soul's own row with that of its level.
 */
#include "soul/install.h"

#include <algorithm>

#include "award/AwardKind.h"
#include "award/GeneralTip.h"
#include "core/Config.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/ReplySteps.h"
#include "core/TextUtil.h"
#include "soul/SoulModel.h"

namespace soul {
using namespace award;

namespace {
// What a soul raises, by its type: the column of soul_level, and the attribute's name.
struct Attribute {
  const char* column;
  TextId name;
  // The table then holds tenths of a percent.
  bool isPerMille;
};
// In the order of the soul types, which count from 1.
const Attribute kAttributes[] = {{"morale", 66001_text, false},    {"wear", 66002_text, false},
                                 {"anti_wear", 66003_text, false}, {"blood_rate", 66004_text, true},
                                 {"dodge_rate", 66005_text, true}, {"crit_rate", 66006_text, true},
                                 {"crit_hurt", 66007_text, true},  {"disarm_anti_rate", 66008_text, true}};

// The kind is under "id" or, failing that, under "soul_id".
Value rowOf(const Value& award) { return config("soul")[award["id"].text(award["soul_id"].text())]; }

void describe(const Value& award, ItemData& item) {
  Value row = rowOf(award);
  if (!row.exists()) return;
  // Filled in before the award's own quality is laid over the row: type 3 of table quality 4 gives
  // res/soul/3_4.png.
  item.icon = fillIn("res/soul/%d_%d.png", row["type"], row["quality"]);
  // What the award itself says goes before the table.
  for (const char* own : {"quality", "name"})
    if (award[own].exists()) row[own] = award[own];
  describeByRow(row, item);
}

Own<Node> createTip(const ItemData& item) {
  const std::string level = item.award["level"].text("1");
  // Keeps the index within the eight entries: a type of 0 is treated as 1, and 9 as 8.
  const Attribute& attribute = kAttributes[std::clamp<int64_t>(rowOf(item.award)["type"].whole(), 1, 8) - 1];
  const double value = config("soul_level")[level][attribute.column].number();
  ItemData shown = item;
  shown.name += " Lv." + level;
  // A value of 50 reads +5% for a per mille attribute and +50 for a plain one.
  shown.intro = text(attribute.name) + "+" + (attribute.isPerMille ? numberText(value / 10) + "%" : numberText(value));
  return create<GeneralTip>(shown);
}
}  // namespace

void install() {
  onAward({AwardType::TYPE_SOUL}, {.describe = describe,
                                   .credit = [](const Value& award) { model<SoulModel>().list.update(award["soul"]); },
                                   .record = "soul",
                                   .createTip = createTip});
  onLogin(LoginStep::Souls, [](const Value& reply) { model<SoulModel>().list.updateAll(reply["main"]["soul"]); });
  onReply(ReplyStep::Soul,
          [](const Value& reply, const std::string&) { model<SoulModel>().list.updateAll(reply["soul"]); });
  // Lists for each soul its kind, its level and where it is fitted.
  onHoldings("souls", [] {
    return holdingsOf(model<SoulModel>().list, [](const SoulEntity& soul) {
      return recordOf(soul.soul_id, soul.level, soul.tank_unique_id, soul.pos);
    });
  });
}

}  // namespace soul
