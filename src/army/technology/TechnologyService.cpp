#include "technology/TechnologyService.h"

#include "reddot/RedDotCommand.h"
#include "technology/TechnologyModel.h"

namespace technology {

namespace {
void send(const char* method, const Value& p, const Answer& answer) {
  const auto take = [](const Value& reply) {
    model<TechnologyModel>().updateTechnologyList(reply["list"]);
    reddot::RedDotCommand::emitAll();
  };
  Http::send(method, p, take, answer);
}
}  // namespace

void TechnologyService::getList(const Answer& answer) { send("technology.getList", Value::record(), answer); }

void TechnologyService::activate(int64_t id, const Answer& answer) {
  send("technology.activation", Value::record({{"id", id}}), answer);
}

void TechnologyService::upgrade(int64_t id, const Answer& answer) {
  send("technology.upgrade", Value::record({{"id", id}}), answer);
}

}  // namespace technology
