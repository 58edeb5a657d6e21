/*
 * Turns the server's reply about another commander into lists that the tabs can show as they are.
 * ExamineService asks for him and hands the reply to init(), which replaces all that was held
 * about the last one. Names and amounts are looked up in the tables here, and entries without a
 * table row are dropped.
 */
#include "examine/ExamineModel.h"

#include <algorithm>

#include "core/Config.h"
#include "core/TextUtil.h"
#include "rules/Formation.h"
#include "rules/Technology.h"
#include "tank/ManualWords.h"

namespace examine {
namespace {
// Attributes count from 1 and index this table after 1 is taken off: attribute 4 gives 10007_text.
// The order must match the numbers used in the configuration.
constexpr TextId kTechAttributes[] = {3008_text, 3009_text, 3010_text, 10007_text, 10008_text, 10009_text};
constexpr TextId kAchieveAttributes[] = {10004_text, 10005_text, 10006_text, 10010_text, 10011_text,
                                         10012_text, 10013_text, 10014_text, 10015_text, 10016_text};

// A factor is shown as its gain in percent: 1.025 leaves 0.025, which becomes 2500000 after
// scaling and rounding, and then "2.5%". Other values are shown as they are.
std::optional<ExamineTechItem> getTechItem(int64_t id, int64_t level) {
  const Value& row = config("technology_type")[id];
  const TechnologyLevel gain(config("technology_value"), id, level);
  if (!row.exists() || !gain.exists()) return {};
  // The percentage is rounded, because 1.002 - 1 is not exactly 0.002.
  const std::string value =
      gain.isFactor() ? numberText(std::round((gain.value - 1) * 1e8) / 1e6) + "%" : numberText(gain.value);
  return ExamineTechItem{id, tableText(row, "name"), text(kTechAttributes[gain.attribute - 1]), value};
}

// A bonus of type 0 gets an empty name, but still takes its place in the list, so that later
// bonuses keep their slots. The plus sign is stripped from the amounts.
std::optional<ExamineAchieveItem> getAchieveItem(int64_t id, int64_t level) {
  const Manual manual(config);
  const Value &row = manual.achievements[id], &star = manual.starOf(id, level);
  if (!row.exists() || !star.exists()) return {};
  ExamineAchieveItem item{id, level, tableText(row, "name"), {}};
  for (const ManualBonus& bonus : Manual::bonusesOfStar(star))
    item.attr.push_back(
        {bonus.type ? text(kAchieveAttributes[bonus.type - 1]) : "", replaceAll(tank::amountOf(bonus), "+", "")});
  return item;
}

// The ids become numbers before sorting, because as text "10" would come before "9".
std::map<int64_t, int64_t> levelsById(const Value& levels) {
  std::map<int64_t, int64_t> sorted;
  for (const auto& [id, level] : levels.fields()) sorted[Value(id).whole()] = level.whole();
  return sorted;
}
}  // namespace

void ExamineModel::init(const Value& reply) {
  const Value& info = reply["user_info"];
  headIcon = info["headicon"].text();
  nickname = info["nickname"].text();
  level = info["level"].whole();
  fight_power = info["fight_power"].whole();
  pvp_rank = info["pvp_rank"];

  tankList.clear();
  // Positions count from 1 and may be empty. Skipping those keeps the order of the formation, but
  // a tank's index in tankList no longer tells its position.
  for (int position = 1; position <= kPositions; ++position) {
    const Value& record = reply["tank_list"][std::to_string(position)];
    if (!record.isRecord()) continue;
    const bool isComputers = record["kid"].whole() <= kHighestMonsterOwner;
    const auto tank =
        std::make_shared<tank::OtherTankEntity>(record, isComputers ? MonsterType::ARENA : MonsterType::TANK);
    if (tank->tankConfig().exists()) tankList.push_back(tank);
  }

  tech.clear();
  for (const auto& [id, reached] : levelsById(reply["tech"]))
    if (const auto item = getTechItem(id, reached))
      tech[config("technology_type")[id]["template"].whole()].push_back(*item);

  achieve.clear();
  for (const auto& [id, star] : levelsById(reply["achieve"]))
    if (const auto item = getAchieveItem(id, star)) achieve.push_back(*item);
}

// Slots without a record, or whose gear has no table row, stay null, so callers must test each
// one.
Loadout getOtherEquipEntity(const tank::TankEntity& tank) {
  Loadout loadout;
  for (int slot = 0; slot < Gear::kSlots; ++slot) {
    const Value& record = tank.equip()[Gear::kComponents[slot]];
    if (!record.isRecord()) continue;
    if (const auto gear = std::make_shared<equip::EquipEntity>(record); gear->row().exists()) loadout[slot] = gear;
  }
  return loadout;
}

void ExamineService::show(int64_t kid, Answer answer) {
  const auto take = [](const Value& reply) { model<ExamineModel>().init(reply); };
  Http::ask("User.show", Value::record({{"uid", kid}}), take, std::move(answer),
            {.essentials = {"user_info", "tank_list"}});
}

}  // namespace examine
