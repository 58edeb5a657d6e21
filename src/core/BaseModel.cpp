/*
 * Keeps the latest login behind a pointer, so that a new login replaces it together with its
 * models, while the launch's and the commanders' models sit in statics that no login clears.
 */
#include "core/BaseModel.h"

#include <map>
#include <utility>

namespace {
std::unique_ptr<Login>& present() {
  static std::unique_ptr<Login> login = std::make_unique<Login>();
  return login;
}
}  // namespace

Login& login() { return *present(); }

bool isLoggedIn() { return !login().cid.empty(); }

void startLogin(const std::string& cid, const std::string& sign, const std::string& commander) {
  endLogin();
  // The former login is destroyed only when this function returns, so its models' destructors that
  // call login() already get the new one.
  const auto former = std::exchange(present(), std::make_unique<Login>());
  login().cid = cid;
  login().sign = sign;
  login().commander = commander;
}

void endLogin() {
  login().life.end();
  // `commander` stays, so commanderModels() still finds his models after the session.
  login().cid = login().sign = "";
}

Models& launchModels() {
  static Models models;
  return models;
}

Models& commanderModels() {
  static std::map<std::string, Models> models;
  return models[login().commander];
}
