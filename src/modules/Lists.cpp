/*
 * Arranges nodes in rows, columns and stacks, and takes values from either end of a queue.
 * ListNode keeps `data` in step with its children and lays all cells out anew after each change. A
 * stack passes ownership to and fro: the container owns the top node, and the entry's `waiting`
 * owns a covered one.
 */
#include "modules/Lists.h"

#include <algorithm>

// --- ListNode

void ListNode::align(std::vector<Own<Node>> cells, float cellSize, char direction) {
  // Both must be set before the cells come, as each add() lays the list out with them.
  cellSize_ = cellSize, direction_ = direction;
  clear();
  for (Own<Node>& cell : cells) add(std::move(cell));
}

void ListNode::addlAt(Own<Node> cell, int place) {
  // The place is clamped, so with three cells place 0 inserts at the front and place 9 at the end.
  // The reference is taken here because the next line gives `cell` away.
  data.insert(data.begin() + std::clamp(place - 1, 0, int(data.size())), *cell);
  Node::add(std::move(cell));
  layOut();
}

void ListNode::removeAt(int place) {
  if (place < 1 || place > int(data.size())) return;
  // Held apart from `data`, as the entry is erased before the node itself is removed.
  const Ref<> cell = data[place - 1];
  data.erase(data.begin() + place - 1);
  if (cell) cell->remove();
  layOut();
}

void ListNode::swap(int one, int other) {
  // Unlike removeAt, this throws std::out_of_range for a place that doesn't exist.
  std::swap(data.at(one - 1), data.at(other - 1));
  layOut();
}

void ListNode::clear() {
  while (!data.empty()) removeAt(int(data.size()));
}

// Cells of size 50 stand at x = 0, 50, 100 with 'h', and at y = -50, -100, -150 with 'v'.
void ListNode::layOut() {
  for (size_t i = 0; i < data.size(); ++i)
    if (data[i]) data[i]->setPosition(direction_ == 'h' ? Point{i * cellSize_, 0} : Point{0, -(i + 1.f) * cellSize_});
}

// --- ListUtil

void ListUtil::autoAlign(const std::vector<Ref<>>& nodes, float gap, char direction) {
  Point at;
  const auto place = [&](const Ref<>& node) {
    node->setPosition(at);
    at = at + (direction == 'h' ? Point{node->size().width + gap, 0} : Point{0, node->size().height + gap});
  };
  // A column is built upwards from its last node: with heights 30 and 20 and a gap of 5, the
  // second node is at 0 and the first at 25.
  direction == 'h' ? std::for_each(nodes.begin(), nodes.end(), place)
                   : std::for_each(nodes.rbegin(), nodes.rend(), place);
}

void ListUtil::align(const std::vector<Ref<>>& nodes, Size cell, char direction) {
  for (size_t i = 0; i < nodes.size(); ++i)
    nodes[i]->setPosition(direction == 'h' ? Point{i * cell.width, 0} : Point{0, i * cell.height});
}

// --- ListUtils

Value ListUtils::popleft(List& list) {
  // Popping an empty deque is undefined behaviour, so the test comes first.
  if (list.empty()) throw std::out_of_range("list is empty");
  Value value = std::move(list.front());
  list.pop_front();
  return value;
}

Value ListUtils::popright(List& list) {
  if (list.empty()) throw std::out_of_range("list is empty");
  Value value = std::move(list.back());
  list.pop_back();
  return value;
}

// --- Stacks

void StackUtil::push(Node& container, Stack& stack, Own<Node> node) {
  // The former top moves from its container into its own entry. After popAllExcept the top entry
  // may still hold its node in `waiting`; then there is nothing to take.
  if (Node* covered = peek(stack); covered && !stack.back().waiting) stack.back().waiting = covered->take();
  stack.push_back({*node, nullptr});
  container.add(std::move(node));
}

void StackUtil::pop(Node& container, Stack& stack) {
  if (stack.empty()) return;
  if (Node* top = peek(stack)) top->remove();
  stack.pop_back();
  if (!stack.empty() && stack.back().waiting) container.add(std::move(stack.back().waiting));
}

Node* StackUtil::peek(const Stack& stack) { return stack.empty() ? nullptr : stack.back().node.get(); }

void StackUtil::popAllExcept(Stack& stack, int place) {
  // Going from the top down, an erased entry doesn't shift the places that are still to be
  // visited. Place 0 matches no entry, so popAll spares none.
  for (int top = int(stack.size()); top > 0; --top) {
    if (top == place) continue;
    if (Node* node = stack[top - 1].node.get()) node->remove();
    stack.erase(stack.begin() + top - 1);
  }
}
void StackUtil::popAll(Stack& stack) { popAllExcept(stack, 0); }
void StackUtil::popAllExceptFirst(Stack& stack) { popAllExcept(stack, 1); }

void StackNode::push(Node& held) {
  const int place = contains(held);
  if (place < 1 || &held == peek()) return;
  // Ownership must leave the entry before the entry is erased, or the node would be destroyed with
  // it. Erasing it before the push keeps the node from standing in the stack twice.
  Own<Node> node = std::move(table[place - 1].waiting);
  table.erase(table.begin() + place - 1);
  push(std::move(node));
}

int StackNode::contains(const Node& node) const {
  const auto found =
      std::ranges::find_if(table, [&](const StackUtil::Entry& entry) { return entry.node.get() == &node; });
  return found == table.end() ? -1 : int(found - table.begin()) + 1;
}
