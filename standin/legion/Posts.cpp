// What members may do in a clan, by their posts.
#include "base/Text.h"
#include "rules/Chat.h"
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/legion/Members.h"
#include "standin/mail/Mail.h"

namespace legion {

using namespace Legion;

namespace {
// The refusal in Legion.set_notice names this number in both languages, so the three have to
// change together.
constexpr size_t kLongestNotice = 80;

// The answer when postOf gives 0 for the member whom an order names, as it does when the asker's
// list is out of date.
Value noMember(const Game& game) { return game.refuse("This commander has left your clan.", "该指挥官已离开军团。"); }

// Ends a membership. What the player had earned in the clan comes with a letter.
void release(Clan& clan, int64_t kid, std::optional<mail::Occasion> told = {}) {
  // The release itself yields what was earned, so the value is kept here for the letter. A member
  // who isn't found in the world goes without one.
  const Value earned = clan.release(kid);
  Commander* player = clan.game().world.find(kid);
  if (player && told) mail::send(clan.game(), *player, *told, clan["name"], earned);
  // With an occasion the letter goes out even if nothing was earned, because it brings the news.
  // Without one the player has left by his own act and gets a letter only if it has rewards to
  // carry.
  if (player && !told && earned.size() > 0)
    mail::send(
        clan.game(), *player, clan.game().say("Rewards from Your Clan", "军团奖励"),
        clan.game().say("You have left the clan, Commander. You had earned these rewards there, and they are yours.",
                        "指挥官，您已离开军团。这些是您此前在军团中应得的奖励，现随邮件附上。"),
        earned, mail::kLiaison);
}

std::string nameOf(const Game& game, int64_t post) {
  const Value& row = table("legion_user_score")[post];
  return game.say(row["name"].text(), row["name_cn"].text());
}

// Gives a member a post, and tells the clan who has displaced whom. Whoever has lost his post gets a letter, unless he
// has given it away himself.
void takePost(Clan& clan, const Commander& actor, int64_t kid, int64_t post) {
  Game& game = clan.game();
  // Both posts are read before appoint changes them; the messages and letters below need the old
  // ones.
  const int64_t former = clan.holderOf(post), left = clan.postOf(kid);
  if (former == kid) return;
  clan.appoint(kid, post);
  if (former) {
    const std::string name = withoutMarkup(personOf(game, former)["name"].text()), title = nameOf(game, post);
    clan.tell(kid,
              game.say(" is now " + title + " in place of " + name + ".", "接替" + name + "，出任" + title + "。"));
  }
  // Two members may come down: the former holder, and the appointed member himself if he held a
  // higher post. Lower numbers are higher posts, so one moved from 5 to 3 gets no letter here,
  // while one moved from 2 to 3 does.
  for (const auto& [loser, lost] : {std::pair(former, post), std::pair(kid, left)}) {
    Commander* player = game.world.find(loser);
    if (!player || loser == actor.id() || clan.postOf(loser) < lost) continue;
    const std::string before = nameOf(game, lost), now = nameOf(game, clan.postOf(loser));
    mail::send(game, *player, game.say("Your Post in the Clan", "军团职位变动"),
               game.say("Commander, you are no longer " + before + " of your clan. Your post is now " + now + ".",
                        "指挥官，您已不再担任军团的" + before + "，现任" + now + "。"),
               {}, mail::kLiaison);
  }
}

Value changeJob(Clan& clan, Commander& member, const Value& p) {
  // A job name outside these three gives post 0, which is refused below together with the missing
  // rights.
  const int64_t kid = p["id"].whole(),
                post = Value::record(
                           {{"boss", kCommander}, {"vice_boss", kDeputy}, {"staff", kChiefOfStaff}})[p["job"].text()]
                           .whole();
  if (!clan.postOf(kid)) return noMember(clan.game());
  // A Commander can't be given another post, not even by himself. He steps down by making someone
  // else Commander.
  if (clan.postOf(member.id()) != kCommander || clan.postOf(kid) == kCommander || !post) return forbidden(clan.game());
  if (clan.postOf(kid) == post) return clan.game().refuse("This member already has that post.", "该成员已担任此职位。");
  takePost(clan, member, kid, post);
  if (post == kCommander)  // a computer's commander at the clan's head answers the waiting applicants
    clan.game().calendar.appoint(worldTime() + kAnswerTime, "clan decides", clan.id());
  return memberList(clan, member);
}

Value challenge(Clan& clan, Commander& member, const Value&) {
  Game& game = clan.game();
  // A member can challenge only for the post directly above his own, one number lower: from post 5
  // he fights for post 4. The table says which posts can be won this way.
  const int64_t post = clan.postOf(member.id()) - 1;
  const Value& row = table("legion_user_score")[post];
  if (!row["is_can_pk"].flag()) return forbidden(game);
  std::optional<battle::Result> result;
  // A vacant post leaves the result empty, and the challenger then takes it without a fight.
  if (const auto holder = game.lookUp(clan.holderOf(post))) {
    battle::Fight fight;
    fight.left = battle::sideOf(game, member);
    fight.right = battle::sideOf(game, *holder);
    result = battle::engage(member, fight, Value::record({{"post", nameOf(game, post)}}));
  }
  if (!result || result->isWon()) takePost(clan, member, member.id(), post);
  // The challenge counts whether it was won, lost or unopposed.
  member.did(kChallengedForPost);
  Value reply = memberList(clan, member);
  if (result) reply["fight_result"] = result->record;
  return reply;
}
}  // namespace

Value forbidden(const Game& game) {
  return game.refuse("Your post in the clan doesn't allow that.", "你的职位无权进行此操作。");
}

Value memberList(const Clan& clan, const Commander& asker) {
  // The reply starts as the asker's own standing in the clan, and the list of members is added to
  // it.
  Value reply = clan.standingOf(asker);
  for (const int64_t kid : clan.members()) {
    Value member = personOf(clan.game(), kid);
    member["legion_id"] = clan.id();
    member["user_score"] = clan.postOf(kid);
    member["contribution"] = clan["members"][kid]["contribution"];
    reply["list"].add(member);
  }
  return reply;
}

void installPosts(Game& game) {
  onMemberMethod(game, "Legion.member_list",
                 [](Clan& clan, Commander& member, const Value&) { return memberList(clan, member); });
  onMemberMethod(game, "Legion.change_job", changeJob);
  onMemberMethod(game, "Legion.pk_shengzhi", challenge);
  onMemberMethod(game, "Legion.set_notice", [&game](Clan& clan, Commander& member, const Value& p) {
    if (!canModify(clan.postOf(member.id()))) return forbidden(game);
    const std::string notice = p["notice"].text();
    // An empty notice is refused as well, so a notice can be replaced but not cleared.
    if (notice.empty() || characterCount(notice) > kLongestNotice)
      return game.refuse("A notice has up to 80 letters.", "公告最多80个字。");
    clan["notice"] = notice;
    return Value::record();
  });
  onMemberMethod(game, "Legion.kick", [&game](Clan& clan, Commander& member, const Value& p) {
    const int64_t kid = p["id"].whole();
    if (!clan.postOf(kid)) return noMember(game);
    // The right depends on both posts, the asker's and the target's.
    if (!canKick(clan.postOf(member.id()), clan.postOf(kid))) return forbidden(game);
    release(clan, kid, mail::Occasion::RemovedFromClan);
    clan.tell(kid, game.say(" was removed from the clan.", "被移出了军团。"));
    return Value::record();
  });
  onMemberMethod(game, "Legion.leave", [&game](Clan& clan, Commander& member, const Value&) {
    // This keeps a clan that still has members from losing its head. A Commander who is alone in
    // his clan gets out through Legion.dismiss.
    if (clan.postOf(member.id()) == kCommander)
      return game.refuse("Make another member Commander first.", "请先移交军团长一职。");
    release(clan, member.id());
    clan.tell(member.id(), game.say(" has left the clan.", "离开了军团。"));
    // clanList isn't handed this Clan object, so the departure is saved before the list is made.
    clan.save();
    return clanList(game, member, {});
  });
  onMemberMethod(game, "Legion.dismiss", [&game](Clan& clan, Commander& member, const Value&) {
    if (clan.postOf(member.id()) != kCommander) return forbidden(game);
    // The Commander goes first and without an occasion. The loop then no longer finds him among
    // the members, and he gets no letter about a dismissal he ordered himself.
    release(clan, member.id());
    for (const int64_t kid : clan.members()) release(clan, kid, mail::Occasion::ClanDismissed);
    return Value::record();
  });
}

}  // namespace legion
