/*
 * Plays a drive, a text with one action per line, against a running stage, and returns nothing or
 * the first thing that went wrong. Files are split into lines and lines into words, then act()
 * carries out the verb. Whatever takes time goes through frames(), which moves the clock and the
 * stage on and throws if the game has ended or broken. Nodes are looked up afresh by name when
 * they are needed. Trouble travels as a Failure up to play(), which puts `line_` before it, so
 * `line_` has to tell what is being played.
 */
#include "engine/play/Hand.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <set>
#include <sstream>
#include <thread>

#include "base/Files.h"
#include "base/Text.h"
#include "engine/Assets.h"
#include "engine/Attempt.h"
#include "engine/Boxes.h"
#include "engine/ScrollView.h"
#include "engine/play/CutWords.h"

namespace {
// Patience is counted in played time, not by the wall clock: 10 seconds are about 600 frames,
// however fast they run.
constexpr double kFrame = 1 / 60.0, kPatience = 10;
constexpr size_t kListed = 30;  // names in a report: enough to see where the play is
constexpr size_t kStepsTold = 40;
constexpr int kMostRounds = 60;
constexpr double kWayHome = 240;  // seconds that a wanderer may take to get back to the home screen

struct Line {
  const char* act;
  size_t least, most;  // how many words may follow `act`
  const char* form;
};
constexpr Line kLines[] = {{"wait", 1, 2, "wait NODE [SECONDS]"},
                           {"tap", 1, 2, "tap NODE [twice]"},
                           {"hold", 2, 2, "hold NODE SECONDS"},
                           {"drag", 3, 4, "drag NODE DX DY [SECONDS]"},
                           {"tapat", 2, 2, "tapat X Y"},
                           {"type", 1, 999, "type TEXT"},
                           {"key", 1, 1, "key NAME"},
                           {"expect", 2, 999, "expect NODE TEXT"},
                           {"see", 1, 1, "see NODE"},
                           {"gone", 1, 2, "gone NODE [SECONDS]"},
                           {"pause", 1, 1, "pause SECONDS"},
                           {"play", 0, 0, "play"},
                           {"shot", 1, 1, "shot NAME"},
                           {"wander", 2, 2, "wander SECONDS SEED"},
                           {"server", 1, 999, "server WORDS"},
                           {"lag", 1, 1, "lag SECONDS"},
                           {"open", 1, 2, "open DOOR [JSON]"},
                           {"agree", 0, 0, "agree"},
                           {"memory", 1, 999, "memory WORDS"},
                           {"fault", 1, 999, "fault WORDS"},
                           {"include", 1, 1, "include FILE"},
                           {"beside", 1, 1, "beside FILE"},
                           {"turn", 0, 0, "turn"},
                           {"if", 2, 999, "if NODE LINE"},
                           {"unless", 2, 999, "unless NODE LINE"},
                           {"while", 2, 999, "while NODE LINE"},
                           {"until", 2, 999, "until NODE LINE"}};

// Reads the grammar out of the help text: a verb names a node if its form goes on with "NODE". So
// rewording a form can change how playLine() cuts its lines.
bool namesNode(const std::string& act) {
  return std::ranges::any_of(kLines,
                             [&](const Line& line) { return std::string_view(line.form).starts_with(act + " NODE"); });
}

constexpr std::pair<const char*, Key> kKeys[] = {{"back", Key::Back},   {"escape", Key::Escape}, {"enter", Key::Enter},
                                                 {"erase", Key::Erase}, {"delete", Key::Delete}, {"left", Key::Left},
                                                 {"right", Key::Right}, {"up", Key::Up},         {"down", Key::Down},
                                                 {"home", Key::Home},   {"end", Key::End},       {"tab", Key::Tab}};

// Splits a line at its blanks. "Several words" in quotes are one piece and keep their quotes, which tell words on the
// screen from names of nodes. `starts` receives where each piece begins.
std::vector<std::string> wordsOf(const std::string& line, std::vector<size_t>& starts) {
  std::vector<std::string> words;
  for (size_t i = 0; (i = line.find_first_not_of(" \t", i)) != std::string::npos;) {
    size_t end = i;
    // `tap "Buy ten" twice` gives three pieces that start at 0, 4 and 14. Without a second
    // quotation mark the piece runs to the end of the line; act() reports that where a node is
    // named.
    for (bool quoted = false; end < line.size() && (quoted || (line[end] != ' ' && line[end] != '\t')); ++end)
      if (line[end] == '"') quoted = !quoted;
    starts.push_back(i);
    words.push_back(line.substr(i, end - i));
    i = end;
  }
  return words;
}

// Goes depth first, a node before its children. The starting node itself is left out, so callers
// that care about it look at it separately.
template <class Visit>
void visit(Node& node, const Visit& see) {
  for (const auto& child : node.children()) {
    see(*child);
    visit(*child, see);
  }
}

// The node's own words win. Otherwise the first visible node inside it that has words speaks for
// it, so a button can be known by its label.
std::string wordsOn(Node& node) {
  std::string words = node.words();
  if (words.empty()) {
    visit(node, [&](Node& inner) {
      if (words.empty() && inner.visible()) words = inner.words();
    });
  }
  return words;
}

// The screen or dialog that the node belongs to, as " in MailDialog"; empty if there is none.
std::string whereIs(const Node& node) {
  std::string name;
  // This goes on up to the root instead of stopping at the first match, so the outermost named
  // view wins.
  for (const Node* around = &node; around; around = around->parent())
    if (around->view() && !around->name.empty()) name = around->name;
  return name.empty() ? "" : " in " + name;
}

// How messages name a node: by its name, the words on it, or both. Without either, by the node around it.
std::string called(Node& node) {
  const std::string words = wordsOn(node);
  if (!node.name.empty()) return node.name + (words.empty() ? "" : " \"" + words + "\"");
  if (!words.empty()) return "\"" + words + "\"";
  return node.parent() ? "something in " + called(*node.parent()) : "the screen";
}

bool isInWindow(const Node& node) {
  const Size size = Stage::current().size();
  return Rect{0, 0, size.width, size.height}.contains(middleOf(node));
}

// The steps of a path such as "MailDialog/closeBtn". Words in quotes are one step, for they may hold a slash
// themselves.
std::vector<std::string> stepsOf(const std::string& what) {
  return what[0] == '"' ? std::vector{what} : split(what, "/");
}

// Whether any layout has that name, or a node in it.
bool aLayoutHas(const std::string& name) {
  // The layouts are searched as plain text, and one that can't be read counts as empty.
  return std::ranges::any_of(assets().findAll(".xml"), [&](const std::string& file) {
    return file.ends_with("/" + name + ".xml") ||
           readFile(file).value_or("").find("name=\"" + name + '"') != std::string::npos;
  });
}

// The list or map around a node that is still scrolling, and that a tap would only stop.
Node* scrollerAround(Node& node) {
  for (Node* around = node.parent(); around; around = around->parent())
    if (auto* view = dynamic_cast<ScrollView*>(around); view && view->isScrolling()) return view;
  return nullptr;
}

// Sorts nodes from the top, then from the left.
bool readsBefore(const Node* a, const Node* b) {
  // The y axis points upwards, so the greater y comes first.
  Point first = middleOf(*a), second = middleOf(*b);
  return std::abs(first.y - second.y) > 1 ? first.y > second.y : first.x < second.x;
}

// The whole text must be a number: "12px" is refused as strtod stops before its end, and so are
// "inf" and "nan", which strtod itself would accept.
std::optional<double> numberOf(const std::string& text) {
  char* end;
  double number = std::strtod(text.c_str(), &end);
  return *end || !std::isfinite(number) ? std::nullopt : std::optional(number);
}
}  // namespace

Hand::Hand(Stage& stage, std::string shotFolder, PullLever pullLever, Compare compare, int64_t time)
    : stage_(stage),
      shotFolder_(std::move(shotFolder)),
      pullLever_(std::move(pullLever)),
      compare_(std::move(compare)),
      clock_(double(time)) {
  // Both listeners only take note, for they are called from the midst of the game's code; frames()
  // and checkFaults() throw later. Whoever listened before is still told.
  hearsErrors_ = std::exchange(onUncaught, [this](const std::exception_ptr& error) {
    uncaught_ = error;
    if (hearsErrors_) hearsErrors_(error);
  });
  hearsFaults_ = setFaultListener([this](const std::string& fault) {
    faults_.push_back(fault);
    if (hearsFaults_) hearsFaults_(fault);
  });
}

// The listeners hold `this`, so they must go before the Hand does. As each Hand puts back what it
// found, nested ones have to be destroyed in the reverse order of their making.
Hand::~Hand() {
  onUncaught = hearsErrors_;
  setFaultListener(hearsFaults_);
}

std::optional<std::string> Hand::play(const std::string& file) {
  // Until the first line is read, a failure such as a missing file is reported under the file's
  // name alone.
  line_ = file;
  stage_.mailroom.keepStep(!isInRealTime);
  if (stopwatch) stage_.mailroom.onWait = [this](bool isWaiting) { stopwatch->leaveOut(isWaiting); };
  try {
    playLines(file);
  } catch (const Failure& failure) {
    return line_ + ": " + failure.what;
  }
  // Claims can be judged only now, as a later line might still have made them true.
  return isForgiving ? std::nullopt : brokenClaim();
}

void Hand::playLines(const std::string& file) {
  const auto text = readFile(file);
  if (!text) throw Failure{"no such file"};
  // `files_` holds the chain of files being played, so a detour is noticed too: a file that
  // includes another which includes the first. Paths are compared as texts, which is why
  // besideThis() normalises them.
  if (std::ranges::count(files_, file)) throw Failure{"it includes itself"};
  // Messages show the whole way in, such as `a.txt:3: include b.txt: b.txt:1: tap closeBtn`.
  const std::string includer = files_.empty() ? "" : line_ + ": ";
  files_.push_back(file);
  std::istringstream lines(*text);
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) {
    line_ = includer + file + ":" + std::to_string(number) + ": " + line;
    playLine(line);
  }
  files_.pop_back();
}

// Plays one line and then checks the game's state. Lines such as `if` and `while` call this again
// with their rest, so the inner line gets the same checks as one that stands alone.
void Hand::playLine(const std::string& line) {
  std::vector<size_t> starts;
  const Words words = wordsOf(line, starts);
  if (words.empty() || words[0][0] == '#') return;
  if (stopwatch) stopwatch->startFrame();
  // The rest is cut from the line itself rather than joined from words, which keeps its blanks:
  // for `expect title Two  words` it is `Two  words`, with both blanks, and for `type Two  words`
  // it starts right after the verb.
  const size_t restFrom = words.size() > 2 && namesNode(words[0]) ? 2 : 1;
  act(words, restFrom < words.size() ? line.substr(starts[restFrom]) : "");
  // Faults aren't checked after a `fault` line: several of them may announce the faults of the game's start.
  if (words[0] == "fault") return;
  if (stopwatch) stopwatch->endLine(line_);
  // Drawing comes before the check, so that faults reported while drawing count against this line.
  rehearseDrawing();
  checkFaults();
  noteNames();
}

void Hand::act(const Words& line, const std::string& rest) {
  const std::string& verb = line[0];
  auto form = std::find_if(std::begin(kLines), std::end(kLines), [&](const Line& known) { return known.act == verb; });
  if (form == std::end(kLines)) {
    Words all;
    for (const Line& known : kLines) all.push_back(known.act);
    throw Failure{"no line begins so; there are " + join(all, ", ")};
  }
  // This comes before the count of words: an open quotation swallows the words after it, and the
  // complaint would otherwise be that some are missing.
  if (namesNode(verb) && line.size() > 1 && std::count(line[1].begin(), line[1].end(), '"') % 2)
    throw Failure{"the second quotation mark is missing"};
  if (line.size() - 1 < form->least || line.size() - 1 > form->most) throw Failure{std::string("write ") + form->form};
  auto number = [&](size_t word) {
    auto value = numberOf(line[word]);
    if (!value) throw Failure{line[word] + " is no number; write " + form->form};
    return float(*value);
  };
  // The time given in that place of the line, or `other` if the line is too short to have one.
  auto seconds = [&](size_t word, double other) {
    if (line.size() <= word) return other;
    if (number(word) < 0) throw Failure{"time does not run backwards"};
    return double(number(word));
  };

  if (verb == "wait") {
    // After the time is up, seen() is called for its failure, which tells why the node can't be
    // seen.
    if (!waitUntil(seconds(2, kPatience), [&] { return find(line[1]) != nullptr; })) seen(line[1]);
  } else if (verb == "tap") {
    const bool isTwice = line.size() > 2;
    if (isTwice && line[2] != "twice") throw Failure{std::string("write ") + form->form};
    const Point at = reachable(line[1]);
    if (!isTwice) return press(at, kFrame);
    // No frame passes between these four touches, so the second tap arrives before the stage has
    // moved on after the first.
    for (const Touch::Phase phase : {Touch::Began, Touch::Ended, Touch::Began, Touch::Ended}) stage_.touch(phase, at);
    frames(kFrame);
  } else if (verb == "hold") {
    double time = seconds(2, 0);
    press(reachable(line[1]), time);
  } else if (verb == "drag") {
    Point by{number(2), number(3)};
    double time = seconds(4, 0.3);
    drag(reachable(line[1]), by, time);
  } else if (verb == "tapat") {
    Point at{number(1), number(2)};
    Size size = stage_.size();
    // Checked before the wait, since no waiting would bring such a point onto the stage.
    if (!Rect{0, 0, size.width, size.height}.contains(at))
      throw Failure{"the stage is " + numberText(size.width) + " wide and " + numberText(size.height) + " high"};
    // The result isn't looked at: when patience runs out, the press is made all the same.
    waitUntil(kPatience, [&] { return stage_.takesPress(at); });
    press(at, kFrame);
  } else if (verb == "type") {
    if (!stage_.isTyping()) throw Failure{"no text box has the keyboard; " + tappable()};
    stage_.type(rest);
    frames(kFrame);
  } else if (verb == "key") {
    auto key =
        std::find_if(std::begin(kKeys), std::end(kKeys), [&](const auto& known) { return known.first == line[1]; });
    if (key == std::end(kKeys)) {
      Words all;
      for (const auto& [name, known] : kKeys) all.push_back(name);
      throw Failure{"no such key; there are " + join(all, ", ")};
    }
    stage_.press(key->second);
    frames(kFrame);
  } else if (verb == "expect") {
    // A tilde asks for a part of the words: `expect title ~ten` holds for "Buy ten more", while
    // `expect title ten` does not.
    const bool part = rest[0] == '~';
    const auto saysIt = [&] {
      Node* node = find(line[1]);
      return node && (part ? wordsOn(*node).find(rest.substr(1)) != std::string::npos : trim(wordsOn(*node)) == rest);
    };
    // If the node itself is missing, seen() throws first and explains that instead.
    if (!waitUntil(kPatience, saysIt)) throw Failure{"it says \"" + wordsOn(seen(line[1])) + "\""};
  } else if (verb == "see") {
    seen(line[1]);
  } else if (verb == "gone") {
    // A misspelt name would count as gone at once. So the names are kept, without a number such as
    // `#2`, and brokenClaim() checks in the end that they exist somewhere.
    for (const std::string& step : stepsOf(line[1]))
      if (step[0] != '"') goneNames_.push_back({line_, step.substr(0, step.rfind('#'))});
    if (!waitUntil(seconds(2, kPatience), [&] { return !find(line[1]); })) throw Failure{"it is still there"};
  } else if (verb == "pause") {
    frames(seconds(1, 0));
  } else if (verb == "play") {
    while (!ended_) frames(kFrame);
  } else if (verb == "shot") {
    std::string file = shotFolder_ + "/" + line[1] + ".png";
    if (!makeFolder(shotFolder_) || !stage_.saveShot(file)) throw Failure{"cannot write " + file};
    if (!stage_.scene()) return;
    // The picture is already written by now, so it can be looked at even if these faults make the
    // line fail.
    for (const std::string& cut : cutWords(*stage_.scene())) reportFault(cut);
    for (const std::string& overlap : wordsOnWords(*stage_.scene())) reportFault(overlap);
  } else if (verb == "wander") {
    // The way through a signed type gives a negative seed a defined value: -1 becomes 4294967295.
    // Converting a negative float straight to an unsigned type is undefined.
    wander(seconds(1, 0), uint32_t(int64_t(number(2))));
  } else if (verb == "server") {
    if (!pullLever_) throw Failure{"there is no local server"};
    if (!pullLever_(rest)) throw Failure{"the server knows no such lever or refused it"};
    if (stopwatch) stopwatch->startFrame();  // the server's time for this command isn't the game's
    frames(kFrame);
  } else if (verb == "lag") {
    stage_.mailroom.setLag(seconds(1, 0));
  } else if (verb == "open") {
    if (!openDoor) throw Failure{"there are no doors"};
    openDoor(line[1], line.size() > 2 ? line[2] : "");
    frames(kFrame);
  } else if (verb == "agree") {
    if (!compare_) throw Failure{"there is no local server"};
    // Requests still under way could make the two sides differ for a moment, so they are finished
    // before the comparison.
    awaitAnswers();
    if (const auto difference = compare_()) throw Failure{*difference};
  } else if (verb == "memory") {
    Stopwatch::tellMemory(rest);
  } else if (verb == "fault") {
    // The announcement holds from here to the end of the drive. A fault matches if it contains
    // these words, and at least one must come.
    announcedFaults_.push_back({line_, rest});
  } else if (verb == "include") {
    playLines(besideThis(line[1]));
  } else if (verb == "beside") {
    if (!bringPartner) throw Failure{"nobody can play beside this one"};
    bringPartner(besideThis(line[1]));
    awaitTurn();
  } else if (verb == "turn") {
    awaitTurn();
  } else if (verb == "if" || verb == "unless") {
    // This looks once and doesn't wait, so a node that appears a frame later counts as missing.
    if ((find(line[1]) != nullptr) == (verb == "if")) playLine(rest);
  } else if (verb == "while" || verb == "until") {
    const std::string loop = line_;
    for (int round = 0; (find(line[1]) != nullptr) == (verb == "while"); ++round) {
      // The condition has been tested again by now, so a loop that ends after exactly 60 rounds is
      // fine; only a 61st is refused.
      if (round == kMostRounds) throw Failure{std::to_string(round) + " rounds have not ended it; " + tappable()};
      playLine(rest);
      // An included file leaves its own last line here, and the next failure would then name the
      // wrong place.
      line_ = loop;
    }
  }
}

std::string Hand::besideThis(const std::string& file) const {
  // Paths are relative to the file being played, not to the working folder: `../login.txt` in
  // `drives/mail/open.txt` means `drives/login.txt`.
  return (std::filesystem::path(files_.back()).parent_path() / file).lexically_normal();
}

// Hands over the turn together with this side's time. If the time that comes back is later, this
// side plays frames until it has caught up.
void Hand::awaitTurn() {
  const auto time = giveTurn ? giveTurn(wallTime()) : std::nullopt;
  if (!time) throw Failure{"nobody plays beside this one"};
  if (*time > wallTime()) frames(*time - wallTime());
}

// The condition is tested before the time, so it gets a last look after the final frame. Even with
// 0 seconds one frame is played and the condition tested twice.
bool Hand::waitUntil(double seconds, const std::function<bool()>& true_) {
  for (double passed = 0; !true_(); passed += kFrame) {
    if (passed > seconds) return false;
    frames(kFrame);
  }
  return true;
}

// Rounds to whole frames but plays at least one: 0.3 seconds are 18 frames, and 0 seconds are 1.
// So each line that calls this gives the game a chance to react.
void Hand::frames(double seconds) {
  for (long count = std::max(1l, std::lround(seconds / kFrame)); count > 0; --count) {
    // Tested before the frame rather than after it: the line that ends the game succeeds, and the
    // next one that needs a frame fails.
    if (ended_) throw Failure{"the game has ended"};
    if (isInRealTime) awaitFrame();
    clock_.step(kFrame);
    ended_ = !stage_.advance(kFrame);
    played_ += kFrame;
    // The stopwatch rests while the stage is drawn, so drawing isn't counted as part of the frame.
    if (stopwatch) stopwatch->endFrame(stage_.scene());
    if (!stage_.isOffscreen()) stage_.draw();
    if (stopwatch) stopwatch->startFrame();
    if (uncaught_) throw Failure{"an error that nobody caught: " + ::wordsOf(std::exchange(uncaught_, nullptr))};
    checkFaults();
  }
}

// Waits for the frame's time when playing in real time. After a slow frame the next ones hurry, or the game would fall
// behind its music.
void Hand::awaitFrame() {
  using namespace std::chrono;
  constexpr auto kMostLate = 250ms;
  const auto frame = duration_cast<steady_clock::duration>(duration<double>(kFrame));
  // sleep_until returns at once for a time that has passed, which is how late frames hurry. After
  // a stall of a whole second only 250 ms are caught up, about 15 frames, and the rest is dropped.
  due_ = std::max(due_ + frame, steady_clock::now() - kMostLate);
  std::this_thread::sleep_until(due_);
}

// Runs frames until all answers have come. The imitated lag is off meanwhile, or some request might always be under
// way.
void Hand::awaitAnswers() {
  const double lag = stage_.mailroom.lag();
  stage_.mailroom.setLag(0);
  stage_.mailroom.keepStep();
  // One frame is played in any case, so that what the last line set off can still send its request
  // before the letters are counted.
  do frames(kFrame);
  while (stage_.mailroom.holdsLetters());
  stage_.mailroom.keepStep(!isInRealTime);
  stage_.mailroom.setLag(lag);
}

// The frame after the release lets the game respond before the next line looks at the screen. A
// tap thus takes two frames.
void Hand::press(Point at, double seconds) {
  stage_.touch(Touch::Began, at);
  frames(seconds);
  stage_.touch(Touch::Ended, at);
  frames(kFrame);
}

void Hand::drag(Point from, Point by, double seconds) {
  // With at least two steps even a drag of 0 seconds moves gradually. The usual 0.3 seconds make
  // 18 moves, so a drag by 90 units advances 5 per frame.
  long steps = std::max(2l, std::lround(seconds / kFrame));
  stage_.touch(Touch::Began, from);
  for (long step = 1; step <= steps; ++step) {
    frames(kFrame);
    // Reckoned from the start instead of adding up small moves, so no rounding piles up and the
    // last move lands where the finger is lifted.
    stage_.touch(Touch::Moved, from + by * (float(step) / steps));
  }
  stage_.touch(Touch::Ended, from + by);
  frames(kFrame);
}

// Lets a Wanderer play for so long, and then until it is back on the home screen. So even a short walk shows whether a
// screen has no way back.
void Hand::wander(double seconds, uint32_t seed) {
  // The wanderer's steps are played as lines, so a name is good only if it leads back to the
  // chosen node: find() must give that node or one around it with the same middle, because a tap
  // goes to the middle.
  Wanderer wanderer(stage_, bounds, seed, [this](const std::string& what, Node& node) {
    const Node* found = find(what);
    return found && node.isWithin(*found) && middleOf(*found) == middleOf(node) && !scrollerAround(node) &&
           isInWindow(node);
  });
  const std::string wanderLine = line_;
  Words steps;
  try {
    // Counted in played seconds: `wander 60 7` strolls for 60, then stops as soon as it is home,
    // and starts no new round once 300 have passed.
    for (const double start = played_; played_ - start < seconds + kWayHome;) {
      wanderer.look(played_ - start);
      const bool isLate = played_ - start >= seconds;
      if (isLate && wanderer.isHome()) break;
      if (wanderer.isTrapped()) throw Failure{"nothing leads on from here; " + tappable()};
      for (const std::string& step : wanderer.step(isLate)) {
        // Pauses in a row are told as one, "pause 1" and "pause 2" as "pause 3", to leave room
        // among the steps told for those that matter. They are still played one by one.
        if (step.starts_with("pause") && !steps.empty() && steps.back().starts_with("pause")) {
          steps.back() = "pause " + numberText(*numberOf(steps.back().substr(6)) + *numberOf(step.substr(6)));
        } else {
          steps.push_back(step);
        }
        // Names the step for whatever is noted while it runs. On a failure the catch below takes
        // it off again, as the list of steps already ends with it.
        line_ = wanderLine + ": " + step;
        playLine(step);
      }
    }
  } catch (Failure& failure) {
    line_ = wanderLine;
    // Keeps the last 40 steps; the minimum leaves a shorter list whole. They are written as lines
    // of a drive, so they can be played again.
    steps.erase(steps.begin(), steps.end() - std::min(steps.size(), kStepsTold));
    failure.what += "; its last steps:\n" + join(steps, "\n");
    throw;
  }
  line_ = wanderLine;
}

// --- What is checked after every line

// Goes through all drawing without filling pixels, which off screen only a shot needs. That still shows whether
// everything can be drawn, at a fraction of the cost.
void Hand::rehearseDrawing() {
  if (!stage_.scene()) return;
  dryPainter_.startFrame({}, int(stage_.size().width), int(stage_.size().height));
  stage_.scene()->paint(dryPainter_);
  dryPainter_.endFrame();
}

void Hand::checkFaults() {
  // The list is emptied first, so each fault is judged once, even if this throws.
  for (const std::string& fault : std::exchange(faults_, {})) {
    bool isAnnounced = false;
    // The search doesn't stop at the first match, because one fault may fulfil several
    // announcements, and each of them has to come true.
    for (Claim& announced : announcedFaults_)
      if (fault.find(announced.words) != fault.npos) isAnnounced = announced.cameTrue = true;
    if (!isAnnounced && !isForgiving) throw Failure{"a fault was reported: " + fault};
  }
}

// Hidden nodes are noted as well. A node that comes and goes within a single line is missed; for
// that one brokenClaim() can still turn to the layouts.
void Hand::noteNames() {
  if (stage_.scene()) visit(*stage_.scene(), [this](Node& node) { names_.insert(node.name); });
}

// Gives the first claim that didn't hold. Names met during the drive are tried first, so layout
// files are read just for those that were never noted.
std::optional<std::string> Hand::brokenClaim() const {
  for (const Claim& fault : announcedFaults_)
    if (!fault.cameTrue) return fault.line + ": no such fault was reported";
  for (const Claim& gone : goneNames_)
    if (!names_.contains(gone.words) && !aLayoutHas(gone.words))
      return gone.line + ": nothing is called " + gone.words + ", neither in a layout nor anywhere in this drive";
  return std::nullopt;
}

// --- Looking for nodes

Node* Hand::find(const std::string& what) const {
  auto found = findAll(what, false);
  return found.empty() ? nullptr : found[0];
}

// All nodes that a name, a path of names, a name with its number among several, or "words" can mean, in reading order.
std::vector<Node*> Hand::findAll(const std::string& what, bool hiddenToo) const {
  if (!stage_.scene()) return {};
  std::vector<Node*> within{stage_.scene()};
  // Each step searches at any depth within the nodes found by the step before, so
  // `MailDialog/closeBtn` needs no names from in between.
  for (const std::string& part : stepsOf(what)) {
    const bool byWords = part[0] == '"';
    const size_t mark = byWords ? std::string::npos : part.rfind('#');
    const std::string name = byWords ? part.substr(1, part.size() - 2) : part.substr(0, mark);
    // Nodes in `within` may lie inside each other, and what they share would be found twice and
    // upset the numbering.
    std::set<Node*> known;
    std::vector<Node*> found;
    for (Node* around : within) {
      visit(*around, [&](Node& node) {
        if ((byWords ? node.words() : node.name) == name && (hiddenToo || node.isSeen()) && known.insert(&node).second)
          found.push_back(&node);
      });
    }
    std::stable_sort(found.begin(), found.end(), readsBefore);
    // Numbers count from 1 in reading order, among the matches of this step alone: `item#2/buyBtn`
    // means the buttons in the second item. A number beyond the last match leaves nothing.
    if (mark != std::string::npos) {
      const size_t number = size_t(std::max(1, std::atoi(part.c_str() + mark + 1)));
      found = number <= found.size() ? std::vector{found[number - 1]} : std::vector<Node*>();
    }
    within = std::move(found);
  }
  return within;
}

Node& Hand::seen(const std::string& what) const {
  Node* node = find(what);
  if (!node) throw Failure{whyNotSeen(what) + "; " + tappable()};
  return *node;
}

// Waits until a tap on the middle of the node would reach it, and returns that point. The node is
// looked up anew in each frame, as it may move or be replaced meanwhile.
Point Hand::reachable(const std::string& what) {
  auto reaches = [&] {
    Node* node = find(what);
    if (!node || scrollerAround(*node) || !isInWindow(*node) || !stage_.takesPress(middleOf(*node))) return false;
    // The first touched node of the same family decides. It may lie inside the node, as a button
    // in a row does, or around it, as the button around a label. The scene doesn't count, since
    // everything lies within it.
    for (Node* touched : Touches::reached(*stage_.scene(), middleOf(*node)))
      if (touched->isWithin(*node) || node->isWithin(*touched)) return touched != stage_.scene();
    return false;
  };
  if (!waitUntil(kPatience, reaches)) throw Failure{whyNotReached(seen(what)) + "; " + tappable()};
  // No frame has passed since the test succeeded, so the node is still there.
  return middleOf(*find(what));
}

// --- Telling what is there instead

std::string Hand::whyNotSeen(const std::string& what) const {
  // Tries ever longer beginnings of the path and explains the first that finds nothing, so a
  // closed dialog is blamed rather than the button in it.
  std::string path;
  for (const std::string& step : stepsOf(what)) {
    const std::string around = path;
    path += (path.empty() ? "" : "/") + step;
    if (find(path)) continue;
    if (!findAll(path, true).empty()) return path + " is hidden";
    const size_t mark = step[0] == '"' ? std::string::npos : path.rfind('#');
    // For `closeBtn#3` this counts what `closeBtn` finds; with two of them the answer is "there
    // are only 2".
    const size_t count = mark == std::string::npos ? 0 : findAll(path.substr(0, mark), false).size();
    if (count) return "there " + (count == 1 ? "is only one" : "are only " + std::to_string(count));
    return (step[0] == '"' ? "nothing says " : "nothing is called ") + step + (around.empty() ? "" : " in " + around);
  }
  return "it has just gone";
}

// Goes through the same obstacles as reachable(), which should be kept in step with it: scrolling,
// the window, then what clips or covers the node.
std::string Hand::whyNotReached(Node& node) const {
  if (Node* scroller = scrollerAround(node)) return called(*scroller) + " does not stop scrolling";
  if (!isInWindow(node)) return "it lies outside of the window";
  const Point at = middleOf(node);
  for (Node* around = &node; around; around = around->parent())
    if (around->hidesOutside() && !around->contains(at)) return "it lies outside of " + called(*around);
  // As in reachable(), the node's family may take the touch for it, but not the scene. If none of
  // them does, nothing needs to lie over the node for a tap to fail.
  bool takesTouches = node.touchable();
  for (Node* around = node.parent(); around && around->parent(); around = around->parent())
    takesTouches |= around->touchable();
  visit(node, [&](Node& inner) { takesTouches |= inner.touchable(); });
  auto touched = Touches::reached(*stage_.scene(), at);
  return takesTouches && !touched.empty() ? called(*touched[0]) + " lies over it" : "it takes no touches";
}

// Lists what a tap could reach right now, for the end of a failure's message. Nodes whose middle
// can't be touched are left out, and equal names are told once.
std::string Hand::tappable() const {
  std::vector<Node*> nodes;
  if (stage_.scene()) {
    visit(*stage_.scene(), [&](Node& node) {
      if (!node.touchable() || !node.isSeen() || !isInWindow(node)) return;
      auto reached = Touches::reached(*stage_.scene(), middleOf(node));
      if (std::find(reached.begin(), reached.end(), &node) != reached.end()) nodes.push_back(&node);
    });
  }
  std::stable_sort(nodes.begin(), nodes.end(), readsBefore);
  Words names;
  for (Node* node : nodes) {
    const std::string name = called(*node);
    if (std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
  }
  if (names.empty()) return "there is nothing to tap";
  // Of 31 names or more the first 30 are told, followed by dots.
  if (names.size() > kListed) names = {names.begin(), names.begin() + kListed}, names.push_back("...");
  return "to tap" + whereIs(*nodes[0]) + " there are " + join(names, ", ");
}
