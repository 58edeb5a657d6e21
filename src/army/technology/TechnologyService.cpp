#include "technology/TechnologyService.h"

#include <utility>

#include "reddot/RedDotCommand.h"
#include "technology/TechnologyModel.h"

namespace technology {

namespace {
void take(const Value& reply) {
  model<TechnologyModel>().updateTechnologyList(reply["list"]);
  reddot::RedDotCommand::emitAll();
}

// Not every server's reply to an act brings the new records. Without them the client asks for all before it goes on.
void act(const char* method, int64_t id, Answer answer) {
  answer.onSuccess = [answer](const Value& reply) {
    if (!reply["list"].exists())
      return Http::ask("technology.getList", Value::record(), take, answer, {.showLoading = false});
    if (answer.onSuccess) answer.onSuccess(reply);
  };
  Http::send(method, Value::record({{"id", id}}), take, std::move(answer));
}
}  // namespace

void TechnologyService::getList(const Answer& answer) {
  Http::ask("technology.getList", Value::record(), take, answer);
}

void TechnologyService::activate(int64_t id, const Answer& answer) { act("technology.activation", id, answer); }

void TechnologyService::upgrade(int64_t id, const Answer& answer) { act("technology.upgrade", id, answer); }

}  // namespace technology
