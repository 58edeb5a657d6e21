// Records: one object for each thing that the server tells of, such as a tank, an item or a mail. Their fields are
// properties, which remember whether they were ever given a value and tell an observer of every later one:
//
//   struct TankEntity : BaseEntity {
//     Property<int64_t> level{this, "level"}, exp{this, "exp"};
//   };
//   tank.level.observe([](int64_t old, int64_t now) { ... });
//   tank.bindAll(reply["tank"]);
#pragma once
#include <functional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/Value.h"

class BaseEntity;

class BaseProperty {
 public:
  BaseProperty(BaseEntity* record, const char* name);
  virtual ~BaseProperty() = default;
  BaseProperty(const BaseProperty&) = delete;
  BaseProperty& operator=(const BaseProperty&) = delete;
  const char* name() const { return name_; }
  bool isBound() const { return bound_; }  // whether a value was ever given; false and 0 are values, too
  virtual void read(const Value& value) = 0;

 protected:
  bool bound_ = false;

 private:
  const char* name_;
};

template <class T>
class Property : public BaseProperty {
 public:
  using Observer = std::function<void(const T& old, const T& now)>;
  Property(BaseEntity* record, const char* name, T other = {}) : BaseProperty(record, name), value_(std::move(other)) {}

  operator const T&() const { return value_; }
  const T& operator()() const { return value_; }
  // The first value is stored without a word to the observer. Every later one is told to it, even an equal one.
  Property& operator=(T value) {
    T old = std::exchange(value_, std::move(value));
    if (std::exchange(bound_, true) && observer_) {
      auto observer = observer_;
      observer(old, value_);
    }
    return *this;
  }
  Property& operator=(const Property& other) { return *this = other.value_; }
  void observe(Observer observer) { observer_ = std::move(observer); }

  void read(const Value& value) override;

 private:
  T value_;
  Observer observer_;
};

class BaseEntity {
 public:
  virtual ~BaseEntity() = default;
  void bindAll(const Value& data);  // gives a value to every property that the data names

 private:
  friend BaseProperty;
  std::vector<BaseProperty*> properties_;
};

template <class T>
void Property<T>::read(const Value& value) {
  if constexpr (std::is_same_v<T, Value>)
    *this = value;
  else if constexpr (std::is_same_v<T, bool>)
    *this = value.flag();
  else if constexpr (std::is_integral_v<T>)
    *this = T(value.whole());
  else if constexpr (std::is_floating_point_v<T>)
    *this = T(value.number());
  else
    *this = value.text();
}
