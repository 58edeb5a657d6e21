// Finding a clan, founding one, and applying to it.
#include <algorithm>

#include "base/Text.h"
#include "rules/AwardType.h"
#include "rules/Chat.h"
#include "standin/Tongues.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/legion/Members.h"

namespace legion {

using namespace Legion;

namespace {
// Lists clans for the player, founds new ones, and carries an application from the request to its
// answer. Applications lie in the clan's `applicants`, by the ids of the commanders. Members whose
// post allows it answer them by request; a clan led by the computer does so by an appointment made
// when someone applies. In the other direction, the computer's commanders apply to clans led by
// players, some time after the founding and again each morning.
constexpr int64_t kOpenLevel = 28, kPageSize = 10;
// kComputersApplicants is the number of waiting applicants, players included, up to which the
// computer's commanders fill the list.
constexpr size_t kLongestName = 12, kComputersApplicants = 3;

Value full(const Game& game) { return game.refuse("This clan is full.", "该军团人数已满。"); }

// Refuses if something keeps the commander from founding or joining a clan; nothing when he can.
Value obstacleFor(Game& game, const Commander& commander) {
  if (clanOf(game, commander).exists()) return game.refuse("You're already in a clan.", "你已经加入了军团。");
  if (commander.level() < kOpenLevel)
    return game.refuse("Your level is too low for a clan.", "等级不足，无法加入军团。");
  // An empty Value, for which exists() is false; callers go on only then.
  return {};
}

Value setApplication(Game& game, Commander& commander, int64_t id, bool applies) {
  if (const Value refusal = obstacleFor(game, commander); refusal.exists()) return refusal;
  Clan clan(game, id);
  if (!clan.exists()) return game.refuse("This clan no longer exists.", "该军团已不存在。");
  // Matters only for applying; an application to a clan that has filled up since can still be
  // withdrawn.
  if (applies && clan.isFull()) return full(game);
  const std::string kid = std::to_string(commander.id());
  if (applies) {
    clan["applicants"][kid] = true;
    // Made for any clan, but decide() does nothing where a player leads. It handles all who wait
    // by then, so a later appointment may find nobody left.
    game.calendar.appoint(worldTime() + kAnswerTime, "clan decides", id);
  } else {
    clan["applicants"].remove(kid);
  }
  // Has to come before ranking(), which gets its own Clan objects and would otherwise miss this
  // change in `apply_list`.
  clan.save();
  Value applied = Value::list();
  for (const Clan& other : ranking(game))
    if (other["applicants"][kid].exists()) applied.add(other.id());
  return Value::record({{"user_count", clan["members"].size()}, {"apply_list", applied}});
}

// A clan that the computer leads takes in its applicants while there is room.
void decide(Clan clan) {
  if (!clan.exists() || !isComputerHeld(clan.holderOf(kCommander))) return;
  // Room is checked anew for each applicant, since every admission takes a place. Those who find
  // none keep waiting.
  for (const auto& [kid, applies] : clan["applicants"].fields())
    if (!clan.isFull()) clan.admit(Value(kid).whole());
  clan.save();
}

// Lets some of the computer's commanders ask to join a player's clan. None of them can belong to one of the computer's
// clans.
void attractApplicants(Clan clan) {
  if (!clan.exists() || clan.isFull() || isComputerHeld(clan.holderOf(kCommander))) return;
  // Skips the first 48 of each level, two for each of the 24 computer's clans, and begins with 49.
  constexpr int64_t kLevels = 30, kFirstFree = 2 * kSeeded + 1, kFree = battle::kComputerHeldOfEachLevel - kFirstFree;
  Value& shared = clan.game().world.shared;
  // Counts attempts, not successes: with one applicant waiting there are two, and one that meets a
  // member of this clan adds nobody.
  for (size_t waiting = clan["applicants"].size(); waiting < kComputersApplicants; ++waiting) {
    // One running number for all clans, so that they draw different commanders. 0 gives number 49
    // of level 28, 29 the same of level 57, and 30 number 50 of level 28. After kLevels * kFree
    // numbers it starts over.
    const int64_t number = shared["legion applicants"].whole();
    shared["legion applicants"] = number + 1;
    const int64_t kid =
        battle::computerHeldOfLevel(kOpenLevel + number % kLevels, kFirstFree + number / kLevels % kFree);
    if (!clan.postOf(kid)) clan["applicants"][std::to_string(kid)] = true;
  }
  clan.save();
}
}  // namespace

Value clanList(Game& game, const Commander& commander, const Value& p) {
  const std::vector<Clan> clans = ranking(game);
  const std::string wanted = nameKey(p["legion_name"].text());
  // Points into `clans`, which must not change while this is used.
  std::vector<const Clan*> found;
  for (const Clan& clan : clans)
    if (nameKey(clan["name"].text()).find(wanted) != std::string::npos) found.push_back(&clan);
  // A search gives a single page of up to kMostMembers clans; without one the list has pages of
  // ten.
  const int64_t count = std::ssize(found), size = p["legion_name"].exists() ? kMostMembers : kPageSize;
  // Rounds up: 23 clans make 3 pages. With no clans there is still one, so that the clamp below
  // has a valid range.
  const int64_t pages = p["legion_name"].exists() ? 1 : std::max<int64_t>(1, (count + size - 1) / size);
  // A missing page means the first, and one beyond the end the last: 9 of 3 becomes 3, which shows
  // the entries 20 to 22.
  const int64_t page = std::clamp<int64_t>(p["page"].whole(1), 1, pages);
  Value list = Value::list();
  for (int64_t i = (page - 1) * size; i < std::min(count, page * size); ++i) {
    Value info = found[i]->info(clans);
    info["is_apply"] = (*found[i])["applicants"][commander.id()].exists();
    list.add(info);
  }
  return Value::record(
      {{"legion_id", commander["legion"]["legion_id"].whole()}, {"list", list}, {"page", page}, {"count_page", pages}});
}

Value create(Game& game, Commander& founder, const std::string& name) {
  if (const Value refusal = obstacleFor(game, founder); refusal.exists()) return refusal;
  // The length is counted in characters, not bytes, so twelve Chinese ones fit. A name that
  // withoutMarkup would alter is refused, not trimmed.
  if (name.empty() || characterCount(name) > kLongestName || !isLegible(name) || name != withoutMarkup(name))
    return game.refuse("A name has up to 12 plain letters, and no & or #.",
                       "名称最多12个字，且不能包含特殊字符、&或#。");
  // Compares keys instead of spellings, so that a name which reads like an existing one is refused
  // too.
  if (std::ranges::any_of(ranking(game),
                          [&](const Clan& clan) { return isReadAs(nameKey(clan["name"].text()), nameKey(name)); }))
    return game.refuse("Another clan has this name. Choose a new one.", "该军团名称已被使用，请换一个。");
  // The last check is behind us, so a refused name costs nothing.
  founder.pay(AwardType::DIAMOND, kFoundingPrice);
  const Clan clan = Clan::found(game, founder, name);
  game.calendar.appoint(worldTime() + kAnswerTime, "clan is noticed", clan.id());
  return memberList(clan, founder);
}

void installApplications(Game& game) {
  for (const bool applies : {true, false})
    game.onMethod(applies ? "Legion.apply" : "Legion.apply_cancel",
                  [&game, applies](Commander& commander, const Value& p) {
                    return setApplication(game, commander, p["id"].whole(), applies);
                  });
  // Looks up the post at each call, so a member who has lost it can't answer applications any
  // more. The orders needn't save, as onMemberMethod does.
  const auto onAudit = [&game](const char* name, std::function<Value(Clan&, const Value& kid)> order) {
    onMemberMethod(game, name, [&game, order](Clan& clan, Commander& member, const Value& p) {
      return canAudit(clan.postOf(member.id())) ? order(clan, p["id"]) : forbidden(game);
    });
  };
  onAudit("Legion.apply_list", [&game](Clan& clan, const Value&) {
    Value list = Value::list();
    for (const auto& [kid, applies] : clan["applicants"].fields()) list.add(personOf(game, Value(kid).whole()));
    return Value::record({{"list", list}});
  });
  onAudit("Legion.apply_agree", [&game](Clan& clan, const Value& kid) {
    // The applicant may have withdrawn in the meantime. Without this check, any id that the client
    // sends would be admitted.
    if (!clan["applicants"][kid.whole()].exists())
      return game.refuse("This application is no longer open.", "该申请已失效。");
    if (clan.isFull()) return full(game);
    clan.admit(kid.whole());
    return Value::record();
  });
  onAudit("Legion.apply_refuse",
          [](Clan& clan, const Value& kid) { return clan["applicants"].remove(kid.text()), Value::record(); });
  // Drops all waiting applications at once; later ones are still accepted.
  onAudit("Legion.apply_refuse_auto",
          [](Clan& clan, const Value&) { return clan.remove("applicants"), Value::record(); });

  // The appointment holds only the id. The clan is loaded when it falls due, and the functions
  // check whether it still exists.
  game.calendar.onAppointment("clan decides", [&game](const Value& id) { decide({game, id.whole()}); });
  game.calendar.onAppointment("clan is noticed", [&game](const Value& id) { attractApplicants({game, id.whole()}); });
  game.calendar.eachDayAt(8 * kHour, [&game] {
    for (const Clan& clan : clansOfPlayers(game)) attractApplicants(clan);
  });
  game.onRecord("red_point", [&game](Commander& commander, Value& dots) {
    const Clan clan = clanOf(game, commander);
    dots["legion"] = canAudit(clan.postOf(commander.id())) ? clan["applicants"].size() : 0;
  });
}

}  // namespace legion
