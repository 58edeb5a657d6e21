/*
 * Points the game's addresses in `dru` at a server on this machine and then talks to it over HTTP:
 * levers go as plain text, the question about holdings as JSON. The play's time flows to the
 * server through `tellTime`, which the mailroom calls before each step, and `toldTime_` keeps the
 * last time told, so that a lever goes out only when the time has grown.
 */
#include "core/LocalServer.h"

#include <stdexcept>
#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/Holdings.h"
#include "engine/net/Fetcher.h"

// `dru.fetcher` must exist by now. The language is copied into the paths here, so a later change
// of language doesn't alter them.
LocalServer::LocalServer(const std::string& port, Mailroom& mailroom) : port_(port) {
  dru.SERVER_SCHEME = "http";
  dru.SERVER_DOMAIN = "127.0.0.1";
  dru.SERVER_PORT = port;
  dru.SERVER_PATH = dru.language + "/game?";
  dru.httpDns = {};
  dru.ACCOUNT_PLATFORM = "http://127.0.0.1:" + port + "/" + dru.language;
  // The host of the modules is a name without a port, because the device remembers the addresses of modules, while the
  // local server's port changes with each run.
  dru.MODULE_HOST = dru.MODULE_CHECK_HOST = "http://modules.local";
  dru.fetcher->redirect("modules.local", port);
  // The callback holds `this`, so it is tied to `life_`, which ends with this object.
  mailroom.beforeEachStep(life_, [this] { tellTime(); });
}

bool LocalServer::pull(const std::string& lever) {
  const WebAnswer answer = dru.fetcher->fetch({"http://127.0.0.1:" + port_ + "/lever", lever}, {});
  if (answer.status != 200) logWarning("{}: {}", lever.substr(0, 100), answer.body + answer.fault);
  return answer.status == 200;
}

// Throws when the server fails to answer, unlike `pull`, since no number could stand for an
// unknown time.
int64_t LocalServer::time() const {
  const WebAnswer answer = dru.fetcher->fetch({"http://127.0.0.1:" + port_ + "/lever", "clock"}, {});
  if (answer.status != 200) throw std::runtime_error("the local game server does not tell its time");
  return Value(answer.body).whole();
}

// A failed comparison also returns a text, so nothing means that both sides were really compared
// and agree.
std::optional<std::string> LocalServer::disagreement() const {
  if (!isLoggedIn()) return "nobody is logged in";
  const Value pass = Value::record({{"cid", login().cid}, {"sign", login().sign}});
  const WebAnswer answer = dru.fetcher->fetch({"http://127.0.0.1:" + port_ + "/holdings", pass.json()}, {});
  const auto held = Value::parse(answer.body);
  if (answer.status != 200 || !held) return "the server does not tell what it holds: " + answer.body + answer.fault;
  return firstDifference(holdings(), *held);
}

void LocalServer::tellTime() {
  const auto now = int64_t(wallTime());
  if (now <= toldTime_) return;
  // Noted before the lever is sent, so a refused time isn't sent again; the next try comes with a
  // later one.
  toldTime_ = now;
  pull("clock " + std::to_string(now));
}
