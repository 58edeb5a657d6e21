// Every screen, panel, cell, dialog and alert is a view. A view lives on a node and gives it its behaviour; the node
// comes from a layout, or stands empty, or stands in another view's layout already.
//
//   class GarageView : public BaseView {
//    public:
//     GarageView() : BaseView("view/garage/GarageView") {
//       OnClick("changeTankBtn", [this] { pickTank(); });
//     }
//     void onEnter() override {
//       listen(EventUtil::LINEUP_SUCCESS, [this] { refresh(); });
//       refresh();
//     }
//
//    private:
//     Label& tankName = InjectView<Label>("tankName");
//   };
//
// docs/screens.md shows how to add a screen.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "base/Log.h"
#include "base/Value.h"
#include "engine/Node.h"
#include "rules/SoundType.h"

// How a tap is answered, beside its handler.
struct TapOptions {
  const char* audioType = SoundType::COMMON_CLICK;
  bool hasAudio = true;
  bool isScale = true;                                     // shrinks a little while pressed
  bool afterDrag = true;                                   // answers even if the finger has strayed on its way
  std::function<void()> beganFunc = {};                    // called when a finger presses the target
  std::function<void()> canceledFunc = {};                 // called instead of the handler when the touch was no tap
  std::function<void(const Touch& touch)> eventFunc = {};  // called first, with everything that the finger does
};

inline const TapOptions kUsualTap;
// For buttons that lead out of a screen, and on some screens the buttons beside them: the tap sounds like closing, and
// the button doesn't shrink.
inline const TapOptions kFirmTap{.audioType = SoundType::BTN_CLOSE, .isScale = false};

class ViewStack;

class BaseView : public View {
 public:
  // "view/garage/GarageView", or a module's "legion/ui/basic/HallView"; without a layout the node is empty.
  explicit BaseView(std::string_view layout = {});

  Node& node() const { return *node_; }
  Life& life() const { return node_->life(); }  // for callbacks that shall end with the view

  // --- Nodes of the view's layout, by name. Nodes of further views on it aren't found. A node that is missing or of
  // another kind is reported, and an invisible stand-in takes its place.
  template <class T = Node>
  T& InjectView(std::string_view name);
  // Makes another view live on a node of this layout. That view finds its nodes among this node's children instead of
  // having a layout of its own.
  template <class V, class... Arguments>
  V& InjectCustomView(std::string_view name, Arguments&&... arguments);

  // --- Adds a further view to this one, or to a node of it. If the view's constructor takes a record of options called
  // `Params`, the options can be written in braces: addView<ViewStyle1>({.titleUrl = "..."}).
  template <class V, class... Arguments>
  V& addView(Arguments&&... arguments) {
    return addViewTo<V>(*node_, std::forward<Arguments>(arguments)...);
  }
  template <class V>
  V& addView(const typename V::Params& params) {
    return addViewTo<V>(*node_, params);
  }
  template <class V, class... Arguments>
  V& addViewTo(Node& parent, Arguments&&... arguments);
  template <class V>
  V& addViewTo(Node& parent, const typename V::Params& params);

  // --- Taps. Any node can answer a tap; it then keeps the touch from the nodes beneath it.
  void OnClick(std::string_view name, std::function<void()> endedFunc, const TapOptions& options = {});
  void OnClick(Node& target, std::function<void()> endedFunc, const TapOptions& options = {});
  // The button that leads out of the view; Escape presses it, too. Without a handler it dismisses the view. If a
  // damaged layout lacks the button, another one takes its place.
  void OnClose(std::string_view name, std::function<void()> leave = {}, const TapOptions& options = kFirmTap);
  void OnClose(Node& target, std::function<void()> leave = {}, const TapOptions& options = kFirmTap);
  // For things on a ground that the player drags, such as the city's buildings: they don't shrink, and the touch goes
  // on to the ground.
  void OnClickForBuilding(std::string_view name, std::function<void()> endedFunc, const TapOptions& options = {});
  void OnClickForBuilding(Node& target, std::function<void()> endedFunc, const TapOptions& options = {});

  // Hears an event until the view leaves the stage; belongs into onEnter.
  void listen(std::string_view event, std::function<void()> callback);
  void listen(std::string_view event, std::function<void(const Value& usedata)> callback);

  // Shows the present state of the models. Call it after every change. A renewal (ui/Renewal.h) calls it, too, at any
  // moment.
  virtual void refresh() {}

  // Removes this view for good, whether it's a screen, a dialog or a cell. A screen that it covered comes back.
  virtual void dismiss();

 private:
  template <class V, class... Arguments>
  friend Own<Node> create(Arguments&&... arguments);

  friend ViewStack;

  static Node* find(const Node& family, std::string_view name);
  Node& standIn(std::string_view name, Own<Node> node);

  static Node* adopted_;  // the node on which the next view shall live; see InjectCustomView
  Own<Node> born_;        // holds the view's node until the node owns the view
  Node* node_;
  bool isGuest_;                // the node belongs to another view's layout
  ViewStack* stack_ = nullptr;  // the stack on which the view lies
};

// Makes a view that stands nowhere yet, and returns its node, which owns it: list.append(create<ChatLine>(words)).
template <class V, class... Arguments>
Own<Node> create(Arguments&&... arguments) {
  auto view = std::make_unique<V>(std::forward<Arguments>(arguments)...);
  Own<Node> node = std::move(static_cast<BaseView&>(*view).born_);
  node->settle(std::move(view));
  return node;
}
template <class V>
Own<Node> create(const typename V::Params& params) {
  return create<V, const typename V::Params&>(params);
}

// The view that lives on a node, such as the row of a list.
template <class V>
V& viewOf(const Node& node) {
  return dynamic_cast<V&>(*node.view());
}

template <class T>
T& BaseView::InjectView(std::string_view name) {
  if (T* found = dynamic_cast<T*>(find(*node_, name))) return *found;
  return static_cast<T&>(standIn(name, make<T>()));
}

template <class V, class... Arguments>
V& BaseView::InjectCustomView(std::string_view name, Arguments&&... arguments) {
  Node& place = InjectView(name);
  adopted_ = &place;
  place.settle(std::make_unique<V>(std::forward<Arguments>(arguments)...));
  return viewOf<V>(place);
}

template <class V, class... Arguments>
V& BaseView::addViewTo(Node& parent, Arguments&&... arguments) {
  return viewOf<V>(parent.add(create<V>(std::forward<Arguments>(arguments)...)));
}
template <class V>
V& BaseView::addViewTo(Node& parent, const typename V::Params& params) {
  return viewOf<V>(parent.add(create<V>(params)));
}
