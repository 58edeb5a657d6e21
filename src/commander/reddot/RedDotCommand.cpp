/*
 * Keeps one rule for each key and the nodes that carry its mark. Adding a node or emitting a key
 * asks the rule and then creates, changes or removes a RedDot child of the node. The child bears
 * the key as its name, which is how it is found again.
 */
#include "reddot/RedDotCommand.h"

#include <cassert>
#include <map>
#include <string>
#include <vector>

#include "core/Registry.h"
#include "engine/Attempt.h"
#include "reddot/RedDot.h"

namespace reddot {

namespace {
struct Signal {
  Life::Watch visit;
  Ref<> node;
  Mark ruled;  // what the key's rule said last; the node may show another mark since, given by emitSignal(key, mark)
};
std::map<std::string, std::vector<Signal>, std::less<>> signals;
Registry<std::string, std::function<Mark()>> rules("dot rule");

constexpr int kInFront = 100;

Mark ruleOf(std::string_view key) {
  const auto* rule = rules.find(key);
  Mark mark = Mark::None;
  // Without a rule, or if the rule gives no answer, the mark stays None.
  if (rule) attempt([&] { mark = (*rule)(); });
  return mark;
}

void show(Node& node, std::string_view key, Mark mark) {
  Node* dot = node.child(key);
  if (mark == Mark::None) {
    if (dot) dot->remove();
    return;
  }
  if (!dot) {
    dot = &node.add(make<RedDot>(key), kInFront);
    dot->name = key;
  }
  // The cast relies on the name: a child of another type must not be named like a dot's key.
  static_cast<RedDot*>(dot)->update(mark == Mark::New);
}
}  // namespace

void RedDotCommand::onRule(std::string_view key, std::function<Mark()> rule) {
  rules.add(std::string(key), std::move(rule));
}

void RedDotCommand::addSignal(std::string_view key, Node& node) {
  assert(node.isOnStage());  // `signals` only forgets a node once it has left the stage
  auto& carriers = signals[std::string(key)];
  // Nodes whose visit has ended are dropped here and in emitAll(); the emitting functions merely
  // pass over them.
  std::erase_if(carriers, [](const Signal& signal) { return signal.visit.ended(); });
  carriers.push_back({node.visit().watch(), node, ruleOf(key)});
  show(node, key, carriers.back().ruled);
}

void RedDotCommand::emitSignal(std::string_view key) {
  const auto found = signals.find(key);
  if (found == signals.end()) return;
  const Mark mark = ruleOf(key);
  // Only the rule's own answer is stored. A mark given by hand leaves `ruled` alone, so it
  // outlasts emitAll() until the rule changes its mind: if the rule said Dot and a caller shows
  // None, None stays while the rule still says Dot.
  for (Signal& signal : found->second) signal.ruled = mark;
  emitSignal(key, mark);
}

void RedDotCommand::emitSignal(std::string_view key, Mark mark) {
  const auto found = signals.find(key);
  if (found == signals.end()) return;
  for (const Signal& signal : found->second)
    if (!signal.visit.ended()) show(*signal.node, key, mark);
}

void RedDotCommand::emitAll() {
  for (auto& [key, carriers] : signals) {
    std::erase_if(carriers, [](const Signal& signal) { return signal.visit.ended(); });
    if (!carriers.empty() && carriers.front().ruled != ruleOf(key)) emitSignal(key);
  }
}

}  // namespace reddot
