/*
 * Keeps the clans of the world, those of players and those made up for the computer. A computer's
 * clan is derived from its id until it is first saved; from then on its record counts, or the mark
 * that it is dissolved. Building a Clan reads the record and, if no player belongs to it, brings
 * it up to today. Methods change the Clan, and save puts it back into the world; onMemberMethod
 * does so after an order that has changed something. Posts are numbers, and a smaller one ranks
 * higher.
 */
#include "standin/legion/Clan.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "rules/AwardType.h"
#include "rules/Chat.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/chat/Chat.h"

namespace legion {

using namespace Legion;

namespace {
constexpr const char* kComputersClans[][2] = {
    {"IronVanguard", "钢铁先锋"}, {"RedDawn", "赤色黎明"},    {"Thunderhead", "雷霆军团"}, {"DesertRats", "沙漠之鼠"},
    {"NorthStar", "北极星"},      {"Wolfpack", "狼群"},       {"OldGuard", "老近卫军"},    {"Stormline", "风暴前线"},
    {"BlackAnvil", "黑铁砧"},     {"Trailblazers", "开路者"}, {"NightWatch", "守夜人"},    {"Bulwark", "铜墙铁壁"},
    {"Mudlarks", "泥地云雀"},     {"LongBarrels", "长炮管"},  {"Firebrands", "烽火连"},    {"SteelRain", "钢雨"},
    {"Pathfinders", "探路者"},    {"Hedgehogs", "刺猬营"},    {"LastDitch", "最后防线"},   {"Greenhorns", "新兵之家"},
    {"RustyTracks", "锈履带"},    {"TeaBreak", "战地茶会"},   {"Stragglers", "后来居上"},  {"Campfire", "篝火"}};
// seeded() looks up the names by id - 1, so there must be a pair for each id up to kSeeded.
static_assert(kSeeded == std::size(kComputersClans));

// The age of a computer's clan. The lower its id, the older, larger and stronger it is. A player's new clan can
// overtake all but the oldest.
int64_t ageOf(int64_t id) { return kSeeded + 1 - id; }
int64_t firstSizeOf(int64_t id) { return std::min(kMostMembers, 4 + 2 * ageOf(id)); }

// The commander whom the computer's clan has taken in as its `number`th member. Of those who belong to it on the
// world's first day the earliest are the strongest; those who join later are stronger still.
int64_t recruitOf(int64_t id, int64_t number) {
  const int64_t age = ageOf(id), count = firstSizeOf(id);
  // With age 1 and six first members, the first has level 28 + 0 + 5 / 2 = 30, the sixth 28, and
  // the seventh, who joins later, 28 + 6 / 2 = 31.
  const int64_t level = 28 + age * age * age / 300 + (number <= count ? count - number : number - 1) / 2;
  // Two recruits in a row have the same level, so the second argument must tell them apart.
  return battle::computerHeldOfLevel(level, id + kSeeded * (number % 2));
}

// A computer's clan, as it is on the world's first day.
Value seeded(const Game& game, int64_t id) {
  if (id < 1 || id > kSeeded) return {};
  const int64_t age = ageOf(id), count = firstSizeOf(id);
  Value clan = Value::record({{"id", id},
                              {"name", game.say(kComputersClans[id - 1][0], kComputersClans[id - 1][1])},
                              {"level", 1 + age * 3 / 2},
                              {"exp", 37 * age * age},
                              {"notice", ""}});
  // Each first member has a post of his own, and contributions fall with it: at age 1 with six
  // members from 60 down to 10.
  for (int64_t post = 1; post <= count; ++post)
    clan["members"][std::to_string(recruitOf(id, post))] =
        Value::record({{"post", post}, {"contribution", 10 * age * (count + 1 - post)}});
  return clan;
}

// The computer's clans grow from the day on which the first commander in the records joined. In a
// world without commanders that is today, so nothing has grown yet.
int64_t firstDayOf(const World& world) {
  return world.commanders.empty() ? today() : dayOf(world.commanders.begin()->second["joined"].whole(worldTime()));
}

// Each clan has good and bad months, in a rhythm of its own: in good ones it works harder and has more members than at
// first, in bad ones fewer. A Fortune is what has come of that by a certain day.
struct Fortune {
  double daysOfWork;
  double recruits;  // gained or lost, as a share of the clan's first size
};
Fortune fortuneOf(int64_t id, int64_t day) {
  constexpr double kMostRecruits = 0.2;
  // A full cycle of good and bad months lasts 90 to 209 days, 121 for clan 1; divided by 2 pi it
  // fits the sine.
  const double rhythm = double(90 + id * 31 % 120) / (2 * std::numbers::pi);
  // The first term grows by 1 + sin(day / rhythm) a day, so work varies between none and double
  // but is never undone. The second follows the same sine, so clans are largest when they work
  // hardest.
  return {day - rhythm * std::cos(day / rhythm), kMostRecruits * std::sin(day / rhythm)};
}

// A stored record counts first. A stored value that is no record marks a dissolved clan, which
// yields nothing; only an id with nothing stored is derived.
Value recordOf(const Game& game, int64_t id) {
  const Value& stored = game.world.shared["legions"][id];
  return stored.exists() ? (stored.isRecord() ? stored : Value()) : seeded(game, id);
}

// Level counts first, then experience; of equals the clan with the lower id is better, so no two
// clans tie.
auto meritOf(const Clan& clan) { return std::tuple(clan.level(), clan["exp"].whole(), -clan.id()); }
int64_t lastId(const Game& game) { return game.world.shared["last legion"].whole(kSeeded); }
}  // namespace

Clan::Clan(Game& game, int64_t id) : Value(recordOf(game, id)), game_(&game) {
  if (exists() && !hasPlayers()) passDays();
}

// Brings a clan without players up to date, from the day of its record to today. Growth is reckoned from the clan's
// first size, so the result doesn't depend on how often this is done.
void Clan::passDays() {
  constexpr double kDailyExp = 50;  // that each member earns for the clan
  constexpr int64_t kFewest = 4;
  // A clan that a player founded has no derived first size, so its present size stands in.
  const int64_t day = (*this)["day"].whole(firstDayOf(game_->world)), size = (*this)["members"].size(),
                firstSize = id() <= kSeeded ? firstSizeOf(id()) : size;
  if (day >= today()) return;
  const Fortune before = fortuneOf(id(), day), now = fortuneOf(id(), today());
  learn(std::llround(kDailyExp * firstSize * (now.daysOfWork - before.daysOfWork)));

  const auto sizeWith = [&](const Fortune& fortune) {
    return std::min<int64_t>(kMostMembers, firstSize + std::llround(firstSize * fortune.recruits));
  };
  // Only the change in fortune is applied, so members gained or lost in other ways still count: if
  // the size by fortune falls from 20 to 16, a clan of 22 goes to 18. Bad months leave at least
  // four members, but a smaller clan isn't filled up to that.
  const int64_t target =
      std::clamp<int64_t>(size + sizeWith(now) - sizeWith(before), std::min(size, kFewest), kMostMembers);
  // Numbers start at 1 each time and present members are passed over, so those who left earlier
  // come back first. Clans founded by players get no recruits here.
  for (int64_t number = 1; id() <= kSeeded && int64_t((*this)["members"].size()) < target; ++number)
    if (const int64_t kid = recruitOf(id(), number); !postOf(kid))
      (*this)["members"][std::to_string(kid)] = Value::record({{"post", kPrivate}, {"contribution", 0}});
  if (size <= target) return;
  // Sorted by post, the lowest ranks stand last and are the ones who leave.
  const std::vector<int64_t> byPost = members();
  for (int64_t place = target; place < size; ++place) (*this)["members"].remove(std::to_string(byPost[place]));
}

Clan Clan::found(Game& game, Commander& founder, const std::string& name) {
  const int64_t id = lastId(game) + 1;
  game.world.shared["last legion"] = id;
  // The record must be stored before the Clan is built, as the constructor reads it.
  game.world.shared["legions"][std::to_string(id)] =
      Value::record({{"id", id}, {"name", name}, {"level", 1}, {"exp", 0}, {"notice", ""}, {"create_t", worldTime()}});
  Clan clan(game, id);
  clan.admit(founder.id());
  clan.appoint(founder.id(), kCommander);
  clan.save();
  return clan;
}

// Saves the clan. One without members is dissolved: a mark takes its place, so that it is not derived again.
void Clan::save() const {
  Value kept = *this;
  // passDays starts from this day the next time, so growth that is already in the record isn't
  // added twice.
  kept["day"] = today();
  game_->world.shared["legions"][std::to_string(id())] = kept["members"].size() ? kept : Value(false);
}

// Experience counts within a level: if a level needs 100, then 250 points there leave 150 for the
// next. At the last level it stops at what that level's row asks for.
void Clan::learn(int64_t experience) {
  const Value& levels = table("legion_level");
  int64_t reached = level(), exp = (*this)["exp"].whole() + experience;
  while (levels[reached + 1].exists() && exp >= levels[reached]["exp"].whole()) exp -= levels[reached++]["exp"].whole();
  (*this)["level"] = reached;
  (*this)["exp"] = std::min(exp, levels[reached]["exp"].whole());
}

Value Clan::info() const { return info(ranking(*game_)); }

// The ranking may hold an earlier state of this clan, so its own entry is skipped and the others
// are compared with the present state.
Value Clan::info(const std::vector<Clan>& ranking) const {
  const auto isBetter = [this](const Clan& other) { return other.id() != id() && meritOf(other) > meritOf(*this); };
  Value info = Value::record({{"boss_kid", holderOf(kCommander)},
                              {"boss_name", personOf(*game_, holderOf(kCommander))["name"]},
                              {"user_count", (*this)["members"].size()},
                              {"user_max", kMostMembers},
                              {"create_t", (*this)["create_t"].whole()},
                              {"rank", 1 + std::ranges::count_if(ranking, isBetter)}});
  for (const char* field : {"id", "name", "level", "exp"}) info[field] = (*this)[field];
  if (!(*this)["notice"].text().empty()) info["notice"] = (*this)["notice"];
  return info;
}

std::vector<int64_t> Clan::members() const {
  std::vector<int64_t> kids;
  for (const auto& [kid, member] : (*this)["members"].fields()) kids.push_back(Value(kid).whole());
  std::ranges::stable_sort(kids, {}, [this](int64_t kid) { return postOf(kid); });
  return kids;
}

bool Clan::hasPlayers() const {
  for (const auto& [kid, member] : (*this)["members"].fields())
    if (!isComputerHeld(Value(kid).whole())) return true;
  return false;
}

// Returns 0 for a vacant post. Where several share a post, as privates do, it finds just the
// first.
int64_t Clan::holderOf(int64_t post) const {
  for (const auto& [kid, member] : (*this)["members"].fields())
    if (member["post"].whole() == post) return Value(kid).whole();
  return 0;
}

void Clan::appoint(int64_t kid, int64_t post) {
  // On a promotion the two swap posts. If a member goes down from 2 to 4, the holder of 4 gets the
  // next vacant post from 5 on, or becomes a private.
  if (const int64_t holder = holderOf(post)) {
    int64_t next = postOf(kid);
    if (next < post) {  // whoever is displaced by a demoted member doesn't get that member's higher post
      next = post;
      while (next < kPrivate && holderOf(next)) ++next;
    }
    (*this)["members"][std::to_string(holder)]["post"] = next;
  }
  (*this)["members"][std::to_string(kid)]["post"] = post;
}

void Clan::admit(int64_t kid) {
  const std::string key = std::to_string(kid);
  // Joining one clan withdraws his applications to all others. Those clans are saved here, while
  // this one is left to the caller.
  for (Clan& other : ranking(*game_))
    if (other["applicants"][kid].exists()) other["applicants"].remove(key), other.save();
  (*this)["applicants"].remove(key);
  (*this)["members"][key] = Value::record({{"post", kPrivate}, {"contribution", 0}});
  if (Commander* player = game_->world.find(kid)) {
    (*player)["legion"] = Value::record({{"legion_id", id()}, {"legion_name", (*this)["name"]}});
    (*player)[kMembershipChanged] = true;
    // The deed comes after his own record names the clan, so whatever follows the deed finds him a
    // member.
    player->did(kJoined);
  }
  letComputersHarvest(*this);
  const bool isFounder = (*this)["members"].size() == 1;
  tell(kid, isFounder ? game_->say(" has founded the clan.", "创建了军团。")
                      : game_->say(" has joined the clan.", "加入了军团。"));
}

// The handlers of "leaving clan" see the clan without him and may change it or add awards. The
// caller hands out the awards and saves the clan.
Value Clan::release(int64_t kid) {
  leaveParty(kid);
  (*this)["members"].remove(std::to_string(kid));
  Commander* player = game_->world.find(kid);
  if (!player) return {};
  player->remove("legion");
  (*player)[kMembershipChanged] = true;
  const Value leaving =
      game_->record("leaving clan", *player, Value::record({{"clan", Value(*this)}, {"awards", Value::list()}}));
  // Takes over the handlers' version of the record; game_ stays as it is.
  Value::operator=(leaving["clan"]);
  return leaving["awards"];
}

// A guest merely leaves the party. If the host goes, the party ends: he gets its price back and,
// if he opened it today, may open another. Each removal ends the loop, which runs over these same
// parties.
void Clan::leaveParty(int64_t kid) {
  const std::string key = std::to_string(kid);
  for (const auto& [host, party] : (*this)["parties"].fields()) {
    if (!party["guests"][kid].exists()) continue;
    if (host != key) return (*this)["parties"][host]["guests"].remove(key);
    if (Commander* player = game_->world.find(kid)) {
      const int64_t price = table("legion_party")[party["tag"].whole()]["cost_num"].whole();
      if (price > 0) player->receive(AwardType::DIAMOND, 0, price);
      if (dayOf(party["opened"].whole()) == today()) player->countToday(kPartiesOpened, -1);
    }
    return (*this)["parties"].remove(key);
  }
}

void Clan::tell(int64_t kid, const std::string& news) const {
  chat::tellLegion(*game_, id(), withoutMarkup(personOf(*game_, kid)["name"].text()) + news);
}

Value Clan::standingOf(const Commander& member) const {
  // The client gets the post as user_score. Only a member who may audit is told how many
  // applications wait.
  const int64_t post = postOf(member.id());
  return Value::record({{"legion_id", id()},
                        {"legion_info", info()},
                        {"user_score", post},
                        {"contribution", (*this)["members"][member.id()]["contribution"]},
                        {"is_have_get_award", member.today(kSalaryDrawn) > 0},
                        {"red_apply", canAudit(post) ? (*this)["applicants"].size() : 0}});
}

// For a commander without a clan the result doesn't exist, so callers must check exists().
Clan clanOf(Game& game, const Commander& commander) { return {game, commander["legion"]["legion_id"].whole()}; }

// Goes through the ids and not the stored records, because a computer's clan may not have been
// stored yet.
std::vector<Clan> ranking(Game& game) {
  std::vector<Clan> clans;
  for (int64_t id = 1; id <= lastId(game); ++id)
    if (Clan clan(game, id); clan.exists()) clans.push_back(std::move(clan));
  std::ranges::sort(clans, std::greater(), meritOf);
  return clans;
}

// Stored records are enough here, since a derived clan has no players. A dissolved one has no
// members and drops out.
std::vector<Clan> clansOfPlayers(Game& game) {
  std::vector<Clan> clans;
  for (const auto& [id, stored] : game.world.shared["legions"].fields())
    if (Clan clan(game, Value(id).whole()); clan.hasPlayers()) clans.push_back(std::move(clan));
  return clans;
}

Value personOf(const Game& game, int64_t kid) {
  const auto person = game.lookUp(kid);
  if (!person) return {};
  const int64_t whim = whimOf(kid, today());
  const int64_t lastSeen = game.pushes.isOnline(kid) ? worldTime() : (*person)["last seen"].whole(worldTime());
  // These are seconds since he was last seen, 0 if he is online. For the computer's commanders the
  // square favours short absences: a whim of 500 gives 31250, the highest, 999, gives 124750.
  const int64_t away = isComputerHeld(kid) ? whim * whim / 8 : worldTime() - lastSeen;
  return Value::record({{"kid", kid},
                        {"name", person->nickname()},
                        {"level", person->level()},
                        {"headicon", (*person)["baseinfo"]["headicon"]},
                        {"last_login_t", away}});
}

// The same commander and day always give the same number from 0 to 999: kid 1 on day 0 gives 7919,
// whose square leaves 8680 and then 680.
int64_t whimOf(int64_t kid, int64_t day) {
  const int64_t mixed = (kid * 7919 + day * 104729) % 99991;
  return mixed * mixed % 100003 % 1000;
}

void onMemberMethod(Game& game, const std::string& name, MemberOrder order) {
  game.onMethod(name, [&game, order](Commander& member, const Value& p) {
    Clan clan = clanOf(game, member);
    if (!clan.exists()) return game.refuse(Legion::kInNoClan);
    // The copy is taken before the order runs, so the comparison shows whether the clan needs
    // saving.
    const Value before = clan, reply = order(clan, member, p);
    if (clan != before) clan.save();
    return reply;
  });
}

}  // namespace legion
