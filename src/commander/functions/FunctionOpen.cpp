/*
 * Links the ids of views to the screens they open, and reads from the table function_open at which
 * level a function opens. A view id goes through kViews to MainCommand or ActivitiesCommand, while
 * a module type goes through rowWhere to a row of the table. hasScreens joins both sides, and
 * findNextOpenData relies on it to skip functions that this client can't show.
 */
#include "functions/FunctionOpen.h"

#include <algorithm>

#include "core/ActivitiesCommand.h"
#include "core/Config.h"
#include "core/MainCommand.h"
#include "core/Spinner.h"
#include "engine/Stage.h"
#include "rules/modules/Army.h"
#include "rules/modules/Clan.h"
#include "rules/modules/Front.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"
#include "ui/BaseScene.h"
#include "ui/Modules.h"

namespace functions {

namespace {
void openDoor(const char* moduleType) { MainCommand::viewRedirectByModuleType(moduleType); }
void openActivity(const char* name) { ActivitiesCommand::showActivity(name); }

struct View {
  int64_t id;
  void (*open)(const char* moduleType);
  const char* moduleType;
};
// Each id stands here once, but some module types stand twice. getViewIdByType takes the first
// match, so the order counts: CHAPTER gives 36 and not 50, SOUL 56 and not 57, ALLOY 55 and not
// 58.
constexpr View kViews[] = {
    {2, openDoor, ModuleType::ADVANCE},
    {3, openActivity, ModuleType::MONTH_CARD},
    {10, openDoor, ModuleType::PROP_SHOP},
    {4, openDoor, ModuleType::EQUIP},
    {5, openDoor, ModuleType::EMBATTLE},
    {6, openDoor, ModuleType::TRAINING},
    {8, openDoor, ModuleType::EXTRACTION_CARD},
    {18, openDoor, ModuleType::TECHNOLOGY},
    {22, openDoor, ModuleType::CLASSIC_BATTLE},
    {25, openDoor, ModuleType::SUPPLY},
    {26, openActivity, ModuleType::FIGHT_JAPAN},
    {28, openActivity, ModuleType::INVADE},
    {31, openActivity, ModuleType::ARENA},
    {32, openDoor, ModuleType::MINE_MAIN_VIEW},
    {36, openDoor, ModuleType::CHAPTER},
    {38, openActivity, ModuleType::POT},
    {43, openDoor, ModuleType::ACHIEVEMENT},
    {44, openDoor, ModuleType::RESOLVE},
    {50, openDoor, ModuleType::CHAPTER},
    {52, openActivity, ModuleType::CARRAY},
    {54, openActivity, ModuleType::BOSS},
    {55, openDoor, ModuleType::ALLOY},
    {56, openDoor, ModuleType::SOUL},
    {57, openDoor, ModuleType::SOUL},
    {58, openDoor, ModuleType::ALLOY},
};

// The first row of the table function_open that has `content` in `column`.
const Value& rowWhere(std::string_view column, std::string_view content) {
  // Static, because the function returns a reference, which must stay valid when no row matches.
  static const Value none;
  for (const auto& [id, row] : config("function_open").fields())
    if (row[column].text() == content) return row;
  return none;
}

bool hasDoor(std::string_view name) {
  if (name == ModuleType::ADVANCE) return false;  // tank advancement has only a preview, no screen of its own
  // ALLOY and SOUL count only if their module is installed; any other name is taken to have a
  // screen.
  return (name != ModuleType::ALLOY && name != ModuleType::SOUL) || Modules::isInstalled(std::string(name));
}

// Counts both stacks, since a function may open as a full screen or as a dialog.
int countOpen() { return runningScene().controllerStack.size() + runningScene().dialogStack.size(); }
}  // namespace

// A row with words for a card of the battle room (`introduce2`) is a combat mode. Whether this client has screens for a
// combat mode is known by ActivitiesCommand.
bool hasScreens(const Value& row) {
  const std::string name = row["e_name"].text();
  if (!row["is_open"].flag() || !hasDoor(name)) return false;
  return row["introduce2"].text().empty() ? ModuleUtil::hasScreens(row["view_id"].whole())
                                          : ActivitiesCommand::canShow(name);
}

const Value& functionNamed(std::string_view moduleType) { return rowWhere("e_name", moduleType); }

// A module without a row or without a level counts as open from level 1.
int64_t getOpenLevelByModule(std::string_view moduleType) { return functionNamed(moduleType)["open_level"].whole(1); }

int64_t openLevelOfRow(int64_t row) { return config("function_open")[row]["open_level"].whole(); }

int64_t getLevelOfOpenArena() {
  return rowWhere("view_id", std::to_string(ModuleUtil::getViewIdByType(ModuleType::ARENA)))["open_level"].whole();
}

std::vector<Value> rowsByLevel() {
  std::vector<Value> rows;
  for (const auto& [id, row] : config("function_open").fields()) rows.push_back(row);
  // A stable sort keeps rows of the same level in the order of the table, so findNextOpenData
  // picks the same one each time.
  std::ranges::stable_sort(rows, {}, [](const Value& row) { return row["open_level"].whole(); });
  return rows;
}

// The given level itself is included: with rows at 5, 8 and 9, level 8 finds the row at 8 and
// level 6 finds it too. Rows without screens are passed over, and an empty Value means that
// nothing is left.
Value findNextOpenData(int64_t level) {
  for (const Value& row : rowsByLevel())
    if (row["open_level"].whole() >= level && hasScreens(row)) return row;
  return {};
}

std::string getFunctionIcon(const Value& row) {
  std::string name = row["e_name"].text();
  // The view id is used only if the row has no `e_name`. The first match fills `name`, which ends
  // the search for the remaining entries.
  for (const View& view : kViews)
    if (name.empty() && row["view_id"].whole() == view.id) name = view.moduleType;
  return "Resources/activity/" + name + ".png";
}

int64_t ModuleUtil::getViewIdByType(std::string_view moduleType) {
  for (const View& view : kViews)
    if (moduleType == view.moduleType) return view.id;
  return 0;
}

bool ModuleUtil::hasScreens(int64_t viewId) {
  const auto view = std::ranges::find(kViews, viewId, &View::id);
  // An id that kViews doesn't list counts as having screens, so it doesn't rule out a row in
  // findNextOpenData.
  if (view == std::end(kViews)) return true;
  // The stored function tells which side to ask: activities are known to ActivitiesCommand, all
  // others are checked by hasDoor.
  return view->open == openActivity ? ActivitiesCommand::canShow(view->moduleType) : hasDoor(view->moduleType);
}

void ModuleUtil::viewRedirectByViewId(int64_t viewId, const std::function<void()>& opened) {
  const auto view = std::ranges::find(kViews, viewId, &View::id);
  if (view == std::end(kViews)) return;
  // Must be counted before the call below, as a screen that opens at once would otherwise not show
  // up as new.
  const int before = countOpen();
  view->open(view->moduleType);
  if (!opened) return;
  // Waits for the screen to open. For most screens the client asks the server first, which may refuse, and shows the
  // spinner meanwhile.
  auto watch = std::make_shared<Timetable::Handle>();
  *watch = Stage::current().realClock.every(runningScene().life(), 0, [=](float) {
    // With 2 screens before, a count of 3 means success, so the watch ends and `opened` runs.
    // Still 2 with the spinner visible means waiting on. Still 2 without it means that nothing
    // will open, so the watch ends without the call. Stopping first makes sure that `opened` runs
    // once at most.
    const bool hasOpened = countOpen() > before;
    if (!hasOpened && Spinner::isSeen()) return;
    watch->stop();
    if (hasOpened) opened();
  });
}

}  // namespace functions
