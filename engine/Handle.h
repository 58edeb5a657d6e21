// The two handles of a node: `Own` keeps the node alive, `Ref` only knows it and turns empty when it is gone.
#pragma once
#include <memory>
#include <utility>

class Node;

// Removes a node for good. Its clean-up hooks run and every `Ref` to it turns empty at once. Its memory stays until the
// end of the frame, so a handler may safely remove the very node, screen or scene it belongs to.
struct Farewell {
  void operator()(Node* node) const;
};

template <class T>
using Own = std::unique_ptr<T, Farewell>;

template <class T, class... Arguments>
Own<T> make(Arguments&&... arguments) {
  return Own<T>(new T(std::forward<Arguments>(arguments)...));
}

template <class T = Node>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* node) : slot_(node ? node->slot() : nullptr) {}
  Ref(T& node) : Ref(&node) {}
  Ref(const Own<T>& node) : Ref(node.get()) {}
  template <class Other>
  requires std::is_convertible_v<Other*, T*> Ref(const Ref<Other>& other) : Ref(other.get()) {}

  T* get() const { return slot_ ? static_cast<T*>(*slot_) : nullptr; }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return get() != nullptr; }
  bool operator==(const Ref& other) const { return get() == other.get(); }

 private:
  std::shared_ptr<Node*> slot_;
};
