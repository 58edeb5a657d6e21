/*
 * Joins push lines to the game. An arriving frame finds its hearer by `m` and runs as one
 * transaction; a frame to be sent waits in a queue while the game is changing. Both ways share
 * `speakers_`, which holds the open lines, each with the id of its commander, or 0 before he logs
 * in.
 */
#include "standin/Pushes.h"

#include <algorithm>

#include "standin/Game.h"
#include "standin/Once.h"
#include "standin/Tongues.h"

void Pushes::toCommander(int64_t id, const Value& frame) {
  // The first test keeps an id of 0 from reaching the lines on which nobody has logged in.
  for (const auto& [line, speaker] : speakers_)
    if (speaker && speaker == id) send(line, frame);
}

void Pushes::toChannel(const std::string& channel, const Value& frame) {
  for (const auto& [line, speaker] : speakers_) {
    Commander* commander = game_.world.find(speaker);
    if (commander && (channel == "world" || game_.record("channels", *commander)[channel].flag())) send(line, frame);
  }
}

bool Pushes::isOnline(int64_t id) const {
  return id && std::ranges::any_of(speakers_, [id](const auto& entry) { return entry.second == id; });
}

void Pushes::send(const Line& line, const Value& frame) {
  waiting_.emplace_back(line, readIn(frame.json(), line->language.empty() ? game_.language() : line->language));
  if (!game_.isChanging_) flush();
}

void Pushes::flush() {
  // The queue is swapped for an empty one first, so a frame that is added during the loop can't
  // disturb it and waits for the next flush.
  for (auto& [line, text] : std::exchange(waiting_, {})) line->send(std::move(text));
}

void Pushes::onFrame(const std::string& kind, Hearer hearer) {
  registerOnce(hearers_, kind, std::move(hearer), "the frame " + kind);
}

void Pushes::open(const Line& line) {
  speakers_[line] = 0;
  // The line owns these callbacks. A shared pointer to the line inside them would keep it alive
  // forever, so they hold a reference and make the pointer when called.
  line->closed = [this, &line = *line] { speakers_.erase(line.shared_from_this()); };
  line->received = [this, &line = *line](const std::string& text) {
    if (text.size() <= kLongestCall) hear(line.shared_from_this(), parseSent(text));
  };
}

void Pushes::hear(const Line& line, const Value& frame) {
  const auto hearer = hearers_.find(frame["m"].text());
  if (hearer == hearers_.end()) return;
  // A copy, which the hearer may change. A refusal returns before it is stored, so a failed login
  // leaves the line with its former speaker.
  int64_t speaker = speakers_.at(line);
  const Value reply = game_.transact([&] { return hearer->second(speaker, frame["p"]); });
  if (isRefusal(reply))
    return send(line, Value::record({{"m", frame["m"]}, {"code", reply["error_code"]}, {"msg", reply["error_msg"]}}));
  // If commander 7 is on one line and logs in on a second, the first falls to 0. The loop also
  // clears this line when its speaker hasn't changed, so the assignment has to follow it.
  for (auto& [other, itsSpeaker] : speakers_)  // a device whose login another has taken over hears no more
    if (itsSpeaker == speaker) itsSpeaker = 0;
  speakers_[line] = speaker;
  if (const Commander* commander = game_.world.find(speaker); commander && line->language.empty())
    line->language = commander->language;
  if (reply.exists()) send(line, reply);
}

void Pushes::install() {
  game_.server.onLine([this](const Line& line) { open(line); });
  game_.server.eachSecond([this] {
    if (!speakers_.empty()) game_.catchUp();  // players on a push line hear what is due without having to call first
  });
  game_.onLever("push TEXT", "says TEXT on every open push line", [this](const Game::Words& words) {
    // Goes to the lines directly, past the queue and the translation, so the text need not be a
    // frame.
    for (const auto& [line, speaker] : speakers_) line->send(words[0]);
    return !speakers_.empty();
  });
  game_.onLever("hangup", "ends all push lines", [this](const Game::Words&) {
    for (const auto& [line, speaker] : speakers_) line->drop();
    return !speakers_.empty();
  });
}
