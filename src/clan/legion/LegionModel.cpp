/*
 * Keeps what the client knows of clans: the player as a member, his clan, the lists of clans,
 * members and applicants, and the state of farm, dice game, bank and party. Each function takes
 * one kind of reply and writes it into these fields, which the views then read. Where a reply
 * concerns both, the clan is updated before the player, because updateCommander() passes the
 * clan's name on to the player's data. Changes to the applicants also correct the red dot.
 */
#include "legion/LegionModel.h"

#include <algorithm>

#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotModel.h"

namespace legion {

namespace {
constexpr TextId kAppointedPosts = 50002_text, kPrizeClaimed = 50004_text, kTooFewPoints = 50006_text,
                 kRankPrizeClaimed = 50008_text, kNoRankPrize = 50009_text;
constexpr size_t kFarmMessages = 7;
constexpr int64_t kMostPages = 9999, kUnreportedHarvest = 1;

template <class Entity>
std::vector<Entity> entitiesOf(const Value& list) {
  // Builds every entity anew from its data, so nothing of the previous list is carried over.
  return std::vector<Entity>(list.items().begin(), list.items().end());
}
void setLegionApplyRed(int64_t waiting) { model<reddot::RedDotModel>().correct("legion", waiting); }
}  // namespace

void LegionModel::init(const Value& reply) {
  // A reply that names no clan is judged by the clan already known: members of a clan get the
  // member list, others the list of clans.
  reply["legion_id"].whole(commander.legion_id) > 0 ? initMemberList(reply) : initLegionList(reply);
}

void LegionModel::updateMembership(const Value& news) {
  const int64_t id = news["legion_id"].whole();
  // Must come before updateCommander(), which passes on the clan's name only if the ids agree.
  if (id > 0) updateHisLegion(Value::record({{"id", id}, {"name", news["legion_name"]}}));
  updateCommander(Value::record({{"legion_id", id}}));
  EventUtil::dispatch(EventUtil::USER_BASE_INFO_DATA_UPDATE);
}

void LegionModel::updateCommander(const Value& reply) {
  commander.update(reply);
  if (!commander.isJoin()) {
    // Resets everything about the player as a member, so contribution, dice scores and party don't
    // reach into his next clan.
    commander = LegionUserEntity();
    player::commander().clearLegionName();
    setLegionApplyRed(0);
  } else if (commander.legion_id == hisLegion.id) {  // a page of clans tells only the id of the player's own clan
    player::commander().setLegion(Value::record({{"legion_id", hisLegion.id}, {"legion_name", hisLegion.name}}));
  }
}

void LegionModel::updateHisLegion(const Value& reply) {
  // Some replies wrap the clan in "legion_info", others are the clan's record themselves.
  const Value& data = reply["legion_info"].isRecord() ? reply["legion_info"] : reply;
  // Data without an id counts as news of the present clan. With clan 7 known, no id or id 7
  // updates it, while id 9 starts a new one.
  if (data["id"].whole(hisLegion.id) != hisLegion.id)
    hisLegion = LegionEntity(data);  // so that nothing of a former clan remains
  else
    hisLegion.update(data);
}

void LegionModel::initLegionList(const Value& reply) {
  legions = entitiesOf<LegionEntity>(reply["list"]);
  updateCommander(reply);
  // A missing page counts as the first, and anything outside 1 to 9999 is brought to the nearer
  // end.
  curPage = std::clamp<int64_t>(reply["page"].whole(1), 1, kMostPages);
  countPage = reply["count_page"].whole(1);
}

void LegionModel::initMemberList(const Value& reply) {
  memberList = entitiesOf<LegionUserEntity>(reply["list"]);
  updateHisLegion(reply);
  updateCommander(reply);
  // A reply that doesn't tell the number of applications counts as one waiting.
  setLegionApplyRed(reply["red_apply"].whole(1));
}

void LegionModel::initApplyList(const Value& reply) {
  applyList = entitiesOf<LegionUserEntity>(reply["list"]);
  setLegionApplyRed(std::ssize(applyList));
}

// The new member count concerns the one clan, but the marks of all listed clans are set from
// "apply_list", so applications that have lapsed lose theirs.
void LegionModel::updateApplyList(int64_t legionId, const Value& reply) {
  for (LegionEntity& legion : legions) {
    if (legion.id == legionId) legion.user_count = reply["user_count"].whole(legion.user_count);
    legion.is_apply =
        std::ranges::any_of(reply["apply_list"].items(), [&](const Value& id) { return id.whole() == legion.id; });
  }
}

void LegionModel::removeApplyData(int64_t kid) {
  std::erase_if(applyList, [kid](const LegionUserEntity& applicant) { return applicant.kid == kid; });
  setLegionApplyRed(std::ssize(applyList));
}

// An empty reply empties the list and sets the red dot's count to 0.
void LegionModel::clearApplist() { initApplyList({}); }

void LegionModel::removeMemberEntity(int64_t kid) {
  // The count is corrected only if somebody was removed. Otherwise a member list that hasn't been
  // loaded yet would set it to 0.
  if (std::erase_if(memberList, [kid](const LegionUserEntity& member) { return member.kid == kid; }))
    hisLegion.user_count = std::ssize(memberList);
}

std::string LegionModel::getPageInfo() const { return fillIn("%d/%d", curPage, countPage); }

std::string LegionModel::canNotPkPostDes() {
  using namespace Legion;
  return text(kAppointedPosts, postName(kCommander), postName(kDeputy), postName(kChiefOfStaff), postName(kCommander));
}

// Rows without a positive "index_club" are left out; the others are sorted by it.
std::vector<Value> LegionModel::clubList() {
  std::vector<Value> rooms;
  for (const auto& [id, row] : config("legion_open_gongneng").fields())
    if (row["index_club"].whole() > 0) rooms.push_back(row);
  std::ranges::sort(rooms, {}, [](const Value& row) { return row["index_club"].whole(); });
  return rooms;
}

Color LegionModel::getColorByIdx(int64_t tier) {
  return tier == 1 ? Color{251, 253, 84} : tier == 2 ? Color{64, 177, 255} : Color{238, 91, 255};
}

void LegionModel::initFarmData(const Value& reply) {
  using Legion::FARM_MAX_NUM;
  // A missing number counts as all harvests used, which leaves 0. The clamp keeps the result
  // between 0 and FARM_MAX_NUM whatever the server tells.
  harvestsLeft = FARM_MAX_NUM - std::clamp<int64_t>(reply["farm_num"].whole(FARM_MAX_NUM), 0, FARM_MAX_NUM);
  isGetFarm = reply["is_get"].flag();
  farmMessages.clear();
  const Value& messages = reply["msg_list"];
  // Walks from the last message to the first and stops after seven; messages that are skipped
  // don't count. Of ten that all qualify, it takes the indexes 9 down to 3. An empty list ends the
  // loop at once.
  for (int64_t i = messages.size(); i-- > 0 && farmMessages.size() < kFarmMessages;)
    if (messages[i]["tag"].whole() != kUnreportedHarvest) farmMessages.push_back(messages[i]);
  updateHisLegion(reply);
}

void LegionModel::initDiceData(const Value& reply) {
  diceRankList = reply["rank_list"];
  rand_ret = reply["rand_ret"];
  commander.updataDiceData(reply);
  // Without "award" the milestones known so far stay as they are.
  if (!reply["award"].exists()) return;
  std::vector<Milestone> told;
  for (const auto& [score, prize] : reply["award"].fields())
    told.push_back({Value(score).whole(), prize["num"].whole(), prize["have_get"].flag()});
  // The highest score comes first, so if the server tells more milestones than there is room for,
  // resize() drops the lowest.
  std::ranges::sort(told, std::greater(), &Milestone::score);
  // Places that the server leaves open are filled with milestones marked as claimed, so that none
  // of them can be claimed by mistake.
  told.resize(std::size(diceAward), {.have_get = true});
  std::ranges::copy(told, diceAward);
}

// An empty text means that the prize can be claimed.
std::string LegionModel::getDiceNotAwardMsg(size_t prize) const {
  // Must be settled first, because the prize for yesterday's rank isn't kept in `diceAward`.
  if (prize == kRankPrize) {
    if (commander.d_ago_rank_award) return text(kRankPrizeClaimed);
    return dicePrizeOf(commander.d_ago_rank) == 0 ? text(kNoRankPrize) : "";
  }
  const Milestone& milestone = diceAward[prize];
  if (milestone.have_get) return text(kPrizeClaimed, milestone.score);
  // Reaching the score exactly is enough.
  return commander.d_my_score < milestone.score ? text(kTooFewPoints, milestone.score) : "";
}

void LegionModel::updateDiceAward(size_t prize) {
  (prize == kRankPrize ? commander.d_ago_rank_award : diceAward[prize].have_get) = true;
}

void LegionModel::updateBankData(const Value& reply) {
  if (reply["legion_info"].exists()) updateHisLegion(reply);
  if (reply["legion_id"].exists()) updateCommander(reply);
  bankLog = reply["list"];
  salay = reply["award"];
  bank_cost_arr = reply["cost_arr"];
}

void LegionModel::updatePartyData(const Value& reply) {
  // An award or experience for the clan shows that the party has taken place, so the player no
  // longer counts as being in one, whatever "in_party" says.
  const bool hasBegun = reply["award"].size() > 0 || reply["legion_exp"].whole() > 0;
  if (hasBegun) {
    updateHisLegion(reply["legion_info"]);
    partyAward = {reply["award"][0]["num"].whole(), reply["legion_exp"].whole()};
  }
  commander.in_party = !hasBegun && reply["in_party"].flag();
  partyTimes = reply["times"].whole(partyTimes);
  openPartyList = reply["list"];
  // Outside a party the list of open parties stands as the server told it.
  if (!commander.in_party) return;
  commander.party_master_id = reply["master_id"].whole();
  partyUserList = reply["user_list"];
  // Inside a party the list is replaced by a single entry for the player's own, with its tag, its
  // number of guests and the host's name, which is looked up among the guests.
  Value own = Value::record({{"tag", reply["tag"]}, {"len", partyUserList.size()}});
  for (const Value& guest : partyUserList.items())
    if (guest["kid"].whole() == commander.party_master_id) own["name"] = guest["name"];
  openPartyList = Value::list({own});
}

void LegionModel::updatePartyForJoin(Value reply) {
  // Sets the flag itself, so that updatePartyData() treats the player as a guest even if the reply
  // doesn't say so. The reply is taken by value because it is changed here.
  reply["in_party"] = true;
  updatePartyData(reply);
}

// Puts together the record that a guest would receive, with the player as host and sole guest, and
// sends it down the same path as joining.
void LegionModel::updatePartyForCreate(int64_t tag, const Value& reply) {
  const auto& he = player::commander();
  const Value host = Value::record({{"kid", he.kid()}, {"name", he.name()}, {"level", he.level()}});
  // If the server doesn't tell the remaining times, one is taken off here without going below 0: 3
  // becomes 2, and 0 stays 0.
  updatePartyForJoin(Value::record({{"master_id", he.kid()},
                                    {"tag", tag},
                                    {"user_list", Value::list({host})},
                                    {"times", reply["times"].whole(std::max<int64_t>(partyTimes, 1) - 1)}}));
}

}  // namespace legion
