// The chat's end of the push line: logs in whenever that opens or his clan changes, keeps the latest lines of each
// channel and the broadcasts that wait for the banner, and sends what the player says.
#pragma once
#include <array>
#include <deque>
#include <vector>

#include "chat/ChatMessage.h"
#include "core/BaseModel.h"
#include "core/Http.h"

namespace chat {

// What the pushes tell of the group-battle lobby; EventUtil::GROUP_BATTLES follows each.
struct GroupBattlesModel : BaseModel {
  Value scene_list, team_info;
  int64_t status = 0;  // 1 while he is in a team

  void updateTeam(const Value& push);  // which may tell that the team has fought
};
namespace GroupBattlesService {
void get(Answer answer);
void joinTeam2(const Value& team, Answer answer);  // by its `team_name` and `scene_id`
}  // namespace GroupBattlesService

class ChatModel : public BaseModel {
 public:
  static constexpr char OPEN[] = "ChatModel_EVENT_OPEN", CLOSE[] = "ChatModel_EVENT_COLSE";
  // With the record of a new line; with nothing when a history has replaced all lines, or a refused one has gone.
  static constexpr char MESSAGE[] = "ChatModel_EVENT_MESSAGE";
  static constexpr char REFUSED[] = "ChatModel_EVENT_REFUSED";  // what he has said last
  static constexpr size_t kKept = 200;                          // of each channel

  // What he is writing, and to whom. It outlasts the screen, so that a line that he has begun is there when he comes
  // back.
  struct Draft {
    std::string words;
    Channel channel = Channel::World;
    Value recipient;  // on the private channel
  };
  Draft draft;

  ChatModel();
  void connect();
  // The recipient counts on the private channel only. What is said there is heard at once, the rest when the server
  // passes it on. False while the line is down: then nothing has happened.
  bool send(const Draft& line);

  // Oldest first, and none of a blocked player. The world's are those of all channels.
  std::vector<ChatMessage> latest(Channel channel, size_t count) const;
  Value latestConfidant() const;              // the other one in the latest private line, or nobody
  std::optional<std::string> getBroadcast();  // takes the oldest that waits

  static void onBattle(const Value& user, const Life& owner);  // a friendly one
  static void onWatchBattle(const Value& combatId, const Life& owner);

 private:
  void logIn();
  void handlerMessage(const Value& frame);
  void takeHistory(const Value& newestFirst);
  void takeLine(Value record);
  void store(const Value& record);
  void takeBack();

  std::array<std::deque<ChatMessage>, kChannelCount> lines_;
  std::deque<std::string> broadcasts_;
  std::optional<ChatMessage> whisper_;  // what he has said last, if in private
  bool isLoggedIn_ = false;
  int64_t toldLegionId_ = 0;
};

}  // namespace chat
