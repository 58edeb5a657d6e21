#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"

// The phone platform's own code, which does what needs a store or a partner: logins, purchases, sharing, links.
//
// There are two ways of calling, and each platform knows only one of them. The result is the method's, an empty Value
// for a method without one, and nothing when the call itself fails. Callbacks run between frames, or never:
//
//   native.callBySignature(api, "Login", "(ZI)V", {false}, guarded(life_, [this](auto& answer) { loggedIn(answer); }));
class NativeSide {
 public:
  enum class Platform { Android, Ios, Desktop };

  virtual ~NativeSide() = default;
  virtual Platform platform() const = 0;

  // Android: calls a static method, found by name and signature. The callback is passed as the signature's last "I",
  // and gets one text.
  using TextCallback = std::function<void(const std::string& answer)>;
  virtual std::optional<Value> callBySignature(const std::string& className, const std::string& method,
                                               const std::string& signature, const std::vector<Value>& arguments = {},
                                               TextCallback callback = {}) = 0;

  // iOS and the desktop: calls a static method with one record. The callback is passed as the record's field
  // `callback`, and gets plain values.
  using ValuesCallback = std::function<void(const std::vector<Value>& answer)>;
  virtual std::optional<Value> callWithRecord(const std::string& className, const std::string& method,
                                              const Value& record = {}, ValuesCallback callback = {}) = 0;
};
