// A line of the chat, and how it is written out. Its participants `from` and `to` are records with `id`, `name`,
// `title`, `icon` and `login_name`, which holds the name of their clan.
#pragma once
#include <functional>
#include <optional>

#include "base/Value.h"
#include "engine/RichText.h"

namespace chat {

enum class Channel { World, Legion, Private, Report, System };  // in the order of the tabs
inline constexpr int kChannelCount = 5;
const char* wireName(Channel channel);

struct ChatMessage {
  static std::optional<ChatMessage> read(const Value& record);  // nothing if the chat doesn't have the record's channel

  Channel channel;
  Value from, to, content, combat_id, model_type, param;

  bool belongsTo(Channel tab) const { return tab == Channel::World || tab == channel; }
  bool operator==(const ChatMessage&) const = default;
  bool isFrom(int64_t kid) const { return from["id"].whole(-1) == kid; }
  bool repeats(const ChatMessage& other) const {  // what is told of the participants may have changed in between
    return other.channel == channel && other.isFrom(from["id"].whole(-1)) && other.content == content &&
           other.combat_id == combat_id;
  }
};

bool isBlocked(const Value& user);

// What happens when the player taps a link within a line.
struct Links {
  std::function<void(const Value& user)> onUser;
  std::function<void(const Value& combatId)> onWatch;
  std::function<void(const Value& team)> onJoin;
};

// Writes a line into `row`. Without `links` it is plain words, as in the city's chat strip.
void write(RichText& row, const ChatMessage& message, float fontSize, const Links* links = nullptr);

// Makes one line of what another player has written, with at most `most` characters.
std::string shortened(std::string_view words, int64_t most);
inline constexpr int64_t kLongestName = 20, kLongestContent = 600;

}  // namespace chat
