/*
 * Keeps the chat in step with the push connection. When the socket opens, logIn() introduces the
 * player, and the reply with the history marks him as logged in, which send() requires. From then
 * on handlerMessage() sorts the frames: chat lines go through takeLine() and store() into the
 * lists, broadcasts into the banner's queue, team battles into GroupBattlesModel. Lines of blocked
 * players are stored too and left out only on reading, so unblocking brings them back. Views hear
 * of changes through the dispatched events and then read the model.
 */
#include "chat/ChatModel.h"

#include <algorithm>

#include "account/LoginModel.h"
#include "battle/BattleService.h"
#include "battle/playBattle.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/MainCommand.h"
#include "core/Runtime.h"
#include "core/TextUtil.h"
#include "core/WebSocket.h"
#include "player/UserInfoModel.h"
#include "rules/Chat.h"
#include "rules/modules/Clan.h"

namespace chat {
using player::commander;

namespace {
const account::DistrictEntity* district() { return model<account::LoginModel>().getLastDistrictEntity(); }

Value myself() {
  return Value::record({{"id", int64_t(commander().kid)},
                        {"name", std::string(commander().name)},
                        {"legionName", commander().legionName}});
}

// A private record without a receiver is meant for the player himself. He is filled in, so that
// the line can be written with both participants.
Value addressed(Value record) {
  if (record["channel"].text() == "private" && !record["to"].exists()) record["to"] = myself();
  return record;
}

void tell(const Value& message) {
  if (message.exists()) hint(shortened(message.text(), kLongestContent));
}

// Adds to the end and drops the oldest entry once there are more than `most`.
template <class T>
void keep(std::deque<T>& list, T newest, size_t most) {
  list.push_back(std::move(newest));
  if (list.size() > most) list.pop_front();
}

// Shows the battle of the player's team. Currencies only come with replies, never with a push. So the event DOUBT makes
// the client ask the server for all that the player holds.
void showBattle(const Value& push) {
  EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
  MainCommand::viewRedirectByModuleType(ModuleType::WAR_GROUP,
                                        Value::record({{"battle", push["battle"]}, {"award", push["award"]}}));
}
}  // namespace

// Team data takes precedence: the type is looked at only if the push has none. Both ends of a team
// reset the status, but `team_info` keeps its last value, so `status` tells whether it still
// holds.
void GroupBattlesModel::updateTeam(const Value& push) {
  constexpr int64_t kDisbanded = 400, kFought = 500;
  const int64_t type = push["type"].whole();
  if (push["team_info"].exists()) {
    team_info = push["team_info"];
    status = 1;
  } else if (type == kDisbanded || type == kFought) {
    status = 0;
    if (type == kFought) showBattle(push);
  }
}

void GroupBattlesService::get(Answer answer) {
  const auto take = [](const Value& reply) { model<GroupBattlesModel>().scene_list = reply["scene_list"]; };
  Http::ask("Groupbattles.get", Value::record(), take, std::move(answer));
}

void GroupBattlesService::joinTeam2(const Value& team, Answer answer) {
  Http::send("Groupbattles.join_team",
             Value::record({{"team_name", team["team_name"]}, {"scene_id", team["scene_id"]}}), {}, std::move(answer));
}

ChatModel::ChatModel() {
  EventUtil::add(WebSocket::EVENT_OPEN, life(), [this](const Value&) { logIn(); });
  // A frame that can't be parsed becomes an empty value. Its code isn't "OK", so handlerMessage()
  // goes no further with it.
  EventUtil::add(WebSocket::EVENT_MESSAGE, life(),
                 [this](const Value& frame) { handlerMessage(Value::parse(frame.text()).value_or(Value())); });
  EventUtil::add(WebSocket::EVENT_CLOSE, life(), [this](const Value&) {
    isLoggedIn_ = false;
    EventUtil::dispatch(CLOSE);
  });
  // The login tells the server the player's clan. So a new clan needs a new login, whose history brings its lines.
  EventUtil::add(Runtime::TIMER_UPDATE, life(), [this](const Value&) {
    if (isLoggedIn_ && toldLegionId_ != commander().legionId) logIn();
  });
}

void ChatModel::connect() {
  if (dru.webSocket && district()) dru.webSocket->connect(district()->socket_host, district()->socket_port);
}

void ChatModel::logIn() {
  if (!district()) return;
  // This must come before `toldLegionId_` is overwritten below, as the comparison needs the former
  // clan.
  if (toldLegionId_ != commander().legionId)  // what the former clan has said stays there
    for (auto& list : lines_) std::erase_if(list, [](const auto& line) { return line.channel == Channel::Legion; });
  Value p = myself();
  p["icon"] = std::string(commander().headicon);
  p["sec"] = district()->index;
  // Noted at once and not when the reply comes. Otherwise the timer would see the difference at
  // each update until then, and log in again each time.
  p["legionId"] = toldLegionId_ = commander().legionId;
  p["cid"] = login().cid;
  p["sign"] = login().sign;
  dru.webSocket->send(Value::record({{"m", "Index.login"}, {"p", p}}));
}

bool ChatModel::send(const Draft& line) {
  const auto& [words, channel, recipient] = line;
  if (!isLoggedIn_) return false;
  Value p = Value::record({{"channel", wireName(channel)}, {"content", withoutMarkup(words)}});
  p["legionName"] = commander().legionName;
  if (channel == Channel::Private) {
    // A receiver whose name was typed has no id, so the server gets the name alone.
    if (recipient["id"].exists()) p["to_id"] = recipient["id"];
    p["name"] = recipient["name"];
  }
  dru.webSocket->send(Value::record({{"m", "Index.message"}, {"p", p}}));
  model<Drafts>().sent = line;
  // Forgets an earlier private line, or the refusal of a public one would remove it from the
  // lists.
  whisper_.reset();
  if (channel == Channel::Private) {
    // Takes the content from `p`, where the markup is already gone, so that repeats() can match
    // this line with its copy in the history.
    const Value record =
        Value::record({{"channel", p["channel"]}, {"from", myself()}, {"to", recipient}, {"content", p["content"]}});
    whisper_ = ChatMessage::read(record);
    takeLine(record);
  }
  return true;
}

// Any code but "OK" is a refusal: its message is shown and nothing else is read from the frame.
// Only a refused chat line has something to undo.
void ChatModel::handlerMessage(const Value& frame) {
  const std::string kind = frame["m"].text();
  if (frame["code"].text() != "OK") {
    tell(frame["msg"]);
    if (kind == "Index.message") {
      // Must precede the event, as the view fills its box from the draft that takeBack() restores.
      takeBack();
      EventUtil::dispatch(REFUSED);
    }
    return;
  }
  if (kind == "Index.login") return takeHistory(frame["history"]);
  if (kind == "Index.message") return takeLine(frame["data"]);

  const Value& push = frame["data"]["content"];
  if (kind == "Groupbattles.group_battles_list")
    model<GroupBattlesModel>().scene_list = push["scene_list"];
  else if (kind == "Groupbattles.group_battles_team_info")
    model<GroupBattlesModel>().updateTeam(push);
  else
    return;
  tell(push["msg"]);
  EventUtil::dispatch(EventUtil::GROUP_BATTLES);
}

// Adds the lines that the player has missed. The history also holds lines that he has heard, but some servers keep no
// private ones.
void ChatModel::takeHistory(const Value& newestFirst) {
  isLoggedIn_ = true;
  EventUtil::dispatch(OPEN);
  // Each line of the history uses up one heard copy. If the player has heard "hi" once and the
  // history holds it twice from the same sender, the first is skipped and the second stored. A
  // copy of the lists is needed, since store() adds to `lines_` meanwhile and new lines mustn't
  // count as heard.
  auto heard = lines_;
  // Runs from the end, the oldest line, so that the lists stay in order of time.
  for (int64_t i = newestFirst.isList() ? newestFirst.size() : 0; i-- > 0;) {
    const auto line = ChatMessage::read(addressed(newestFirst[i]));
    if (!line) continue;
    auto& former = heard[int(line->channel)];
    const auto known = std::ranges::find_if(former, [&](const ChatMessage& other) { return other.repeats(*line); });
    if (known == former.end())
      store(*line);
    else
      former.erase(known);
  }
  EventUtil::dispatch(MESSAGE);
}

void ChatModel::takeLine(Value record) {
  record = addressed(record);
  const std::string channel = record["channel"].text();
  const auto line = ChatMessage::read(record);
  // A "broadcast" isn't a channel of the chat, so read() gives nothing for it. It goes to the
  // banner alone, while a "system_broadcast" goes to the banner and becomes a line.
  if (channel != "broadcast" && !line) return;
  const bool isForBanner = channel == "system_broadcast" || (channel == "broadcast" && !isBlocked(record["from"]));
  if (isForBanner && record["content"].isText()) keep(broadcasts_, record["content"].text(), kShown);
  if (line) store(*line);
  EventUtil::dispatch(MESSAGE, record);
}

// A clan's line goes into the world's list and the clan's own, a world line only into the world's.
// Each list drops its oldest lines by itself, so a busy world channel doesn't push lines out of
// the others.
void ChatModel::store(const ChatMessage& line) {
  for (int list = 0; list < kChannelCount; ++list)
    if (line.belongsTo(Channel(list))) keep(lines_[list], line, kKept);
}

// The server has refused to pass the last line on. A private one, which is shown already, goes.
void ChatModel::takeBack() {
  auto& drafts = model<Drafts>();
  // Words that the player has begun since then are kept, and the refused line isn't restored.
  if (drafts.unfinished.words.empty()) drafts.unfinished = drafts.sent;
  if (!whisper_) return;
  // Searches from the newest line back, so that an equal line sent earlier stays. A private line
  // stands in two lists, the world's and its own.
  for (auto& list : lines_)
    if (const auto line = std::find(list.rbegin(), list.rend(), *whisper_); line != list.rend())
      list.erase(std::next(line).base());
  whisper_.reset();
  EventUtil::dispatch(MESSAGE);
}

// Blocked lines don't use up the count: of A, B and C with B blocked, the latest two are A and C.
// They are gathered from the newest back, then turned round.
std::vector<ChatMessage> ChatModel::latest(Channel channel, size_t count) const {
  std::vector<ChatMessage> found;
  const auto& lines = lines_[int(channel)];
  for (auto line = lines.rbegin(); line != lines.rend() && found.size() < count; ++line)
    if (!isBlocked(line->from)) found.push_back(*line);
  std::ranges::reverse(found);
  return found;
}

Value ChatModel::latestConfidant() const {
  auto lines = latest(Channel::Private, kKept);
  std::ranges::reverse(lines);
  for (const ChatMessage& line : lines) {
    // In the player's own lines the other one is the receiver, else the sender. If that one has no
    // name or is blocked, an older line decides.
    const Value& other = line.isFrom(commander().kid) ? line.to : line.from;
    if (other["name"].exists() && !isBlocked(other)) return other;
  }
  return {};
}

std::optional<std::string> ChatModel::getBroadcast() {
  if (broadcasts_.empty()) return std::nullopt;
  std::string oldest = std::move(broadcasts_.front());
  broadcasts_.pop_front();
  return oldest;
}

void ChatModel::onBattle(const Value& user, const Life& owner) {
  Http::ask("user.compare", Value::record({{"defKid", user["id"]}}), {},
            {owner, [](const Value& reply) { battle::watchBattle(reply["fight_result"]); }}, battle::kFightToWatch);
}

void ChatModel::onWatchBattle(const Value& combatId, const Life& owner) {
  if (combatId.exists()) battle::BattleService::showCombat(combatId, owner);
}

}  // namespace chat
