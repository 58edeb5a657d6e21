// The server's record of what waits for the player, "red_point". It comes with the login and once a minute from then
// on. In between, features correct the record when the player has just seen or claimed something. The rules of red dots
// read it:
//
//   onRule(RedDotType::M_TRAIN, [] { return mark(isLit("train")); });
#pragma once
#include <string_view>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace reddot {

inline constexpr char RECORD_CHANGED[] = "redDotRecordChanged";

class RedDotModel : public BaseModel {
 public:
  void init(const Value& record);
  void correct(std::string_view field, const Value& value);

  const Value& operator[](std::string_view field) const { return record_[field]; }
  int64_t count(std::string_view field) const { return record_[field].whole(); }  // 0 if the record lacks the field

 private:
  void tellNews(int64_t formerRank) const;

  Value record_;
};

// Whether a field of the record says that something waits. This suits most fields; a few have a meaning of their own.
inline bool isLit(std::string_view field) { return model<RedDotModel>().count(field) == 1; }

namespace RedDotService {
void get();
}

}  // namespace reddot
