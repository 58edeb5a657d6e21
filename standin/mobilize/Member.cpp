/*
 * Answers what a member of a clan asks about mobilizations: what is on offer, what runs, and his
 * wish to start, join or collect. The goals on offer and the day's count of refreshes lie in his
 * own record, the mobilizations in the clan's. `create` turns an offer into a mobilization in
 * which he takes part, `join` adds him to one that runs, and `collect` strikes him off as it pays
 * him. `leave` settles the same accounts on the record of a departure.
 */
#include "standin/mobilize/Member.h"

#include <algorithm>

#include "rules/AwardType.h"
#include "standin/Tables.h"
#include "standin/mobilize/Mobilizations.h"

namespace mobilize {

using namespace legion;

namespace {
constexpr int kEnded = 4320, kTakesPartAlready = 4321, kRunsAlready = 4322, kNotReached = 4323;
constexpr size_t kOffers = 4;
constexpr int64_t kRefreshPrice = 20;  // diamonds, as the screen's layout says; the day's first is free
constexpr char kOffered[] = "mobilization offers", kRefreshes[] = "mobilization refreshes";

// Goes to the client as 0, 1 or 2, so the order matters.
enum Status { CanRespond, TakesPart, PrizeReady };

// The goals that are on offer to the member. Gaps are filled at random, by weight, with no two goals of one type.
Value offersOf(Commander& member) {
  // Draws again when the type is already there, so the rows must have at least four types, or the
  // loop wouldn't end. Only gaps are filled: after `create` has taken one offer, three stay and
  // one is new.
  while (member[kOffered].size() < kOffers) {
    const Value row = member.drawRow(attainableRows()), offered = member[kOffered];
    const auto isOfItsType = [&](const Value& id) { return table("legion_sport")[id.whole()]["type"] == row["type"]; };
    if (std::ranges::none_of(offered.items(), isOfItsType)) member[kOffered].add(row["id"]);
  }
  return Value::record({{"initiate", member[kOffered]}, {"is_free", member.today(kRefreshes) == 0}});
}

// Whether the member can't respond. A founder who has left the clan has his diamonds back, so he isn't let in again.
bool isClosedTo(const Value& mobilization, const Commander& member) {
  return isReached(mobilization) || mobilization["user_id"].whole() == member.id();
}

// Drops the goal from the offers and tells by the sizes whether it was there. Of the offers 3, 8,
// 12 and 20, taking 8 leaves three, so true; taking 9 keeps all four, so false.
bool takeOffer(Commander& member, int64_t id) {
  const Value offered = member[kOffered];
  member.remove(kOffered);
  for (const Value& other : offered.items())
    if (other.whole() != id) member[kOffered].add(other);
  return member[kOffered].size() < offered.size();
}
}  // namespace

Value list(Clan& clan, Commander& member, const Value&) {
  clearAway(clan);
  Value reply = offersOf(member);
  reply["list"] = Value::record();
  for (const auto& [uid, mobilization] : clan[kAll].fields()) {
    const bool isHis = hasJoined(mobilization, member.id());
    // A goal that is reached is listed only for those who haven't collected yet, so `PrizeReady`
    // below is never told to an outsider.
    if (!isHis && isClosedTo(mobilization, member)) continue;
    const Value founder = personOf(clan.game(), mobilization["user_id"].whole());
    reply["list"][uid] = Value::record({{"id", mobilization["id"]},
                                        {"user_id", mobilization["user_id"]},
                                        {"name", founder["name"]},
                                        {"headicon", founder["headicon"]},
                                        {"num", mobilization["num"]},
                                        {"status", int(isReached(mobilization) ? PrizeReady
                                                       : isHis                 ? TakesPart
                                                                               : CanRespond)}});
  }
  return reply;
}

Value create(Clan& clan, Commander& member, const Value& p) {
  const Game& game = clan.game();
  if (!takeOffer(member, p["id"].whole())) return game.refuse("That one isn't on offer.", "该动员不在可选之列。");
  // `rowOf` reads nothing but the `id`, so the request can take the place of a mobilization.
  const Value& row = rowOf(p);
  if (!engagementOf(clan, member.id(), row["type"]).empty()) return game.refuse(kTakesPartAlready);
  if (isOutranked(clan, row)) return game.refuse(kRunsAlready);
  member.pay(AwardType::DIAMOND, row["create_cost_diamond"].whole());
  found(clan, member.id(), row);
  return offersOf(member);
}

Value refresh(Clan&, Commander& member, const Value&) {
  // The count is read before it is raised: at 0 the refresh is free, from 1 on it costs 20
  // diamonds.
  if (member.today(kRefreshes)) member.pay(AwardType::DIAMOND, kRefreshPrice);
  member.countToday(kRefreshes);
  member.remove(kOffered);
  return offersOf(member);
}

Value join(Clan& clan, Commander& member, const Value& p) {
  const std::string uid = p["unique_id"].text();
  const Value mobilization = clan[kAll][uid];
  if (!engagementOf(clan, member.id(), rowOf(mobilization)["type"]).empty())
    return clan.game().refuse(kTakesPartAlready);
  if (!mobilization.exists() || isClosedTo(mobilization, member)) return clan.game().refuse(kEnded);
  enlist(clan, uid, member.id());
  return Value::record();
}

// Pays the member his share. The experience that the clan gets for it also counts as his contribution.
Value collect(Clan& clan, Commander& member, const Value& p) {
  const std::string uid = p["unique_id"].text(), kid = std::to_string(member.id());
  const Value mobilization = clan[kAll][uid];
  if (!hasJoined(mobilization, member.id())) return clan.game().refuse(kEnded);
  if (!isReached(mobilization)) return clan.game().refuse(kNotReached);
  const std::string share = mobilization["user_id"].whole() == member.id() ? "create" : "join";
  const int64_t experience = rowOf(mobilization)[share + "_legion_exp"].whole();
  member.receive(AwardType::SILVER, 0, silverFor(mobilization, member));
  clan["members"][kid]["contribution"] = clan["members"][kid]["contribution"].whole() + experience;
  clan.learn(experience);
  // Without this he could collect again. When no player is left who has yet to collect,
  // `clearAway` drops the mobilization.
  clan[kAll][uid]["participants"].remove(kid);
  clearAway(clan);
  return Value::record({{"legion_info", clan.info()}});
}

void leave(Commander& member, Value& leaving) {
  const std::string kid = std::to_string(member.id());
  const Value all = leaving["clan"][kAll];
  for (const auto& [uid, mobilization] : all.fields()) {
    if (!hasJoined(mobilization, member.id())) continue;
    leaving["clan"][kAll][uid]["participants"].remove(kid);
    if (isReached(mobilization)) {
      leaving["awards"].add(awardOf(AwardType::SILVER, 0, silverFor(mobilization, member)));
    } else if (mobilization["user_id"].whole() == member.id()) {  // the goal goes on for the others
      // A goal that cost nothing adds no award of 0 diamonds.
      const int64_t price = rowOf(mobilization)["create_cost_diamond"].whole();
      if (price > 0) leaving["awards"].add(awardOf(AwardType::DIAMOND, 0, price));
    }
  }
}

// Takes the rows as they come, even two of one type. If they are fewer than four, `offersOf` fills
// the rest at random.
bool offer(Commander& commander, const Game::Words& words) {
  commander.remove(kOffered);
  for (const std::string& id : words) {
    if (!table("legion_sport")[id].exists()) return false;
    commander[kOffered].add(Value(id).whole());
  }
  return true;
}

}  // namespace mobilize
