// The sign-in: an award for each day of the month on which the player comes, and an extra one for a certain number of
// days.
#pragma once
#include "core/BaseModel.h"
#include "core/Http.h"

namespace task {

struct SignModel : BaseModel {
  int64_t count = 0, days = 0;  // how often the player has signed in this month, and its number of days
  bool isSignedToday = false, isExtraClaimed = false;

  static const Value& extra();  // the extra award's row of the table sign_num_award
  bool isExtraWaiting() const { return count >= extra()["sum"].whole() && !isExtraClaimed; }
};

// The sign-in's requests. Each reply brings the whole state of the sign-in.
namespace SignService {
void get(Answer answer);
void sign(Answer answer);
void getExtra(Answer answer);
}  // namespace SignService

}  // namespace task
