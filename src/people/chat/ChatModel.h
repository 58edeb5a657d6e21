// The chat's side of the push connection. It logs in when the connection opens or the player's clan changes, keeps the
// latest lines of each channel and the broadcasts that wait for the banner, and sends what the player says.
#pragma once
#include <array>
#include <deque>
#include <vector>

#include "chat/ChatMessage.h"
#include "core/BaseModel.h"
#include "core/Http.h"

namespace chat {

// The lobby of the battles in teams, as the pushes tell it. After each push EventUtil::GROUP_BATTLES is dispatched.
struct GroupBattlesModel : BaseModel {
  Value scene_list, team_info;
  int64_t status = 0;  // 1 while the player is in a team

  void updateTeam(const Value& push);  // also plays the team's battle if the push brings one
};
namespace GroupBattlesService {
void get(Answer answer);
void joinTeam2(const Value& team, Answer answer);  // by its `team_name` and `scene_id`
}  // namespace GroupBattlesService

// A line that the player writes, and to whom.
struct Draft {
  std::string words;
  Channel channel = Channel::World;
  Value recipient;  // only for the private channel
};

// The line that the player is writing, which is still there when he opens the chat again, and the one that he has sent
// last. If the server refuses that one, he finds it in its place.
struct Drafts : CommanderModel {
  Draft unfinished, sent;
};

class ChatModel : public BaseModel {
 public:
  static constexpr char OPEN[] = "ChatModel_EVENT_OPEN", CLOSE[] = "ChatModel_EVENT_COLSE";
  // Dispatched with the record of a new line; without one when all lines have changed, because the server has sent the
  // history or has refused a line.
  static constexpr char MESSAGE[] = "ChatModel_EVENT_MESSAGE";
  // The server has refused the player's last line. It is his draft again, unless he has begun another one.
  static constexpr char REFUSED[] = "ChatModel_EVENT_REFUSED";
  // The most lines that a tab shows, and that are kept of it. By those that are kept, the chat knows which lines of the
  // server's history the player has heard.
  static constexpr size_t kShown = 200, kKept = 1000;

  ChatModel();
  void connect();
  // Sends a line. A private one appears at once, all others when the server passes them on. Returns false, and does
  // nothing, while the connection is down.
  bool send(const Draft& line);

  // The latest lines, the oldest of them first, without those of blocked players. The world channel has the lines of
  // all channels.
  std::vector<ChatMessage> latest(Channel channel, size_t count) const;
  Value latestConfidant() const;  // the other participant of the latest private line; empty if there is none
  std::optional<std::string> getBroadcast();  // removes the oldest broadcast that waits, and returns it

  static void onBattle(const Value& user, const Life& owner);  // plays a friendly battle against another player
  static void onWatchBattle(const Value& combatId, const Life& owner);

 private:
  void logIn();
  void handlerMessage(const Value& frame);
  void takeHistory(const Value& newestFirst);
  void takeLine(Value record);
  void store(const ChatMessage& line);
  void takeBack();

  std::array<std::deque<ChatMessage>, kChannelCount> lines_;
  std::deque<std::string> broadcasts_;
  std::optional<ChatMessage> whisper_;  // the player's last line, if it was a private one
  bool isLoggedIn_ = false;
  int64_t toldLegionId_ = 0;
};

}  // namespace chat
