/*
 * Checks for both bosses whether a time to fight them is running, and announces it once in a
 * dialog. The times and the server's permission come from BossTimes, which has to be filled before
 * checkBossNotices() is called. Device storage remembers which time was last seen and whether its
 * notice is still due, so the state outlasts a restart.
 */
#include "city/BossNotice.h"

#include "core/ActivitiesCommand.h"
#include "core/Dru.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/net/Storage.h"
#include "ui/DialogStyle.h"

namespace city {
namespace {
struct Boss {
  const char* name;     // of its activity, and of its times in `constant`
  const char* isGuide;  // does the server want it announced?
  // What the device remembers: the start of the last time seen, and whether its notice is still to come.
  const char *lastTime, *isPending;
  const char* title;
  int description, award;
};
constexpr Boss kBosses[] = {
    {ModuleType::BOSS, "boss_is_guide", "tank_boss_time", "tank_boss_guide", "Resources/common/title/sjboss0001.png",
     20002, 20003},
    {ModuleType::LEGION_BOSS, "legion_boss_is_guide", "legion_boss_time", "legion_boss_guide",
     "Resources/common/title/jtboss_01.png", 20004, 20005},
};

// Gives the first time that contains the present moment, or an empty value if there is none. Both
// ends count: a time from 100 to 200 is still open at 200.
Value openTime(const Boss& boss) {
  for (const Value& time : model<BossTimes>().main["constant"][boss.name].items())
    if (time["start"].whole() <= serverTime() && serverTime() <= time["end"].whole()) return time;
  return {};
}

void check(const Boss& boss) {
  const Value time = openTime(boss);
  if (!time.exists()) return;
  // A time is recognised by its start. A new start makes the notice due again; the same start
  // leaves the stored state alone.
  if (dru.storage->read(boss.lastTime).whole() != time["start"].whole()) {
    dru.storage->write(boss.lastTime, time["start"].whole());
    dru.storage->write(boss.isPending, true);
  }
  // If the server doesn't want the notice now, it stays pending, and a later check during the same
  // time can still show it.
  if (model<BossTimes>().main[boss.isGuide].whole() != 1 || !dru.storage->read(boss.isPending).flag()) return;
  // Cleared before the dialog opens, so the next check doesn't show it a second time.
  dru.storage->write(boss.isPending, false);
  showDialog<BossNoticeDialog>(boss.title, text(boss.description), text(boss.award),
                               [&boss] { ActivitiesCommand::showActivity(boss.name); });
}
}  // namespace

BossNoticeDialog::BossNoticeDialog(const std::string& title, const std::string& description, const std::string& award,
                                   std::function<void()> go)
    : BaseDialog("view/main/WorldBossNoticeDialog") {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {460, 360}});
  InjectView<Sprite>("title").setPicture(title);
  InjectView<Label>("description").setText(description);
  InjectView<Label>("award").setText(award);
  OnClick("cancelBtn", [this] { dismiss(); });
  OnClick("gotoBtn", [this, go] {
    dismiss();
    go();
  });
}

void checkBossNotices() {
  for (const Boss& boss : kBosses) check(boss);
}

}  // namespace city
