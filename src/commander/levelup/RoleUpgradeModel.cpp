/*
 * Turns a rise in level into two queues: steps, each shown as one dialog, and gained levels, for
 * which the player is still to be led on. A login and a later reply feed both through the same
 * method. Each dialog that closes asks for the next, and once the steps run out the gained levels
 * are worked through. The storage key comes from the login reply, so begin has to run before the
 * first gain.
 */
#include "levelup/RoleUpgradeModel.h"

#include <algorithm>
#include <utility>

#include "account/LoginModel.h"
#include "award/AwardCommand.h"
#include "award/Winnings.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/Records.h"
#include "core/TextUtil.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "functions/FunctionOpen.h"
#include "levelup/RoleUpgradeDialog.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Home.h"
#include "ui/BattleScene.h"

namespace levelup {
using namespace award;
using namespace player;

namespace {
// At this level visitors are asked to bind their account, and the guide shows nothing.
constexpr int64_t kBindingLevel = 14;
}  // namespace

void RoleUpgradeModel::begin(const Value& reply) {
  const Value &own = reply["main"]["baseinfo"], &energy = reply["main"]["resource"]["energy"];
  gainedKey_ = "gained_levels_" + own["kid"].text();
  for (const Value& level : Value::parse(dru.storage->read(gainedKey_).text()).value_or(Value()).items())
    gained_.push_back(level.whole());
  const int64_t level = own["level"].whole(), risen = reply["user_exp"]["upgrade_level"].whole();
  // A commander at level 10 who has risen by 3 gets the steps 7, 8 and 9, with his present energy
  // on both sides.
  if (risen > 0 && risen < level) gain(level - risen, risen, energy.whole(), energy.whole());
}

void RoleUpgradeModel::gain(int64_t from, int64_t count, int64_t energy, int64_t newEnergy) {
  const auto highest = int64_t(config("level").size());
  const int64_t first = std::clamp<int64_t>(from, 0, highest);
  const int64_t last = first + std::clamp<int64_t>(count, 0, highest - first);
  for (int64_t level = first; level < last; ++level) {
    // If energy rises from 20 to 50, the first step holds 20 and 50, the later ones 50 and 50.
    steps_.push_back({level, level == first ? energy : newEnergy, newEnergy});
    gained_.push_back(level + 1);
  }
  keepGained();
}

void RoleUpgradeModel::keepGained() const {
  Value levels = Value::list();
  for (const int64_t level : gained_) levels.add(level);
  dru.storage->write(gainedKey_, levels.json());
}

void RoleUpgradeModel::setRoleUpgradeData(const Value& reply) {
  const Value& rise = reply["user_exp"];
  const int64_t energy = commander().energy, newEnergy = reply["resource"]["energy"].whole(energy);
  gain(commander().level, rise["upgrade_level"].whole(), energy, newEnergy);
  if (rise["open_formation"].size()) EventUtil::dispatch(FORMATION_OPENED, rise["open_formation"]);
  awardData.clear();
  forEach(rise["upgrade_level_list"], [this](const Value& gain) {
    AwardCommand::add(gain["award"]);
    awardData.push_back(gain["award"]);
  });

  if (!reply["fight_result"].exists()) showWaiting();
}

// In a fight nothing is shown: the new level follows when the player is back in the city.
void RoleUpgradeModel::showWaiting() {
  model<Winnings>().after([this] {
    // Checked only now, as a dialog or a fight may have begun while the winnings were being shown.
    if (!dialog_ && !dynamic_cast<BattleScene*>(Stage::current().scene())) redirectRoleUpgrade();
  });
}

void RoleUpgradeModel::redirectRoleUpgrade() {
  if (steps_.empty()) {
    leadOn();
    // Written after leading on, so that levels already dealt with don't return at the next login.
    return keepGained();
  }
  const LevelStep step = steps_.front();
  steps_.pop_front();
  dialog_ = showDialog<RoleUpgradeDialog>(step).node();
}

std::string RoleUpgradeModel::getFunctionInfo() const {
  if (gained_.empty()) return "";
  const Value next = functions::findNextOpenData(gained_.front());
  return next["open_level"].whole() <= gained_.back() ? tableText(next, "introduce") : "";
}

void RoleUpgradeModel::leadOn() {
  // Level 14 is struck out in either case, but only a commander who stands exactly there stops
  // here; one who is past it is led on for his other levels.
  if (std::erase(gained_, kBindingLevel) && commander().level == kBindingLevel) {
    if (model<account::LoginModel>().getPlayerInfoEntity().isVisitor())
      MainCommand::viewRedirectByModuleType(ModuleType::BIND_ACCOUNT);
    return;
  }
  if (runningScene().controllerStack.size() > 1) return;  // the player is led on when he is back in the city
  while (!gained_.empty()) {
    const int64_t level = gained_.front();
    // Removed before the guide is asked, so a level for which it returns false is dropped as well.
    // Levels behind the first success wait for a later call.
    gained_.pop_front();
    if (guideGate().leadTo(level)) return;
  }
}

}  // namespace levelup
