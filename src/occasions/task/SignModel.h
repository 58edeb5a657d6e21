// The sign-in: an award for each day on which the player comes, by its number within the month, and an extra one for
// enough of them.
#pragma once
#include "core/BaseModel.h"
#include "core/Http.h"

namespace task {

struct SignModel : BaseModel {
  int64_t count = 0, days = 0;  // of this month
  bool isSignedToday = false, isExtraClaimed = false;

  static const Value& extra();  // its row of sign_num_award
  bool isExtraWaiting() const { return count >= extra()["sum"].whole() && !isExtraClaimed; }
};

// Each reply tells the whole state.
namespace SignService {
void get(Answer answer);
void sign(Answer answer);
void getExtra(Answer answer);
}  // namespace SignService

}  // namespace task
