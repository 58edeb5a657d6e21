/*
 * Collects the player's progress on the routes to strength, reads the rows of an advice page from
 * the table, and leads from a row to the matching screen. Progress and rows are kept apart, and
 * reading a page leaves the progress as it is.
 */
#include "strong/StrongModel.h"

#include <algorithm>
#include <set>

#include "core/ActivitiesCommand.h"
#include "core/Config.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"

namespace strong {
namespace {
constexpr int kOwnMine = 18, kRecruiting = 33;
const std::set<int64_t> kActivities{9, 10, 20, 21, 24, 26, 27, 28, 29, 31, 32, 34, 37, 41, 42, 46};
const std::vector<TextId> kPowerTips{119501_text, 119502_text, 119503_text, 119504_text,
                                     119505_text, 119506_text, 119501_text};
const std::vector<TextId> kResourceTips{119507_text, 119508_text, 119509_text, 119510_text, 119511_text, 119512_text};
}  // namespace

void StrongModel::setProgress(int64_t route, double progress) {
  // Removing the old entry first keeps one entry for each route. The new one goes to the end, so
  // call sort() when the order by id matters.
  std::erase_if(StrongFcList, [route](const Route& old) { return old.id == route; });
  StrongFcList.push_back({route, progress});
}

void StrongModel::sort() { std::ranges::sort(StrongFcList, {}, &Route::id); }

void StrongModel::clearList() {
  StrongFcList.clear();
  StrongResList.clear();
}

void StrongModel::initStrongData(int64_t page) {
  strongData.clear();
  for (const auto& [id, row] : config("strong").fields())
    if (row["index"].whole() == page) strongData.push_back(row);
  // Sorts by the id as a number, so 10 comes after 9. A page that no row names leaves the list
  // empty.
  std::ranges::sort(strongData, {}, [](const Value& row) { return row["id"].whole(); });
}

std::vector<std::string> StrongModel::tipsOf(Page page) {
  std::vector<std::string> tips;
  for (const TextId tip : page == FightPower ? kPowerTips : kResourceTips) tips.push_back(text(tip));
  return tips;
}

void StrongModel::viewRedirectByModuleType(const Value& row) {
  const int64_t id = row["id"].whole();
  const std::string name = row["e_name"].text();
  // Four cases: ids 3 and 33 open their module with fixed indices, ids in kActivities go to the
  // event hub, id 18 opens "mine_view" whatever its row says, and the others open the module that
  // their row names.
  if (id == kPassengerQualities || id == kRecruiting)
    MainCommand::viewRedirectByModuleType(name, Value::record({{"idx1", 2}, {"idx2", 1}}));
  else if (kActivities.contains(id))
    ActivitiesCommand::showActivity(name);
  else
    MainCommand::viewRedirectByModuleType(id == kOwnMine ? "mine_view" : name);
}

}  // namespace strong
