#include "engine/play/Wanderer.h"

#include <algorithm>
#include <cmath>

#include "base/Text.h"

namespace {
constexpr double kLongestFight = 180;  // seconds in which a player may only watch
constexpr double kBored = 30;          // seconds without anything new, after which the wanderer looks for the way out
constexpr int kEnoughTries = 3;
constexpr int kRowsToldApart = 6;  // the further rows of a list count as one
constexpr int kGrid = 5;

constexpr const char* kTexts[] = {"7",
                                  "0",
                                  "-1",
                                  "99999999999999999999",
                                  "Rover",
                                  "rover2024",
                                  "钢铁洪流",
                                  "a@b.example",
                                  "%s %d",
                                  "<b>{}\\\"'",
                                  "../..",
                                  "é 🙂",
                                  "Far more words than anybody would think of typing into so small a box as this one"};
constexpr const char* kPressed[] = {"enter", "enter", "erase", "erase", "delete", "left", "home", "end"};

Point within(const Node& node, double across, double up) {
  const Point at = node.toStage({float(node.size().width * across), float(node.size().height * up)});
  return {std::round(at.x), std::round(at.y)};
}

void collectTouchable(Node& node, std::vector<Node*>& found) {
  if (!node.visible()) return;
  if (node.touchable()) found.push_back(&node);
  for (const auto& child : node.children()) collectTouchable(*child, found);
}

std::string wayTo(const Node& node) { return (node.parent() ? wayTo(*node.parent()) : "") + node.name + "/"; }
}  // namespace

Wanderer::Wanderer(Stage& stage, Bounds bounds, uint32_t seed, Means means)
    : stage_(stage), bounds_(std::move(bounds)), means_(std::move(means)), random_(seed) {}

// --- Looking

bool Wanderer::isShunned(const std::vector<Node*>& touched) const {
  for (const Node* node : touched)
    for (; node; node = node->parent())
      if (bounds_.shunned.contains(node->name)) return true;
  return false;
}

bool Wanderer::reaches(Node& node, Point at) const {
  if (!stage_.scene()->contains(at) || !stage_.takesPress(at)) return false;
  const auto touched = Touches::reached(*stage_.scene(), at);
  return std::ranges::count(touched, &node) && !isShunned(touched);
}

// All nodes that a finger can reach: touched in their middle, or, where that is covered, at one of many points all over
// the window.
std::vector<Wanderer::Target> Wanderer::inReach() const {
  Scene* scene = stage_.scene();
  if (!scene) return {};
  std::vector<Node*> nodes;
  collectTouchable(*scene, nodes);
  std::map<Node*, Point> places;
  auto feel = [&](Point at, Node* meant) {
    if (!scene->contains(at) || !stage_.takesPress(at)) return;
    const auto touched = Touches::reached(*scene, at);
    if (isShunned(touched)) return;
    for (Node* node : touched)
      if (node == meant || !places.contains(node)) places[node] = at;
  };
  for (int x = 0; x < kGrid; ++x)
    for (int y = 0; y < kGrid; ++y) feel(within(*scene, (x + 0.1) / (kGrid - 0.8), (y + 0.1) / (kGrid - 0.8)), nullptr);
  for (Node* node : nodes) feel(within(*node, 0.5, 0.5), node);

  std::vector<Target> targets;
  for (Node* node : nodes)
    if (places.contains(node)) targets.push_back({node, places[node]});
  return targets;
}

void Wanderer::look(double now) {
  now_ = now;
  bool seesNews = false;
  targets_ = inReach();
  std::map<std::string, int> namesakes;
  for (Target& target : targets_) {
    const std::string path = wayTo(*target.node);
    const auto [known, isNew] = things_.try_emplace(path + std::to_string(std::min(++namesakes[path], kRowsToldApart)));
    Thing& thing = *(target.thing = &known->second);
    if (tried_ && thing.seen < triedAt_) tried_->opens.push_back(&thing);
    thing.seen = now;
    seesNews |= isNew;
    if (path.find("/" + bounds_.home + "/") != path.npos) atHome_ = now;
  }
  if (!seesNews && !isHome()) return;
  astraySince_ = now;
  for (auto& [path, thing] : things_) thing.triesAstray = 0;
}

bool Wanderer::isTrapped() const {
  return now_ - astraySince_ > kLongestFight && std::ranges::all_of(things_, [&](const auto& known) {
           const Thing& thing = known.second;
           return thing.seen < now_ - kLongestFight || thing.triesAstray >= kEnoughTries;
         });
}

// --- Acting

std::vector<std::string> Wanderer::step(bool homewards) {
  if (stage_.isTyping() && chance() < 0.8) {
    return {chance() < 0.6 ? std::string("type ") + kTexts[below(std::size(kTexts))]
                           : std::string("key ") + kPressed[below(std::size(kPressed))]};
  }
  if (targets_.empty()) return {"pause 1"};
  const std::string act = touch(choose(homewards || now_ - astraySince_ > kBored));
  // The wanderer mostly keeps a player's pace. Now and then its next touch comes before the screen has answered.
  const double pace = chance();
  if (pace < 0.15) return {act};
  return {act, pace < 0.95 ? "pause 0.4" : "pause 2"};
}

const Wanderer::Target& Wanderer::choose(bool homewards) {
  // The promise of a thing is how much untried there is behind it. It halves with each screen that lies between.
  for (auto& [path, thing] : things_) {
    thing.promise = 1 / std::pow(1. + thing.tries, 2);
    for (const Thing* opened : thing.opens) thing.promise = std::max(thing.promise, opened->promise / 2);
  }
  std::vector<double> upTo;
  double sum = 0;
  for (const auto& [node, at, thing] : targets_) {
    double worth = homewards ? 1 / (1. + thing->triesAstray) : thing->promise;
    if (node->wantsDrags() && !homewards) worth = std::max(worth, 0.5 / (1 + thing->tries));  // scrolling may show more
    upTo.push_back(sum += worth * worth);
  }
  return targets_[std::ranges::lower_bound(upTo, chance() * sum) - upTo.begin()];
}

std::string Wanderer::touch(const Target& target) {
  Node& node = *target.node;
  tried_ = target.thing;
  triedAt_ = now_;
  const std::string name = reaches(node, within(node, 0.5, 0.5)) ? nameOf(node) : "";
  const double whim = tried_->tries == 0 && !node.wantsDrags() ? 1 : chance();  // a thing's first try is a plain tap
  const bool drags = !name.empty() && whim < (node.wantsDrags() ? 0.9 : 0.1);
  if (!drags || node.wantsDrags()) {  // dragging a button doesn't count as a try
    ++tried_->tries, ++tried_->triesAstray;
    tried_->opens.clear();
  } else {
    tried_ = nullptr;
  }
  if (drags) {
    const int across = below(801) - 400, up = below(601) - 300;
    return fillIn("drag %s %d %d", name, across, up);
  }
  if (!name.empty() && whim < 0.2) return fillIn("hold %s %d", name, 1 + below(2));
  if (!name.empty() && whim > 0.35) return "tap " + name;
  const double across = chance(), up = chance();
  const Point anywhere = within(node, across, up), at = reaches(node, anywhere) ? anywhere : target.at;
  return fillIn("tapat %d %d", int(at.x), int(at.y));
}

// The node's name for a drive's line: its screen, its own name, and its number among several. Empty if a drive can't
// name it.
std::string Wanderer::nameOf(Node& node) const {
  Node* named = &node;
  while (named && named->name.empty()) named = named->parent();
  if (!named) return "";
  Node* screen = named->parent();
  while (screen && (!screen->view() || screen->name.empty())) screen = screen->parent();
  const std::string name = (screen ? screen->name + "/" : "") + named->name;
  if (name.find_first_of(" \"#") != name.npos) return "";
  if (means_(name, node)) return name;
  for (int number = 2; number <= 2 * kRowsToldApart; ++number)
    if (const std::string nth = fillIn("%s#%d", name, number); means_(nth, node)) return nth;
  return "";
}
