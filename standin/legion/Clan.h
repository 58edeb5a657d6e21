// A clan. Its members' own records name it in `legion`. The computer's clans are derived from their ids, and kept once
// somebody has changed them. A clan without players grows, shrinks and learns by itself, as the days pass.
//
//   Clan clan = clanOf(game, commander);
//   clan.learn(40);
//   clan.save();
#pragma once
#include "rules/Legion.h"
#include "standin/Game.h"

namespace legion {

// Deeds
inline constexpr std::string_view kJoined = "joined a clan";  // also by founding it
inline constexpr std::string_view kChallengedForPost = "challenged for a post", kHarvested = "harvested the clan farm",
                                  kDonated = "gave to the clan", kThrewDice = "threw the clan's dice",
                                  kFeasted = "sat at a banquet", kEscorted = "escorted for his clan";

inline constexpr int64_t kSeeded = 24;  // how many clans are the computer's; their ids begin at 1

// A clan's record: id, name, level, exp, notice, create_t; `members` (post, contribution) and `applicants`, by their
// ids; `parties`, the banquets, by the ids of their hosts; and the `day` for which all of this holds.
class Clan : public Value {
 public:
  Clan(Game& game, int64_t id);  // exists() is false where there is none
  static Clan found(Game& game, Commander& founder, const std::string& name);
  void save() const;

  int64_t id() const { return (*this)["id"].whole(); }
  int64_t level() const { return (*this)["level"].whole(); }
  void learn(int64_t experience);
  Value info() const;  // as replies tell a clan
  Value info(const std::vector<Clan>& ranking) const;

  std::vector<int64_t> members() const;  // the highest posts first
  bool isFull() const { return int64_t((*this)["members"].size()) >= Legion::kMostMembers; }
  bool hasPlayers() const;
  int64_t postOf(int64_t kid) const { return (*this)["members"][kid]["post"].whole(); }  // 0 for a stranger
  int64_t holderOf(int64_t post) const;                                                  // 0 while it is vacant
  // Gives a member a post. The post's former holder gets the member's old one, unless that is a higher post: then he
  // goes to the next vacant post below.
  void appoint(int64_t kid, int64_t post);
  void admit(int64_t kid);
  // Ends a membership. The result is what the member has earned in the clan and not taken. Features add it to the
  // `awards` of the record "leaving clan" and count it as taken; there they can also change the `clan`.
  Value release(int64_t kid);
  void leaveParty(int64_t kid);  // from a banquet; if he is its host, it is off and its price is refunded

  void tell(int64_t kid, const std::string& news) const;  // in the clan's chat: the member's name, then the news
  Value standingOf(const Commander& member) const;        // the head of a reply: the clan, and the member's place in it
  Game& game() const { return *game_; }

 private:
  void passDays();

  Game* game_;
};

void letComputersHarvest(Clan& clan);  // each of them at most once a day, and only in clans that have a player

Clan clanOf(Game& game, const Commander& commander);
std::vector<Clan> ranking(Game& game);         // all clans, the best first
std::vector<Clan> clansOfPlayers(Game& game);  // only those that have a player
inline bool isComputerHeld(int64_t kid) { return kid < kFirstPlayerId; }
// A commander as lists of people tell him; `last_login_t` says for how many seconds he has been away.
Value personOf(const Game& game, int64_t kid);
int64_t whimOf(int64_t kid, int64_t day);  // by which a computer's commander decides what to do that day: 0 to 999

// Marks a commander who has joined or left a clan, until his client has been told.
inline constexpr char kMembershipChanged[] = "membership changed";
inline constexpr char kSalaryDrawn[] = "clan salary", kPartiesOpened[] = "clan banquets opened";  // daily counters

// Registers a method for members of a clan only. Changes that it makes to the clan are saved.
using MemberOrder = std::function<Value(Clan& clan, Commander& member, const Value& p)>;
void onMemberMethod(Game& game, const std::string& name, MemberOrder order);

void installClub(Game& game);

}  // namespace legion
