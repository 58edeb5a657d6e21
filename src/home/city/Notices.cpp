#include "city/Notices.h"

#include <string>

#include "city/BossNoticeDialog.h"
#include "core/ActivitiesCommand.h"
#include "core/Dru.h"
#include "core/NumberUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/net/Storage.h"
#include "events/ActivityLists.h"
#include "legionwar/LegionWarModel.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Clan.h"
#include "rules/modules/Front.h"
#include "rules/modules/Occasions.h"
#include "ui/MainScene.h"

namespace city {
using namespace player;

namespace {
struct Boss {
  const char* name;      // the boss's activity, and the key of its times in the login reply's `constant`
  const char* isWanted;  // the field of the login reply that tells whether the server wants the notice
  // Keys in the device's storage: the start of the last boss time seen, and whether its notice is still to be shown.
  const char *lastTime, *isPending;
  const char* title;
  TextId description, award;
};
constexpr Boss kBosses[] = {
    {ModuleType::BOSS, "boss_is_guide", "tank_boss_time", "tank_boss_guide", "Resources/common/title/sjboss0001.png",
     20002_text, 20003_text},
    {ModuleType::LEGION_BOSS, "legion_boss_is_guide", "legion_boss_time", "legion_boss_guide",
     "Resources/common/title/jtboss_01.png", 20004_text, 20005_text},
};
constexpr char kRebateTime[] = "pay_rebate_time", kRebateStatus[] = "pay_rebate_status";

bool isWanted(const char* notice) { return model<NoticeModel>().main[notice].whole() == 1; }

Value openTime(const Boss& boss) {
  for (const Value& time : model<NoticeModel>().main["constant"][boss.name].items())
    if (time["start"].whole() <= serverTime() && serverTime() <= time["end"].whole()) return time;
  return {};
}

void check(const Boss& boss) {
  const Value time = openTime(boss);
  if (!time.exists()) return;
  if (dru.storage->read(boss.lastTime).whole() != time["start"].whole()) {
    dru.storage->write(boss.lastTime, time["start"].whole());
    dru.storage->write(boss.isPending, true);
  }
  if (!isWanted(boss.isWanted) || !dru.storage->read(boss.isPending).flag()) return;
  dru.storage->write(boss.isPending, false);
  showDialog<BossNoticeDialog>(boss.title, text(boss.description), text(boss.award),
                               [&boss] { ActivitiesCommand::showActivity(boss.name); });
}
}  // namespace

void checkBossNotices() {
  if (dru.isNoviceGuide || dru.isTriggerGuide) return;  // a notice would cover the button that the guide points at
  for (const Boss& boss : kBosses)
    if (ActivitiesCommand::canShow(boss.name)) check(boss);
}

bool callsToLegionWar() {
  if (legionwar::isClosedWar()) return false;
  const std::string lastTime = std::to_string(commander().kid) + "_legion_war_time";
  if (!commander().legionId || !isWanted("legion_fight_is_guide") ||
      !NumberUtil::isOtherDay(dru.storage->read(lastTime)))
    return false;
  dru.storage->write(lastTime, serverTime());
  return true;
}

void offerRebate(const Life& visit) {
  const bool wasToday =
      dru.storage->read(kRebateStatus).whole() == 1 && !NumberUtil::isOtherDay(dru.storage->read(kRebateTime));
  const auto isOn = [] { return model<events::ActivityLists>().offers(ModuleType::PAY_REBATE); };
  if (wasToday || dru.isNoviceGuide || dru.isTriggerGuide || !isOn()) return;
  whenPlayerIsFree(visit, [isOn] {
    if (!isOn()) return;
    ActivitiesCommand::showActivity(ModuleType::PAY_REBATE, [] {
      dru.storage->write(kRebateTime, serverTime());
      dru.storage->write(kRebateStatus, 1);
    });
  });
}

}  // namespace city
