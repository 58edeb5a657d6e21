#include "account/LoginModel.h"
#include "core/LoginSteps.h"

namespace account {

void install() {
  onState(LoginStep::BindAward, [](const Value& reply) {
    const Value& award = reply["main"]["bind_award"];  // a number, or a record with `is_ok`
    model<LoginModel>().hasBindAward = award.flag() || award["is_ok"].flag();
  });
}

}  // namespace account
