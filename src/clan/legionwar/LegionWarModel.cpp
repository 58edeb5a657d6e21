/*
 * Turns the server's replies about the clan war into the state that the screens read. update takes
 * the present stage, and join and cancelJoin then change who has signed up; initCombatList fills
 * separate fields for the stage that ended last. A new member list rebuilds memberList_ and
 * joinList_ together, since one points into the other. WarFinal::bracket lays the rounds of the
 * final out in flat arrays. The shop joins the server's offers with the table legion_shop.
 */
#include "legionwar/LegionWarModel.h"

#include <algorithm>
#include <map>

#include "award/AwardCommand.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"
#include "rules/Ranks.h"
#include "rules/modules/Clan.h"

namespace legionwar {

namespace {
constexpr TextId kPoints = 50020_text, kNone = 50021_text, kScore = 50022_text, kRank = 50023_text,
                 kNoClan = 50024_text, kRound = 50025_text, kNoFights = 50026_text, kWinnersAdvance = 50027_text,
                 kWeWon = 50028_text, kOthersWon = 50029_text, kAbsent = 50030_text, kOfQualifiers = 50031_text,
                 kOfSemiFinals = 50032_text, kOfFinal = 50033_text, kQualifiers = 53019_text, kSemiFinals = 53020_text,
                 kFinal = 53021_text;
constexpr int64_t kMostRounds = 100;

// Without a name there is no clan at all; a name whose id is 0 belongs to a clan that is shown as
// absent.
std::string dealLegionName(const Value& id, const Value& name) {
  return name.text().empty() ? text(kNoClan) : id.whole() ? name.text() : text(kAbsent, name.text());
}

std::string nameOf(const Value& match, bool isAttacker) {
  const std::string side = isAttacker ? "att" : "def";
  return dealLegionName(match[side + "_legion_id"], match[side + "_legion_name"]);
}

bool isWon(const Value& match) { return match["is_win"].whole() == 1; }

Value heading(const std::string& title = "", const std::string& content = "") {
  return Value::record({{"has_title", true}, {"title", title}, {"content", content}});
}
}  // namespace

void LeWarInfoEntity::update(const Value& reply) {
  stage = reply["stage"].whole(stage);
  action = reply["action"].whole(action);
  status = reply["status"].whole(status);
  round = reply["round"].whole(round);
  if (stage < STAGE_REST || stage > STAGE_FINAL) stage = STAGE_REST;
}

std::string LeWarInfoEntity::getWarName() const {
  return text(stage == STAGE_EARLY ? kQualifiers : stage == STAGE_SEMI ? kSemiFinals : kFinal);
}

std::string LeWarInfoEntity::getLastWarName() const {
  return text(stage == STAGE_SEMI ? kQualifiers : stage == STAGE_FINAL ? kSemiFinals : kFinal);
}

bool isClosedWar() {
  const Value& row = functions::functionNamed(ModuleType::LE_WAR);
  return row.exists() && !row["is_open"].flag();
}

// --- The final

std::string WarFinal::keyOf(const Value& match) {
  const int64_t attacker = match["att_legion_id"].whole(), defender = match["def_legion_id"].whole();
  return attacker > 0 && defender > 0 ? fillIn("%d-%d", attacker, defender) : "";
}

// Before the first results this is 1, and it never exceeds kRounds: 0 gives 1, 2 gives 2, 5 gives
// 3.
int WarFinal::getStageForFinal() const { return int(std::clamp<size_t>(final_results.size(), 1, kRounds)); }

Value WarFinal::matchOf(int64_t legion_id, int round) const {
  int place = 0;
  for (Value match : final_results[round - 1].items()) {
    // Counts the other clans' matches too, so in the last round 1 is the match for first place and
    // 2 that for third.
    match["sIndex"] = ++place;
    // Id 0 must not match, as a side without a clan can have it too.
    if (legion_id && (match["att_legion_id"].whole() == legion_id || match["def_legion_id"].whole() == legion_id))
      return match;
  }
  return {};
}

WarBracket WarFinal::bracket() const {
  WarBracket bracket;
  if (!final_results.size()) {
    for (int i = 0; i < 8; ++i)
      bracket.legion_list[i] = dealLegionName(legion_list[i]["legion_id"], legion_list[i]["name"]);
    return bracket;
  }
  for (int i = 0; i < 4; ++i) {
    const Value& match = final_results[0][i];
    if (!match.exists()) continue;
    // The two sides mirror each other: match 0 fills places 0 and 7, match 3 places 3 and 4.
    bracket.legion_list[i] = nameOf(match, true), bracket.legion_list[7 - i] = nameOf(match, false);
    bracket.angle_list[i] = isWon(match), bracket.angle_list[7 - i] = !isWon(match);
    bracket.combat_list[i] = keyOf(match);
  }
  for (int i = 0; i < 4; ++i) {
    // For i = 0 and 1 this reads the semi-finals, [1][0] and [1][1]; for 2 and 3 the last round,
    // [2][0] and [2][1]. The winners go to places 8 to 11, but angle_list ends at 9.
    const Value& match = final_results[1 + i / 2][i % 2];
    if (!match.exists()) continue;
    bracket.legion_list[8 + i] = nameOf(match, isWon(match));
    bracket.combat_list[4 + i] = keyOf(match);
    if (i < 2) bracket.angle_list[8 + i] = true;
  }
  // The middle two flags are opposites: if the attacker wins the match for first place, the list
  // is true, true, false, true.
  if (const Value& match = final_results[2][0]; match.exists())
    bracket.crown_list = {true, isWon(match), !isWon(match), true};
  return bracket;
}

// --- The present stage

void LegionWarModel::init() {
  info = {};
  combatList.clear();
  isHasCombat = false;
}

void LegionWarModel::update(const Value& reply) {
  legion_id = reply["legion_id"].whole();
  info.update(reply);
  // Must be set before initMemberList, which keeps the members named here out of joinList_.
  dead_list_ = reply["dead_list"];
  if (reply["member_list"].exists()) initMemberList(reply["member_list"]);
  member_len = reply["member_len"].whole();
  open_time = reply["open_time"].whole();
  resultsList = {heading()};
  for (const Value& fight : reply["results_list"].items()) resultsList.push_back(fight);
  final = {reply["final_results"], reply["legion_list"]};
  endInfo = reply;
}

void LegionWarModel::initMemberList(const Value& rows) {
  memberList_.clear(), joinList_.clear();
  for (const Value& row : rows.items()) {
    const auto& member = memberList_.emplace_back(row);
    const auto isHe = [&](const Value& kid) { return kid.whole() == member.kid; };
    // Stores a place, not a pointer, because memberList_ may move its rows as it grows. If only
    // the second of three members is out, joinList_ is 0, 2.
    if (member.hasSignUp() && std::ranges::none_of(dead_list_.items(), isHe))
      joinList_.push_back(memberList_.size() - 1);
  }
}

void LegionWarModel::join(const Value& reply) {
  info.status = 1;
  // In the final the reply's member list is taken whole; in other stages only the player's own row
  // is changed here.
  if (info.stage == STAGE_FINAL) return initMemberList(reply["member_list"]);
  const auto he = std::ranges::find(memberList_, player::commander().kid, &legion::LegionUserEntity::kid);
  // A second reply must not add him twice, or getJoinNum would count too many.
  if (he == memberList_.end() || he->hasSignUp()) return;
  he->status = 1;
  joinList_.push_back(he - memberList_.begin());
}

void LegionWarModel::cancelJoin(const Value& reply) {
  info.status = 0;
  initMemberList(reply["member_list"]);
}

const legion::LegionUserEntity& LegionWarModel::getMemberByIdx(int index) const {
  static const legion::LegionUserEntity nobody;
  if (index >= getShownMemberNum()) return nobody;
  // With joinList_ 0, 2, index 1 gives memberList_[2]. The reference holds until the member list
  // is next rebuilt.
  return memberList_[showsJoinedOnly() ? joinList_[index] : index];
}

int64_t LegionWarModel::getWatchCombatId() const {
  const Value& fights = endInfo["results_list"];
  int64_t id = fights[0]["combat_id"].whole();
  // The loop doesn't stop at a hit, so a later fight of the player replaces an earlier one.
  for (const Value& fight : fights.items())
    for (const char* side : {"att_kid", "def_kid"})
      if (fight[side].whole() == player::commander().kid) id = fight["combat_id"].whole();
  return id;
}

// --- The stage that ended last

void LegionWarModel::initCombatList(const Value& reply) {
  isHasCombat = true;
  combatType_ = reply["type"].text();
  lastFinal = {reply["final_results"], reply["legion_list"]};
  combatList.clear();
  std::map<int64_t, Value> fightsByRound;
  for (const Value& fights : reply["results_list"].items()) fightsByRound[fights[0]["round"].whole()] = fights;
  // Caps the loop below, which makes a heading for each round up to the highest: a round number of
  // 5000 gives 100 headings.
  const int64_t lastRound = fightsByRound.empty() ? 0 : std::min(fightsByRound.rbegin()->first, kMostRounds);
  // Needs the legion_id that an earlier update has stored.
  const TextId verdict = reply["win_legion"].whole() == legion_id ? kWeWon : kOthersWon;
  for (int64_t round = lastRound; round > 0; --round) {
    // Rounds 1 and 3 without 2 still give three headings, as a missing round is inserted here
    // empty.
    const Value& fights = fightsByRound[round];
    combatList.push_back(heading(text(kRound, round), text(!fights.size()      ? kNoFights
                                                           : round < lastRound ? kWinnersAdvance
                                                                               : verdict)));
    for (const Value& fight : fights.items()) combatList.push_back(fight);
  }
}

std::string LegionWarModel::getCombatTitle() const {
  return text(combatType_ == "one" ? kOfQualifiers : combatType_ == "two" ? kOfSemiFinals : kOfFinal);
}

// --- The shop

void LegionWarModel::initShopList(const Value& reply) {
  shopList.clear();
  for (const Value& offer : reply["list"].items())
    if (const Value& row = config("legion_shop")[offer["id"].whole()]; row.exists()) {
      const int64_t most = row["max_num"].whole();
      // The offer's num is what is already used up: with max_num 5, 2 leaves 3 and 9 leaves 0.
      // max_num mustn't be negative, as std::clamp needs ordered bounds.
      shopList.push_back({row["id"].whole(), row["label"].whole(),
                          most - std::clamp<int64_t>(offer["num"].whole(), 0, most), row["exchange_award"][0],
                          row["award"][0]});
    }
  shopEndTime = reply["end_time"].whole(-1);
}

// Finds the offer by its id: the list may have changed since the purchase was sent.
void LegionWarModel::dealShopBuy(int64_t id) {
  if (const auto offer = std::ranges::find(shopList, id, &WarShopRow::id); offer != shopList.end()) --offer->remain_num;
  // The price is charged even if the offer has left the list. Its negative number turns the credit
  // into a deduction.
  Value price = config("legion_shop")[id]["exchange_award"][0];
  price["num"] = -price["num"].whole();
  award::AwardCommand::add(Value::list({price}));
}

// --- Words and colours

std::string formattPoint(int64_t points) { return points > 0 ? text(kPoints, points) : text(kNone); }
std::string formattRank(int64_t rank) { return rank > 0 ? text(kRank, rank) : text(kNone); }
std::string formattScore(int64_t score) { return score > 0 ? text(kScore, score) : text(kNone); }

std::string formattScore(int64_t rank, int64_t stage) {
  if (stage == STAGE_FINAL) return formattScore(config("legion_war_final_score")[rank]["score"].whole());
  const Value row = rowOfRank(config("legion_war_score"), rank);
  return formattScore(row[stage == STAGE_EARLY ? "one_score" : "two_score"].whole());
}

Color getColorByRank(int64_t rank) {
  constexpr Color kColors[kPodium] = {{247, 171, 78}, {232, 70, 210}, {81, 165, 254}};
  // The check comes first, since rank - 1 is an index; rank 0 gets the default colour.
  return isOnPodium(rank) ? kColors[rank - 1] : Color{};
}

}  // namespace legionwar
