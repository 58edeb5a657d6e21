/*
 * Keeps views_ and the node tree in step: push parks the covered view under wings_ before the new
 * one is added, and removals end in uncover, which fetches the top view back from there.
 */
#include "ui/ViewStack.h"

#include <algorithm>

#include "engine/Stage.h"

// Whenever a view's onEnter or onExit runs, this stack is in order: they may push views, dismiss them or ask for them.

ViewStack::ViewStack(bool isRetain) : isRetain_(isRetain) { setSize(Stage::current().size()); }

Node& ViewStack::push(Own<Node> view) {
  Node& it = *view;
  viewOf<BaseView>(it).stack_ = this;
  if (Node* covered = isRetain_ ? nullptr : currentView())
    if (Own<Node> waiting = covered->take()) wings_->add(std::move(waiting));
  it.makeSheet();
  // Listed before it is added, so that its onEnter already finds it as the current view.
  views_.push_back(it);
  add(std::move(view), 0);
  return it;
}

Node& ViewStack::replace(Own<Node> view) {
  if (Ref<> old = currentView()) {
    // No uncover here, or the view beneath would enter just to be covered again.
    std::erase(views_, old);
    old->remove();
  }
  return push(std::move(view));
}

void ViewStack::pop() {
  if (Node* top = currentView()) remove(*top);
}

void ViewStack::remove(Node& view) {
  std::erase(views_, Ref<>(view));
  view.remove();
  uncover();
}

void ViewStack::shrink(size_t count) {
  if (views_.size() <= count) return;
  // The list is cut before the first removal, because an onExit may push or dismiss views.
  std::vector<Ref<>> gone(views_.begin() + count, views_.end());
  views_.resize(count);
  for (auto view = gone.rbegin(); view != gone.rend(); ++view)
    if (*view) (*view)->remove();
  uncover();
}

void ViewStack::uncover() {
  Node* top = currentView();
  if (top && top->parent() == wings_.get()) add(top->take(), 0);
  uncovered();
}

Node* ViewStack::currentView() const { return views_.empty() ? nullptr : views_.back().get(); }
int ViewStack::size() const { return int(views_.size()); }
