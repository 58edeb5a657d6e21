#include "standin/chat/Chat.h"

#include <algorithm>
#include <set>

#include "rules/Chat.h"
#include "rules/ErrorCode.h"
#include "standin/Latest.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Dice.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/chat/SmallTalk.h"

namespace chat {
namespace {
// Kept in the world: `rooms`, the count of lines `said`, `quiet until`, and when each `small talk` was last made.
constexpr std::string_view kChat = "chat";
constexpr int64_t kKeptLines = 30, kKeptReports = 5, kLongestLine = 500;
constexpr int64_t kQuietAfterLogin = 300;  // seconds without small talk, for the player has the history to read

int64_t legionOf(const Commander& commander) { return commander["legion"]["legion_id"].whole(); }
std::string legionRoom(int64_t id) { return "legion " + std::to_string(id); }
std::string privateRoom(int64_t id) { return "private " + std::to_string(id); }

Value userOf(const Commander& commander) {
  Value user = Value::record(
      {{"id", commander.id()}, {"name", commander.nickname()}, {"icon", commander["baseinfo"]["headicon"]}});
  if (legionOf(commander)) user["login_name"] = commander["legion"]["legion_name"];
  return user;
}

Value lineOf(const std::string& channel, const Commander& speaker, const Value& content) {
  return Value::record({{"channel", channel}, {"from", userOf(speaker)}, {"content", content}});
}

Value frameOf(const Value& line) { return Value::record({{"m", "Index.message"}, {"code", "OK"}, {"data", line}}); }

void record(Game& game, const std::string& room, Value line) {
  Value& shared = game.world.shared;
  const int64_t number = shared[kChat]["said"].whole() + 1;
  shared[kChat]["said"] = number;
  line["number"] = number;
  const auto speakerOf = [](const Value& said) { return said["from"]["id"].whole(); };  // 0: the game itself
  shared[kChat]["rooms"][room] = headedBy(line, shared[kChat]["rooms"][room], kKeptLines, speakerOf);
}

void post(Game& game, const std::string& room, const Value& line) {
  record(game, room, line);
  game.pushes.toChannel(room.starts_with("legion") ? room : "world", frameOf(line));
}

Value historyOf(const Game& game, const Commander& commander) {
  std::vector<Value> lines;
  const std::string rooms[] = {"world", "report", "system", legionRoom(legionOf(commander)),
                               privateRoom(commander.id())};
  for (const std::string& room : rooms)
    for (const Value& line : game.world.shared[kChat]["rooms"][room].items()) lines.push_back(line);
  std::ranges::sort(lines, std::greater(), [](const Value& line) { return line["number"].whole(); });
  Value history = Value::list();
  for (const Value& line : lines) history.add(line);
  return history;
}

// A line of small talk by one of the computer's commanders, which nobody has heard for a day; empty when all have been
// said.
Value smallTalk(Game& game) {
  Value& shared = game.world.shared;
  const Value made = shared[kChat]["small talk"];
  std::vector<size_t> unheard;
  for (size_t number = 0; number < std::size(kSmallTalk); ++number)
    if (const Value& last = made[std::to_string(number)];
        !last.exists() || std::abs(worldTime() - last.whole()) >= kDay)
      unheard.push_back(number);
  if (unheard.empty()) return {};
  battle::Dice dice(shared[kChat]["said"].whole());
  const size_t chosen = dice.pick(unheard);
  shared[kChat]["small talk"][std::to_string(chosen)] = worldTime();
  const auto speaker =
      game.lookUp(battle::computerHeldOfLevel(10 + 5 * dice.below(5), dice.below(battle::kComputerHeldOfEachLevel)));
  return lineOf("world", *speaker, game.say(kSmallTalk[chosen].first, kSmallTalk[chosen].second));
}

std::optional<Commander> recipientOf(Game& game, const Value& p) {
  return game.lookUp(p["to_id"].exists() ? p["to_id"].whole() : battle::commanderNamed(game, p["name"].text()));
}

// Sends a private line. The histories of the speaker and of the recipient keep it; its `to` names the recipient, whom
// the speaker may have chosen by typing a name. Only the recipient gets a push, for the speaker's client shows his own
// words by itself. A recipient who has blocked the speaker gets neither.
Value whisper(Game& game, const Commander& speaker, Value line, const Value& p) {
  const auto recipient = recipientOf(game, p);
  if (!recipient) return game.refuse(Refusal::kNoSuchCommander);
  line["to"] = userOf(*recipient);
  const bool isBlocked = (*recipient)["blacklist"][speaker.id()].flag();
  for (const int64_t id : std::set{speaker.id(), recipient->id()}) {
    if (id < kFirstPlayerId || (id != speaker.id() && isBlocked)) continue;
    record(game, privateRoom(id), line);
    if (id != speaker.id()) game.pushes.toCommander(id, frameOf(line));
  }
  return {};
}
// How the chat tells of a shared fight, by the fight's type: the row of fight_report_share, and the details that fill
// its texts, after the name of whoever has shared it.
struct Story {
  int64_t fightType, row;
  std::vector<const char*> whenWon, whenLost;
};
const Story kStories[] = {{FightType::CAMPAIGN, 1, {"place"}, {"place"}},
                          {FightType::ARENA, 3, {"enemy"}, {"enemy"}},
                          {FightType::MINE, 4, {"place", "enemy", "silver"}, {"enemy", "place"}},
                          {FightType::FRIENDLY, 6, {"enemy"}, {"enemy"}},
                          {FightType::EXPEDITION, 8, {"place"}, {"place"}},
                          {FightType::CLASSIC, 9, {"place"}, {"place"}},
                          {FightType::INVASION, 10, {"enemy"}, {"enemy"}}};
const Story kPromotion{FightType::FRIENDLY, 5, {"enemy", "post"}, {"enemy"}};

std::string storyOf(const Game& game, const Commander& commander, const Value& told) {
  const Story* story = std::ranges::find(kStories, told["fight_type"].whole(), &Story::fightType);
  if (told["post"].exists()) story = &kPromotion;
  const auto verdict = battle::Verdict(told["is_win"].whole());
  const std::string enemy = withoutMarkup(told["enemy"].text());
  if (verdict == battle::Verdict::Draw || story == std::end(kStories))
    return game.say("& has fought #1&", "&迎战了#1&") + enemy + "#10";
  const bool isWon = verdict == battle::Verdict::Victory;
  std::vector<Value> values{withoutMarkup(commander.nickname())};
  for (const char* name : isWon ? story->whenWon : story->whenLost)
    values.emplace_back(withoutMarkup(told[name].text()));
  const auto fill = [&](std::string column) {
    constexpr std::string_view kTeller = "&%s0#10";  // names the sharer, whom the client shows before the line anyway
    std::string words = table("fight_report_share")[story->row][column].text();
    if (words.starts_with(kTeller)) words.erase(0, kTeller.size());
    return fillInNumbered(words, values);
  };
  const std::string column = isWon ? "win_content" : "fail_content";
  return game.say(fill(column), fill(column + "_cn"));
}
}  // namespace

void announce(Game& game, int64_t id, const std::vector<std::string>& values) {
  const Value& row = table("broadcast")[id];
  std::vector<Value> plain;
  for (const std::string& value : values) plain.emplace_back(withoutMarkup(value));
  const std::string content = fillInNumbered(game.say(row["content"].text(), row["content_cn"].text()), plain);
  // An announcement that is made again and again stays only once in the history.
  Value others = Value::list();
  for (const Value& line : game.world.shared[kChat]["rooms"]["system"].items())
    if (line["content"].text() != content) others.add(line);
  game.world.shared[kChat]["rooms"]["system"] = others;
  post(game, "system", Value::record({{"channel", row["channel"]}, {"content", content}}));
}

void tellLegion(Game& game, int64_t legionId, const std::string& markup) {
  post(game, legionRoom(legionId), Value::record({{"channel", "legion"}, {"content", markup}}));
}

Value logIn(Game& game, int64_t& speaker, const Value& p) {
  const Commander* commander = game.world.loggedIn(p["cid"].text(), p["sign"].text());
  if (!commander || commander->id() != p["id"].whole())
    return game.refuse(ErrorCode::LOGIN_LAPSED, "Log in again to chat.", "请重新登录后再聊天。");
  speaker = commander->id();
  game.world.shared[kChat]["quiet until"] = worldTime() + kQuietAfterLogin;
  // The chat of a new world begins with some small talk, so that the first player doesn't find it empty.
  while (game.world.shared[kChat]["said"].whole() < 3) record(game, "world", smallTalk(game));
  return Value::record({{"m", "Index.login"}, {"code", "OK"}, {"history", historyOf(game, *commander)}});
}

Value speak(Game& game, const Commander* speaker, const Value& p) {
  if (!speaker) return game.refuse(ErrorCode::LOGIN_LAPSED, "Log in again to chat.", "请重新登录后再聊天。");
  const std::string channel = p["channel"].text(), words = p["content"].text();
  if (words.empty()) return game.refuse("Type your message first.", "请输入聊天内容。");
  const int64_t length = std::min<int64_t>(characterCount(words), kLongestLine);
  const Value line = lineOf(channel, *speaker, withoutMarkup(substring(words, 1, length)));
  if (channel == "private") return whisper(game, *speaker, line, p);
  if (channel == "world")
    post(game, "world", line);
  else if (channel == "legion" && legionOf(*speaker))
    post(game, legionRoom(legionOf(*speaker)), line);
  else
    return game.refuse("You can't speak in this channel.", "你不能在该频道发言。");
  return {};
}

void tellChannels(Commander& commander, Value& channels) {
  if (legionOf(commander)) channels[legionRoom(legionOf(commander))] = true;
}

void report(Game& game, Commander& commander, const Deed& shared) {
  const Value& told = shared.details;
  const std::string room = told["post"].exists() ? legionRoom(legionOf(commander)) : "report";
  // A fight isn't told twice, and each commander's reports stay only up to kKeptReports, or he could push all others
  // out of the channel.
  Value kept = Value::list();
  int64_t own = 1;  // the commander's reports, with the new one
  for (const Value& posted : game.world.shared[kChat]["rooms"][room].items()) {
    if (posted["combat_id"] == told["combat_id"]) return;
    const bool isOwn = posted["combat_id"].exists() && posted["from"]["id"].whole() == commander.id();
    if (!isOwn || ++own <= kKeptReports) kept.add(posted);
  }
  game.world.shared[kChat]["rooms"][room] = kept;
  Value line = lineOf("report", commander, storyOf(game, commander, told));
  const bool namesEnemy = line["content"].text().find(withoutMarkup(told["enemy"].text())) != std::string::npos;
  const auto enemy = namesEnemy ? recipientOf(game, Value::record({{"name", told["enemy"]}})) : std::nullopt;
  if (enemy) line["to"] = userOf(*enemy);
  line["combat_id"] = told["combat_id"];
  post(game, room, line);
}

Value fightFriend(Game& game, Commander& commander, const Value& p) {
  const auto other = game.lookUp(p["defKid"].whole());
  if (!other || other->id() == commander.id())
    return game.refuse("This commander can't be challenged.", "无法与该指挥官切磋。");
  battle::Fight fight;
  fight.left = battle::sideOf(game, commander);
  fight.right = battle::sideOf(game, *other);
  return Value::record({{"fight_result", battle::engage(commander, fight).record}});
}

bool isTimeToTalk(const Game& game) {
  // While the server makes up for hours in which the machine slept, nobody talks.
  if (worldTime() + kMinute < game.world.shared["calendar"]["latest"].whole()) return false;
  if (worldTime() < game.world.shared[kChat]["quiet until"].whole()) return false;
  return std::ranges::any_of(game.world.commanders, [&](const auto& one) { return game.pushes.isOnline(one.first); });
}

void makeSmallTalk(Game& game) {
  if (const Value line = smallTalk(game); line.exists()) post(game, "world", line);
}

}  // namespace chat
