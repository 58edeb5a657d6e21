/*
 * Keeps the escort's shared model in step with the server. Most replies go to takeChanges, which
 * stores the parts they have and passes on the award; the reply to CarrayService::init goes to
 * CarrayModel::init instead, which also resets the pages. Turning a page only changes a number in
 * the model: the convoys of the new page come with the next getlist.
 */
#include "legionmodes/Carray.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/Config.h"
#include "core/TextUtil.h"

namespace legionmodes {

namespace {
constexpr TextId kGoods[] = {44001_text, 44002_text, 44003_text, 44004_text, 44005_text};
constexpr int64_t kPerPage = 4, kTeamPages = 5;

// Rounds up in whole numbers: 4 entries fill 1 page, 5 need 2. Without entries there are 0 pages.
int64_t pagesFor(int64_t entries) { return entries > 0 ? (entries - 1) / kPerPage + 1 : 0; }

void takeChanges(const Value& reply) {
  model<CarrayModel>().update(reply);
  award::AwardCommand::add(reply["award"]);
}

void act(const char* method, const Value& p, Answer answer) { Http::send(method, p, takeChanges, std::move(answer)); }
}  // namespace

void CarrayModel::init(const Value& reply) {
  // Comes before the pages are reset, since update keeps the page of an earlier visit if it is
  // still in range.
  update(reply);
  award = reply["award"];
  page = teamPage = teamCount = 1;
}

void CarrayModel::update(const Value& reply) {
  if (const Value& escorts = reply["escort_list"]; escorts.exists()) {
    list = escorts["list"];
    count = pagesFor(escorts["count"].whole());
    // The list may have shrunk: page 3 of 2 becomes 2. The outer max keeps page 1 when count is 0.
    page = std::max<int64_t>(1, std::min(page, count));
  }
  if (const Value& own = reply["escort"]; own.exists()) {
    left_escort_times = own["left_escort_times"].whole();
    left_rob_times = own["left_rob_times"].whole();
    status = own["status"].whole();
    // exchange returns the value it replaces, so oldQuality is the quality before this reply.
    oldQuality = std::exchange(appointQuality, own["appoint"]["quality"].whole());
    appointTimes = own["appoint_times"].whole();
    endTime = own["end_time"].whole();
  }
  if (reply["team_list"].exists()) teamList = reply["team_list"], teamCount = pagesFor(teamList.size());
  if (reply["log"].exists()) log = reply["log"];
  if (reply["legion"].exists()) legion = reply["legion"];
  if (reply["remind_list"].exists()) remind_list = reply["remind_list"];
}

// The comparison adds 1 or 0, so the last page stays where it is.
int64_t CarrayModel::getNextPage() { return page += page < count; }
int64_t CarrayModel::getPrePage() { return page -= page > 1; }
void CarrayModel::nextTeamPage() { teamPage += teamPage < kTeamPages; }
void CarrayModel::preTeamPage() { teamPage -= teamPage > 1; }

const Value& CarrayModel::atRescours(int64_t goods) { return config("legion_escort_goods")[goods]; }
// Ids start at 1 and kGoods at 0. The table is asked first, so that an id without a row never
// becomes an index; a new row there needs a text in kGoods.
std::string CarrayModel::nameOf(int64_t goods) { return atRescours(goods).exists() ? text(kGoods[goods - 1]) : ""; }

namespace CarrayService {

void init(Answer answer) {
  const auto take = [](const Value& reply) {
    model<CarrayModel>().init(reply);
    award::AwardCommand::add(reply["award"]);
  };
  Http::send("legionescort.get", {}, take, std::move(answer));
}

void getlist(int64_t page, Answer answer) {
  Http::ask("legionescort.getList", Value::record({{"page", page}}), takeChanges, std::move(answer));
}
void appoint(Answer answer) { act("legionescort.appoint", {}, answer); }
void confirmAppoint(Answer answer) { act("legionescort.confirmAppoint", {}, answer); }
void getTeamList(Answer answer) { Http::ask("legionescort.getTeamList", {}, takeChanges, std::move(answer)); }
void leaveTeam(Answer answer) { act("legionescort.leaveTeam", {}, answer); }
void forceEscort(Answer answer) { act("legionescort.forceEscort", {}, answer); }
void getLog(Answer answer) { Http::ask("legionescort.getLog", {}, takeChanges, std::move(answer)); }

void joinTeam(int64_t pos_one, int64_t pos_two, int64_t pos_two_other_kid, Answer answer) {
  act("legionescort.joinTeam",
      Value::record({{"pos_one", pos_one}, {"pos_two", pos_two}, {"pos_two_other_kid", pos_two_other_kid}}), answer);
}

void plunder(int64_t escort_id, Answer answer) {
  act("legionescort.plunder", Value::record({{"escort_id", escort_id}}), answer);
}

}  // namespace CarrayService

}  // namespace legionmodes
