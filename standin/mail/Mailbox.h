// What a commander does with his mail: he reads and tidies it, and writes to others and to customer service.
#pragma once
#include "standin/Game.h"

namespace mail {

Value actOnMail(Game& game, Commander& commander, const Value& p);
Value actOnServiceMail(Game& game, Commander& commander, const Value& p);
Value write(Game& game, Commander& writer, const std::string& name, const std::string& content);
void addFlags(const Commander& commander, Value& dots);

}  // namespace mail
