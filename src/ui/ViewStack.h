// Views on top of each other, such as the screens or the dialogs of a scene. The top one is on the stage; a covered one
// leaves it, keeps its place and enters again when it is uncovered. A retaining stack leaves covered views on the
// stage.
//
// A view takes itself off its stack with `dismiss`.
#pragma once
#include <vector>

#include "ui/BaseView.h"

class ViewStack : public Node {
 public:
  explicit ViewStack(bool isRetain = false);

  // Adds a view on top. When this returns, the new view has entered, and the one that it covers has left unless the
  // stack retains it.
  template <class V, class... Arguments>
  V& push(Arguments&&... arguments) {
    return viewOf<V>(push(create<V>(std::forward<Arguments>(arguments)...)));
  }
  Node& push(Own<Node> view);
  Node& replace(Own<Node> view);  // puts a view in place of the top one

  void pop();                      // does nothing on an empty stack
  void remove(Node& view);         // removes a view wherever it lies in the stack
  void popToRoot() { shrink(1); }  // removes all but the lowest view
  void clean() { shrink(0); }

  Node* currentView() const;  // the top view; nothing on an empty stack
  int size() const;

  std::function<void()> uncovered = [] {};  // called after views were removed from the stack

 private:
  void shrink(size_t count);
  void uncover();

  std::vector<Ref<>> views_;        // the views, the lowest first
  Own<Node> wings_ = make<Node>();  // holds the covered views while they are off the stage
  bool isRetain_;
};
