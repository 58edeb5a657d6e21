// Logs a new commander of this level in to the local server, as a visitor: a player without an account. For tests that
// play a feature's service against that server.
#pragma once
#include "core/Http.h"
#include "core/LoginSteps.h"
#include "rules/Signing.h"
#include "tests/core/TestGame.h"

inline void logInVisitor(TestGame& game, int level) {
  game.server.pull("newcomer level " + std::to_string(level));
  const std::string device = "phone", sign = Signing::deviceSignature(device, Signing::keyFor(dru.product));
  const Value visitor = Value::record(
      {{"uid", device}, {"sessionid", device}, {"mac", device}, {"sign", sign}, {"is_visitor", 1}, {"s", 1}});
  Http::send("System.login", visitor, passLogin);
  game.mailroom.deliver();
}
