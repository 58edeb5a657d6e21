// Lists that downloaded modules use: nodes in rows and columns, a queue with two ends, and stacks of nodes of which
// only the top one is seen.
#pragma once
#include <deque>
#include <stdexcept>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

// A list whose cells stand side by side from its origin to the right ('h'), or below each other from there ('v').
// Places count from 1.
class ListNode : public Node {
 public:
  void align(std::vector<Own<Node>> cells, float cellSize, char direction);
  void add(Own<Node> cell) { addlAt(std::move(cell), int(data.size()) + 1); }
  void addlAt(Own<Node> cell, int place);
  void removeAt(int place);
  void swap(int one, int other);
  void clear();

  std::vector<Ref<>> data;

 private:
  void layOut();
  float cellSize_ = 0;
  char direction_ = 'h';
};

namespace ListUtil {
// Places nodes by their own sizes: 'h' from 0 to the right, 'v' one below the other with the last one at 0.
void autoAlign(const std::vector<Ref<>>& nodes, float gap, char direction);
// Places nodes in equal cells from 0 on: 'h' to the right, 'v' upwards.
void align(const std::vector<Ref<>>& nodes, Size cell, char direction);
}  // namespace ListUtil

namespace ListUtils {
using List = std::deque<Value>;
inline void pushleft(List& list, Value value) { list.push_front(std::move(value)); }
inline void pushright(List& list, Value value) { list.push_back(std::move(value)); }
Value popleft(List& list);  // throws if the list is empty
Value popright(List& list);
}  // namespace ListUtils

// Nodes on top of each other, of which only the top one is in its container and seen. Places count from 1, the lowest.
namespace StackUtil {
struct Entry {
  Ref<> node;
  Own<Node> waiting;  // owns the node while another one covers it
};
using Stack = std::vector<Entry>;

void push(Node& container, Stack& stack, Own<Node> node);
void pop(Node& container, Stack& stack);  // does nothing on an empty stack, like the functions below
Node* peek(const Stack& stack);
void popAll(Stack& stack);
void popAllExceptFirst(Stack& stack);  // the first node stays, but isn't put back into its container
void popAllExcept(Stack& stack, int place);
}  // namespace StackUtil

class StackNode : public Node {
 public:
  void push(Own<Node> node) { StackUtil::push(*this, table, std::move(node)); }
  void push(Node& held);  // brings a covered node of this stack to the top
  void pop() { StackUtil::pop(*this, table); }
  void replace(Own<Node> node) { pop(), push(std::move(node)); }
  Node* peek() const { return StackUtil::peek(table); }
  void popAll() { StackUtil::popAll(table); }
  void popAllExceptFirst() { StackUtil::popAllExceptFirst(table); }
  void popAllExcept(int place) { StackUtil::popAllExcept(table, place); }
  int contains(const Node& node) const;  // the node's place in the stack; -1 if it isn't there
  using Node::contains;

  StackUtil::Stack table;
};
