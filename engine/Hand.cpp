/*
 * Plays a script against a running stage, line by line, and reports the first line that fails.
 * `play` cuts each line into words and hands them to `act`, which checks them against the table of
 * verbs and then touches, types or looks. Game time passes in `frames`, which moves the hand's
 * clock and the stage on together; waits, presses and drags all go through it. A step that can't
 * be done throws a `Failure`, which `play` turns into a message with the file and the line number.
 * An error that reaches `onUncaught` while frames are played fails the line in the same way.
 */
#include "engine/Hand.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <set>
#include <sstream>

#include "base/Files.h"
#include "base/Text.h"
#include "engine/Attempt.h"

namespace {
// Both are seconds of game time: one frame, and how long a line waits for its node when it names
// no time of its own. Ten seconds are 600 frames.
constexpr double kFrame = 1 / 60.0, kPatience = 10;
constexpr size_t kListed = 30;  // that many names are enough to see where one is

struct Line {
  const char* act;
  size_t least, most;  // how many words follow it
  const char* form;
};
// `act` shows the form when a line has too few or too many words or one that it can't read. A verb
// added here also needs its branch in `act`, or its lines pass without doing anything.
constexpr Line kLines[] = {{"wait", 1, 2, "wait NODE [SECONDS]"},
                           {"tap", 1, 1, "tap NODE"},
                           {"hold", 2, 2, "hold NODE SECONDS"},
                           {"drag", 3, 4, "drag NODE DX DY [SECONDS]"},
                           {"tapat", 2, 2, "tapat X Y"},
                           {"type", 1, 999, "type TEXT"},
                           {"key", 1, 1, "key NAME"},
                           {"expect", 2, 999, "expect NODE TEXT"},
                           {"see", 1, 1, "see NODE"},
                           {"gone", 1, 2, "gone NODE [SECONDS]"},
                           {"pause", 1, 1, "pause SECONDS"},
                           {"shot", 1, 1, "shot NAME"},
                           {"server", 1, 999, "server WORDS"}};

constexpr std::pair<const char*, Key> kKeys[] = {
    {"back", Key::Back},   {"enter", Key::Enter}, {"erase", Key::Erase}, {"delete", Key::Delete}, {"left", Key::Left},
    {"right", Key::Right}, {"up", Key::Up},       {"down", Key::Down},   {"home", Key::Home},     {"end", Key::End}};

// Words are parted by blanks; "several words" in quotes are one and keep the quotes, which tell words from names.
// `starts` notes where each begins.
std::vector<std::string> wordsOf(const std::string& line, std::vector<size_t>& starts) {
  std::vector<std::string> words;
  for (size_t i = 0; (i = line.find_first_not_of(" \t", i)) != std::string::npos;) {
    size_t end = i;
    // A blank ends a word only outside quotes: `tap "Log in"` gives `tap` and `"Log in"`, which
    // begin at 0 and 4. A quote that is never closed runs to the end of the line.
    for (bool quoted = false; end < line.size() && (quoted || (line[end] != ' ' && line[end] != '\t')); ++end)
      if (line[end] == '"') quoted = !quoted;
    starts.push_back(i);
    words.push_back(line.substr(i, end - i));
    i = end;
  }
  return words;
}

// Goes through everything below `node`, a parent before its children, but not `node` itself. `see`
// must not add or remove nodes, as the lists of children are being walked.
template <class Visit>
void visit(Node& node, const Visit& see) {
  for (const auto& child : node.children()) {
    see(*child);
    visit(*child, see);
  }
}

// The node's own words, or else those of the first node inside it that is visible and has any.
std::string wordsOn(Node& node) {
  std::string words = node.words();
  if (words.empty()) {
    visit(node, [&](Node& inner) {
      if (words.empty() && inner.visible()) words = inner.words();
    });
  }
  return words;
}

Point middle(const Node& node) { return node.toStage(Point{node.size().width / 2, node.size().height / 2}); }

double secondsOf(const std::string& text) {
  char* end;
  double seconds = std::strtod(text.c_str(), &end);
  // -1 stands for whatever is no time: `2s`, since letters are left over, as well as infinity and
  // numbers below zero.
  return *end || !std::isfinite(seconds) || seconds < 0 ? -1 : seconds;
}
}  // namespace

Hand::Hand(Stage& stage, std::string shotFolder, PullLever pullLever)
    : stage_(stage), shotFolder_(std::move(shotFolder)), pullLever_(std::move(pullLever)) {
  stage.mailroom.keepStep();
  // The former listener is kept and still hears each error after it has been noted here. The
  // lambda holds `this`, so a Hand must stay where it was made.
  hearsErrors_ = std::exchange(onUncaught, [this](const std::exception_ptr& error) {
    uncaught_ = error;
    if (hearsErrors_) hearsErrors_(error);
  });
}

// Puts back the listener that was found at the start. Of several Hands the last one made must
// therefore go first.
Hand::~Hand() { onUncaught = hearsErrors_; }

std::optional<std::string> Hand::play(const std::string& file) {
  auto text = readFile(file);
  if (!text) return file + ": no such file";
  std::istringstream lines(*text);
  std::string line;
  // Blank lines and remarks are counted too, so that the number in a message is the one an editor
  // shows.
  for (int number = 1; std::getline(lines, line); ++number) {
    std::vector<size_t> starts;
    Words words = wordsOf(line, starts);
    if (words.empty() || words[0][0] == '#') continue;
    try {
      // `rest` is cut from the line itself and not joined from words, which keeps blanks and
      // quotes as written. It begins behind the verb, or for `expect` behind the node: `expect
      // title Well  done` leaves `Well  done`.
      act(words, starts.size() > 1 ? line.substr(starts[words[0] == "expect" && starts.size() > 2 ? 2 : 1]) : "");
    } catch (const Failure& failure) {
      return file + ":" + std::to_string(number) + ": " + line + ": " + failure.what;
    }
  }
  return std::nullopt;
}

void Hand::act(const Words& line, const std::string& rest) {
  const std::string& verb = line[0];
  auto form = std::find_if(std::begin(kLines), std::end(kLines), [&](const Line& known) { return known.act == verb; });
  if (form == std::end(kLines)) {
    std::string all;
    for (const Line& known : kLines) all += std::string(all.empty() ? "" : ", ") + known.act;
    throw Failure{"no such line; there are " + all};
  }
  // The verb itself isn't counted. After this check the branches may use the words they require
  // without asking; only those in brackets in the form can be missing.
  if (line.size() - 1 < form->least || line.size() - 1 > form->most) throw Failure{std::string("write ") + form->form};
  auto seconds = [&](size_t word, double other) {
    // The fallbacks passed in are never negative, so a negative value comes from a word that is
    // there, and the message may quote it.
    double value = line.size() > word ? secondsOf(line[word]) : other;
    if (value < 0) throw Failure{line[word] + " is no time; write " + form->form};
    return value;
  };
  auto number = [&](size_t word) {
    char* end;
    float value = std::strtof(line[word].c_str(), &end);
    // The whole word must be a number: `12px` leaves `px` over and fails.
    if (*end) throw Failure{line[word] + " is no number; write " + form->form};
    return value;
  };

  if (verb == "wait") {
    if (!waitUntil(seconds(2, kPatience), [&] { return find(line[1]) != nullptr; }))
      throw Failure{"it did not come; here are " + tappable()};
  } else if (verb == "tap") {
    // A tap is a press that lasts one frame, so the stage runs once between the finger's coming
    // and going.
    press(reachable(line[1]), kFrame);
  } else if (verb == "hold") {
    press(reachable(line[1]), seconds(2, 0));
  } else if (verb == "drag") {
    drag(reachable(line[1]), {number(2), number(3)}, seconds(4, 0.3));
  } else if (verb == "tapat") {
    press({number(1), number(2)}, kFrame);
  } else if (verb == "type") {
    stage_.type(rest);
    // One frame lets the game answer before the next line looks at it.
    frames(kFrame);
  } else if (verb == "key") {
    auto key =
        std::find_if(std::begin(kKeys), std::end(kKeys), [&](const auto& known) { return known.first == line[1]; });
    if (key == std::end(kKeys)) throw Failure{"no such key"};
    stage_.press(key->second);
    frames(kFrame);
  } else if (verb == "expect") {
    // `~` asks for a part only: `expect title ~lo` holds for "Hello", while `expect title lo`
    // doesn't. There is a first character to look at because the table demands a word behind the
    // node.
    bool part = rest[0] == '~';
    std::string wanted = part ? rest.substr(1) : rest;
    auto holds = [&] {
      Node* node = find(line[1]);
      std::string words = node ? wordsOn(*node) : "";
      return node && (part ? words.find(wanted) != std::string::npos : words == wanted);
    };
    // When the node itself is missing, `seen` throws first, and the message lists what can be
    // tapped instead.
    if (!holds()) throw Failure{"it says \"" + wordsOn(seen(line[1])) + "\""};
  } else if (verb == "see") {
    seen(line[1]);
  } else if (verb == "gone") {
    if (!waitUntil(seconds(2, kPatience), [&] { return !find(line[1]); })) throw Failure{"it is still there"};
  } else if (verb == "pause") {
    // `pause 0` still plays one frame, the least that `frames` does.
    frames(seconds(1, 0));
  } else if (verb == "shot") {
    std::string file = shotFolder_ + "/" + line[1] + ".png";
    if (!makeFolder(shotFolder_) || !stage_.saveShot(file)) throw Failure{"cannot write " + file};
  } else if (verb == "server") {
    if (!pullLever_) throw Failure{"there is no local server"};
    if (!pullLever_(rest)) throw Failure{"the server knows no such lever or refused it"};
    frames(kFrame);
  }
}

bool Hand::waitUntil(double seconds, const std::function<bool()>& true_) {
  // The condition is tried before any frame, so what already holds costs no time. Even with 0
  // seconds one frame is played and the condition tried again.
  for (double passed = 0; !true_(); passed += kFrame) {
    if (passed > seconds) return false;
    frames(kFrame);
  }
  return true;
}

void Hand::frames(double seconds) {
  // Time is rounded to whole frames, but never to none: 0.3 seconds are 18 frames, 0 seconds are
  // one.
  for (long count = std::max(1l, std::lround(seconds / kFrame)); count > 0; --count) {
    clock_.step(kFrame);
    if (!stage_.frame(kFrame)) throw Failure{"the game has ended"};
    // The error is taken out as it is reported, so that a later `play` doesn't fail because of it
    // again.
    if (uncaught_) throw Failure{"an error in the game: " + wordsOf(std::exchange(uncaught_, nullptr))};
  }
}

void Hand::press(Point at, double seconds) {
  stage_.touch(Touch::Began, at);
  frames(seconds);
  stage_.touch(Touch::Ended, at);
  // Gives the game a frame to act on the lifted finger before the next line.
  frames(kFrame);
}

void Hand::drag(Point from, Point by, double seconds) {
  // At least two moves are made, however short the time. A drag by 90 in 0.3 seconds takes 18
  // steps of 5 units, and the last one lands exactly on the goal.
  long steps = std::max(2l, std::lround(seconds / kFrame));
  stage_.touch(Touch::Began, from);
  for (long step = 1; step <= steps; ++step) {
    frames(kFrame);
    stage_.touch(Touch::Moved, from + by * (float(step) / steps));
  }
  stage_.touch(Touch::Ended, from + by);
  frames(kFrame);
}

// A name, a path of names, a name with its number among several, or "words" shown on it. Of several the first is meant,
// as one reads: from the top, then from the left.
Node* Hand::find(const std::string& what) const {
  if (!stage_.scene()) return nullptr;
  // The search narrows from the scene inwards. For `shop/item#2/buy` it holds every seen node
  // named `shop`, then the second `item` inside those, then each `buy` inside that one.
  std::vector<Node*> within{stage_.scene()};
  // What begins with a quote isn't split, so the words looked for may contain a slash.
  for (const std::string& part : what[0] == '"' ? std::vector{what} : split(what, "/")) {
    std::string name = part;
    size_t number = 1, mark = part.rfind('#');
    if (part[0] != '"' && mark != std::string::npos) {
      name = part.substr(0, mark);
      // A number that is missing, unreadable or below 1 counts as 1.
      number = size_t(std::max(1, std::atoi(part.c_str() + mark + 1)));
    }
    bool byWords = name[0] == '"';
    if (byWords) name = name.substr(1, name.size() - 2);
    // When two nodes of `within` lie one inside the other, both lead to the same nodes below. Each
    // is taken once, or `#2` might mean the first one again.
    std::set<Node*> known;
    std::vector<std::pair<Point, Node*>> found;
    for (Node* around : within) {
      visit(*around, [&](Node& node) {
        if ((byWords ? node.words() : node.name) == name && node.isSeen() && known.insert(&node).second)
          found.push_back({middle(node), &node});
      });
    }
    std::stable_sort(found.begin(), found.end(), [](const auto& a, const auto& b) {
      return std::abs(a.first.y - b.first.y) > 1 ? a.first.y > b.first.y : a.first.x < b.first.x;
    });
    within.clear();
    // A number beyond those found leaves `within` empty, so the whole search finds nothing.
    // Without a number all matches go on to the next name.
    if (mark != std::string::npos && !byWords) {
      if (number <= found.size()) within.push_back(found[number - 1].second);
    } else {
      for (const auto& node : found) within.push_back(node.second);
    }
  }
  return within.empty() ? nullptr : within[0];
}

Node& Hand::seen(const std::string& what) const {
  Node* node = find(what);
  if (!node) throw Failure{"it is not there; here are " + tappable()};
  return *node;
}

Point Hand::reachable(const std::string& what) {
  auto reaches = [&] {
    Node* node = find(what);
    if (!node) return false;
    // The finger may land on a part of the node or on something around it, as with words that lie
    // on a button. The scene doesn't count, since everything lies within it.
    for (Node* touched : Touches::reached(*stage_.scene(), middle(*node)))
      if (touched->isWithin(*node) || node->isWithin(*touched)) return touched != stage_.scene();
    return false;
  };
  // No frame passes between the last successful look and this `find`, so the node is still there.
  if (waitUntil(kPatience, reaches)) return middle(*find(what));
  // After the wait has failed, this throws if the node isn't there at all. Otherwise the message
  // tells whether nothing at its middle takes touches or something else gets them.
  Node& node = seen(what);
  auto touched = Touches::reached(*stage_.scene(), middle(node));
  throw Failure{touched.empty() ? "it takes no touches; here are " + tappable()
                                : "\"" + touched[0]->name + "\" lies over it; here are " + tappable()};
}

// What a finger could tap now, by name and words.
std::string Hand::tappable() const {
  std::vector<std::string> names;
  visit(*stage_.scene(), [&](Node& node) {
    if (!node.touchable() || !node.isSeen()) return;
    auto reached = Touches::reached(*stage_.scene(), middle(node));
    // A node that a touch at its own middle doesn't reach is covered or otherwise out of reach,
    // and is left out.
    if (std::find(reached.begin(), reached.end(), &node) == reached.end()) return;
    std::string words = wordsOn(node), name = node.name;
    // A node named `buy` that shows 100 is listed as `buy "100"`, one without a name as `"100"`.
    if (!words.empty()) name += (name.empty() ? "\"" : " \"") + words + "\"";
    if (!name.empty() && std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
  });
  if (names.empty()) return "no things to tap";
  if (names.size() > kListed) names.resize(kListed);
  return join(names, ", ");
}
