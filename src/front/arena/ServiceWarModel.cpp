/*
 * Keeps what the server tells about the interservice war and offers the requests that bring it.
 * Each service function passes a method of ServiceWarModel through into, which applies the reply
 * to the one shared model and then, if asked, credits and shows its awards. Several methods first
 * check that the parts they need are records and otherwise leave the model as it was. The index, a
 * bet and a fight write overlapping fields, so the latest reply decides what the model holds.
 */
#include "arena/ServiceWarModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/Config.h"

namespace arena {

namespace {
constexpr int kNotBet = 100, kPlaced = 300;

// For partial replies: a field that is absent keeps its earlier value, where a plain assignment
// would replace it.
void takeIfTold(Value& own, const Value& told) {
  if (told.exists()) own = told;
}

enum class Awards { None, Credited, Shown };

// Shown includes Credited: the award is added first and then displayed. The lambda copies take and
// awards because it runs after this call has returned. A result of take is dropped, so getShopList
// fits here too.
std::function<void(const Value& reply)> into(std::function<void(ServiceWarModel&, const Value&)> take,
                                             Awards awards = Awards::None) {
  return [=](const Value& reply) {
    take(model<ServiceWarModel>(), reply);
    if (awards != Awards::None) award::AwardCommand::add(reply["award"]);
    if (awards == Awards::Shown) award::AwardCommand::show(reply["award"]);
  };
}
}  // namespace

void ServiceRankEntity::update(const Value& entry) {
  takeIfTold(kid, entry["kid"]);
  takeIfTold(nickname, entry["nickname"]);
  takeIfTold(servicename, entry["servicename"]);
  takeIfTold(currentranking, entry["currentranking"]);
  takeIfTold(is_bet, entry["is_bet"]);
}

// Assigns without a check, so callers make sure first that info is a record.
void ServiceWarModel::takeStanding(const Value& info) {
  kid = info["kid"];
  myrank = info["current_ranking"];
  myrewards = info["reward"];
  mysupports = info["support"];
}

void ServiceWarModel::takeIndex(const Value& index) {
  const Value& info = index["userinfo"];
  takeStanding(info);
  isBet = info["is_bet"];
  name = info["nickname"];
  role = info["role"];
  betinfo = info["betinfo"];
  service_user_list = index["service_user_list"];
  findscore = index["findscore"];
  endtime = index["endtime"];
}

void ServiceWarModel::entryQualification(const Value& reply) {
  const Value& info = reply["userinfo"];
  if (!info.isRecord()) return;
  // Must come before the lines on betinfo, which test the value that it has just taken.
  takeIndex(reply);
  shopList = getLocalShopList();
  // With a bet, the past rank is that of the participant in betinfo; without one, it is the
  // player's own. In the second case currentrank keeps its earlier value.
  pastrank = (betinfo.exists() ? info["betinfo"] : info)["past_ranking"];
  if (betinfo.exists()) currentrank = info["betinfo"]["current_ranking"];
}

void ServiceWarModel::refersh(const Value& reply) {
  // Ignores a reply without a proper index, so collecting a reward can't wipe the standing.
  if (reply["index"]["userinfo"].isRecord()) takeIndex(reply["index"]);
}

void ServiceWarModel::getRankList(const Value& reply) {
  if (!reply["userinfo"].isRecord()) return;
  service_top_list = reply["service_top_list"];
  attend_list = reply["attend_list"];
  // The reply's "page" goes to cpage and its "maxpage" to datanum, while getWarDetail puts the
  // same two into pages and Maxpage.
  cpage = reply["page"];
  datanum = reply["maxpage"];
  userinfo = reply["userinfo"];
  isbet = reply["isbet"];
  remaining = reply["userinfo"]["remaining"];
}

void ServiceWarModel::bet(const Value& reply) {
  const Value &info = reply["joinlist"]["userinfo"], &placed = reply["betinfo"];
  // Both parts are checked before the first assignment, so a reply with one of them missing
  // changes nothing.
  if (!info.isRecord() || !placed.isRecord()) return;
  attend_list = reply["joinlist"]["attend_list"];
  userinfo = info;
  betinfo = placed;
  // Set after betinfo has been replaced, or the new record would overwrite the mark.
  betinfo["bet_status"] = kPlaced;
  isBet = info["is_bet"];
  role = info["role"];
  // The record of a bet spells these keys without the underscore that userinfo uses.
  pastrank = placed["pastranking"];
  currentrank = placed["currentranking"];
}

void ServiceWarModel::getBet(const Value& reply) {
  succ = reply["status"];
  sername = reply["serviceid"];
  ranking = reply["ranking"];
  betreward = reply["bet_reward"];
  nickname = reply["nickname"];
  time = reply["endtime"];
}

void ServiceWarModel::getFighting(const Value& reply) {
  const Value& info = reply["index"]["userinfo"];
  // Checked before anything is taken, so a fight's reply updates the list and the standing
  // together or not at all.
  if (!info.isRecord() || !reply["joinlist"].isRecord()) return;
  attend_list = reply["joinlist"]["attend_list"];
  takeIfTold(userinfo, reply["joinlist"]["userinfo"]);
  // Follows the replacement of userinfo, so that readers find a number even if neither the old nor
  // the new record has one.
  if (!userinfo["remaining"].exists()) userinfo["remaining"] = 0;
  takeStanding(info);
  pastrank = info["past_ranking"];
  // takeStanding has just set myrank from this reply, so this line has to stay after it.
  currentrank = myrank;
}

void ServiceWarModel::BuyNum(const Value& reply) {
  // The status and the remaining attempts survive a reply that omits them; consume and num are
  // replaced in either case.
  takeIfTold(success, reply["status"]);
  consume = reply["consume"];
  num = reply["num"];
  takeIfTold(remaining, reply["remaining"]);
}

void ServiceWarModel::getWarDetail(const Value& reply) {
  list = reply["list"];
  pages = reply["page"];
  Maxpage = reply["maxpage"];
}

std::vector<Value> ServiceWarModel::getLocalShopList() {
  std::vector<Value> rows;
  for (const auto& [id, row] : config("intershop").fields()) rows.push_back(row);
  // Orders the rows by sortid, so 30, 10, 20 becomes 10, 20, 30. The sort isn't stable: rows with
  // equal ids may come in either order.
  std::ranges::sort(rows, {}, [](const Value& row) { return row["sortid"].whole(); });
  return rows;
}

// Takes the score and returns the config table itself, in its own order; getLocalShopList gives
// sorted rows.
const Value& ServiceWarModel::getShopList(const Value& reply) {
  findscore = reply["score"];
  return config("intershop");
}

void ServiceWarModel::BuyItems(const Value& reply) {
  award = reply["award"];
  score = reply["score"];
}

void ServiceWarModel::getReward(const Value& reply) {
  takeIfTold(gifts, reply["award"]);
  awards_.clear();  // the server has paid all of them, even if their dialog was closed meanwhile
}

std::vector<Value> ServiceWarModel::getAll(const Value& data) {
  const auto entries = data["list"].items();
  // Copies the entries into a vector of their own, which the caller may reorder without touching
  // data.
  return std::vector(entries.begin(), entries.end());
}

void ServiceWarModel::setAllAttendListNotBet() {
  // Works on the participants in attend_list_, not on attend_list, which the replies fill.
  for (auto& [id, participant] : attend_list_) participant.is_bet = kNotBet;
}

namespace ServiceWarService {
using Model = ServiceWarModel;

// A renewal doesn't repeat these questions: their answers also replace what the last purchase or fight has told.
const Http::Options kOnce{.isRepeated = false};

void getList(Answer answer) { Http::ask("interservice.index", {}, into(&Model::entryQualification), answer, kOnce); }
void getRankList(int64_t page, Answer answer) {
  Http::ask("interservice.joinlist", Value::record({{"page", page}}), into(&Model::getRankList), answer, kOnce);
}
void Bet(int64_t targetkid, Answer answer) {
  Http::send("interservice.bet", Value::record({{"targetkid", targetkid}}), into(&Model::bet), answer);
}
void Battle(int64_t targetkid, int64_t currentranking, int64_t targetcurrentranking, Answer answer) {
  const Value p = Value::record(
      {{"targetkid", targetkid}, {"currentranking", currentranking}, {"targetcurrentranking", targetcurrentranking}});
  // The award of a fight is credited but not shown here, so showing it is left to the caller.
  Http::send("interservice.battle", p, into(&Model::getFighting, Awards::Credited), answer);
}
void BuyBattleNum(int64_t type, Answer answer) {
  Http::send("interservice.attendnumserver", Value::record({{"type", type}}), into(&Model::BuyNum), answer);
}
void ShopList(Answer answer) { Http::ask("interservice.shoplist", {}, into(&Model::getShopList), answer, kOnce); }
void Buyitems(int64_t goodid, Answer answer) {
  Http::send("interservice.shoppay", Value::record({{"goodid", goodid}}), into(&Model::BuyItems, Awards::Shown),
             answer);
}
void WatchDetailList(int64_t page, Answer answer) {
  Http::ask("interservice.battlelist", Value::record({{"page", page}}), into(&Model::getWarDetail), answer, kOnce);
}
void WatchDetail(int64_t battleid, Answer answer) {
  Http::ask("interservice.findbattle", Value::record({{"battleid", battleid}}), into(&Model::getWarDetail), answer,
            kOnce);
}
void GetAwards(Answer answer) {
  Http::send("interservice.getbetreward", {}, into(&Model::refersh, Awards::Shown), answer);
}
void GetAllAwards(Answer answer, bool show) {
  // The awards are credited either way; show decides just whether they are displayed as well.
  Http::send("interservice.getwelfale", {}, into(&Model::getReward, show ? Awards::Shown : Awards::Credited), answer);
}
}  // namespace ServiceWarService

}  // namespace arena
