#include "technology/TechnologyService.h"

#include "reddot/RedDotCommand.h"
#include "technology/TechnologyModel.h"

namespace technology {

namespace {
void take(const Value& reply) {
  model<TechnologyModel>().updateTechnologyList(reply["list"]);
  reddot::RedDotCommand::emitAll();
}
}  // namespace

void TechnologyService::getList(const Answer& answer) {
  Http::ask("technology.getList", Value::record(), take, answer);
}

void TechnologyService::activate(int64_t id, const Answer& answer) {
  Http::send("technology.activation", Value::record({{"id", id}}), take, answer);
}

void TechnologyService::upgrade(int64_t id, const Answer& answer) {
  Http::send("technology.upgrade", Value::record({{"id", id}}), take, answer);
}

}  // namespace technology
