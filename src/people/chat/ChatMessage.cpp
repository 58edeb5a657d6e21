/*
 * Turns a chat record from the server into a ChatMessage and writes that as rich text. write()
 * puts the channel's name first, then Writer::body() chooses by channel and model type which
 * participants, words and links follow. Without links, names and linked parts are written as plain
 * words in the same places. Names and contents pass through shortened(), and the number of
 * coloured parts is limited, so a single line can't grow without bound.
 */
#include "chat/ChatMessage.h"

#include <algorithm>

#include "blacklist/BlackModel.h"
#include "core/ColorMarkup.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "player/UserInfoModel.h"
#include "rules/Chat.h"

namespace chat {
namespace {
constexpr TextId kTo = 69008_text, kSays = 69009_text, kWatch = 69010_text, kNothingMore = 69011_text,
                 kJoin = 124502_text;
constexpr Color kWhite{255, 255, 255}, kBeige{216, 197, 157}, kGreen{0, 255, 0};
constexpr int64_t kMostParts = 32;  // parts of one line; each of them makes the row lay out all its words again

struct ChatChannel {
  const char* wireName;
  TextId name;
  Color color;
};
// In the order of the enum Channel, as a channel's number is its index here and read() turns the
// index back into a channel.
constexpr ChatChannel kChannels[kChannelCount] = {{"world", 69013_text, {255, 225, 26}},
                                                  {"legion", 69014_text, {119, 196, 211}},
                                                  {"private", 69015_text, {185, 71, 217}},
                                                  {"report", 69016_text, {255, 137, 0}},
                                                  {"system", 69017_text, {242, 48, 5}}};

// Reads a colour such as "255,137,0". Without exactly three parts, as when a part of the content
// names no colour, it is white. Each part is clamped, so "300,0,10" gives 255, 0, 10.
Color colorOf(const std::string& redGreenBlue) {
  const auto parts = split(redGreenBlue, ",");
  if (parts.size() != 3) return kWhite;
  const auto part = [&](int index) { return uint8_t(std::clamp<int64_t>(Value(parts[index]).whole(), 0, 255)); };
  return {part(0), part(1), part(2)};
}

struct Writer {
  RichText& row;
  float fontSize;
  const Links* links;

  void plain(std::string_view words, Color color = kWhite) { row.add(words, {.size = fontSize, .color = color}); }

  void link(const char* name, const std::string& words, Color color, std::function<void()> action) {
    auto label = make<Label>(words, TextStyle{.size = fontSize, .color = color, .outline = 1});
    label->name = name;
    auto& underline = label->add(make<Sprite>("Resources/chat/line.png"), -1);
    underline.setSize({label->size().width, 16});
    underline.setAnchor({0, 0});
    underline.setTint(color);
    label->setTouchHandler([action](const Touch& touch) {
      // A drag that ends on the link isn't a tap, so scrolling the chat by a link doesn't trigger
      // it.
      if (touch.phase == Touch::Ended && !touch.dragged) action();
    });
    plain(" ");
    row.add(std::move(label));
  }

  void participant(const Value& user) {
    if (!user["name"].exists()) return;
    const std::string name = shortened(user["name"].text(), kLongestName);
    const int64_t id = user["id"].whole(-1);  // a receiver whose name was typed has no id
    // A missing id reads as -1 and still makes a link, so that the player can answer somebody
    // known by name alone. The player himself and the id 0 stay plain.
    if (links && id != 0 && id != player::commander().kid)
      link("playerLink", name, kBeige, std::bind_front(links->onUser, user));
    else
      plain(" " + name, kBeige);
    if (const std::string title = user["title"].text(); !title.empty())
      plain("(" + shortened(title, kLongestName) + ")");
  }

  void markup(const std::string& words) {
    auto parts = ColorMarkup::read(shortened(words, kLongestContent));
    // Joins surplus parts from the end: of 34, the last goes into the 33rd and that into the 32nd.
    // No words are lost, but the joined ones take on the look of the 32nd part.
    for (; std::ssize(parts) > kMostParts; parts.pop_back()) parts[parts.size() - 2].text += parts.back().text;
    ColorMarkup::add(row, parts, {.size = fontSize});
  }

  // Writes content that is either one text with markup or a list of parts, each a bare string or a
  // record with its own colour. All parts share one allowance: if the first has 500 characters,
  // 100 remain, so a second one of 250 is cut to 100 and ends the loop.
  void content(const Value& content) {
    if (!content.isList()) return markup(content.text("***"));
    int64_t room = kLongestContent;
    for (int64_t i = 0; i < std::min<int64_t>(content.size(), kMostParts) && room > 0; ++i) {
      const Value& part = content[i];
      const std::string words = part.isRecord() ? part["text"].text() : part.text();
      const Color color = colorOf(part["color"].text());
      // A link brings its own space. So a linked part written plainly needs one as well, as does a
      // bare string at the start.
      const bool isLink = part["id"].exists(), standsApart = isLink || (i == 0 && !part.isRecord());
      if (isLink && links)
        link("partLink", shortened(words, kLongestName), color, [] { hint(text(kNothingMore)); });
      else
        plain((standsApart ? " " : "") + shortened(words, room), color);
      room -= int64_t(characterCount(words));
    }
  }

  void speech(const Value& content) { markup(text(kSays) + " " + content.text("***")); }

  // A report of a battle. The other player's name becomes a link where it stands in the sentence, or is added at the
  // end.
  void report(const Value& words, const Value& other) {
    auto parts = ColorMarkup::read(shortened(words.text(), kLongestContent));
    // The name must be a whole part by itself, as when the markup colours it. A name in the middle
    // of a part isn't found, and participant() adds it after the sentence.
    const auto named = std::ranges::find(parts, withoutMarkup(other["name"].text()), &ColorMarkup::Part::text);
    if (!words.isText() || !other["name"].exists() || named == parts.end() || std::ssize(parts) > kMostParts)
      return content(words), participant(other);
    // participant() puts a space before the name. So of "You beat ", "Ann", " today" the first
    // part loses its last space, or there would be two.
    if (std::string* before = named == parts.begin() ? nullptr : &std::prev(named)->text;
        before && before->ends_with(' '))
      before->pop_back();
    ColorMarkup::add(row, {parts.begin(), named}, {.size = fontSize});
    participant(other);
    ColorMarkup::add(row, {std::next(named), parts.end()}, {.size = fontSize});
  }

  // The private and report channels are decided first, whatever the model type. In the other
  // channels, a line with a model type other than "group_battles" gets nothing after the channel's
  // name.
  void body(const ChatMessage& line) {
    if (line.channel == Channel::Private) {
      participant(line.from);
      if (line.to["name"].exists()) markup(text(kTo)), participant(line.to);
      speech(line.content);
    } else if (line.channel == Channel::Report) {
      participant(line.from);
      report(line.content, line.to);
      if (links) link("watchLink", text(kWatch), kGreen, std::bind_front(links->onWatch, line.combat_id));
    } else if (line.model_type.text() == "group_battles") {
      content(line.content);
      if (links) link("joinLink", text(kJoin), kGreen, std::bind_front(links->onJoin, line.param));
    } else if (!line.model_type.exists()) {
      participant(line.from);
      // A clan's line without a sender, like a system line, has nobody who speaks. So it goes to
      // content(), which also takes lists of parts, and not to speech().
      const bool isSpoken = line.channel == Channel::World || (line.channel == Channel::Legion && line.from.exists());
      isSpoken ? speech(line.content) : content(line.content);
    }
  }
};
}  // namespace

const char* wireName(Channel channel) { return kChannels[int(channel)].wireName; }

std::optional<ChatMessage> ChatMessage::read(const Value& record) {
  std::string name = record["channel"].text();
  // A system broadcast crosses the banner, but as a line of the chat it belongs to the system
  // channel.
  if (name == "system_broadcast") name = "system";
  const auto found = std::ranges::find(kChannels, name, &ChatChannel::wireName);
  if (found == std::end(kChannels)) return std::nullopt;
  return ChatMessage{.channel = Channel(found - kChannels),
                     .from = record["from"],
                     .to = record["to"],
                     .content = record["content"],
                     .combat_id = record["combat_id"],
                     .model_type = record["model_type"],
                     .param = record["param"]};
}

// A user without an id, such as a receiver whose name was typed, never counts as blocked.
bool isBlocked(const Value& user) {
  return user["id"].exists() && model<blacklist::BlackModel>().isBlocked(user["id"].whole());
}

void write(RichText& row, const ChatMessage& message, float fontSize, const Links* links) {
  const ChatChannel& channel = kChannels[int(message.channel)];
  Writer writer{row, fontSize, links};
  writer.plain("【" + text(channel.name) + (links ? "】 " : "】"), channel.color);
  writer.body(message);
}

std::string shortened(std::string_view words, int64_t most) {
  const std::string start =
      int64_t(characterCount(words)) > most ? substring(words, 1, most) + "…" : std::string(words);
  // A line feed becomes a space and a carriage return vanishes, so "a\r\nb" gives "a b" with a
  // single space.
  return replaceAll(replaceAll(start, "\n", " "), "\r", "");
}

}  // namespace chat
