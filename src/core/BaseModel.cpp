#include "core/BaseModel.h"

#include <utility>

namespace {
std::unique_ptr<Login>& present() {
  static std::unique_ptr<Login> login = std::make_unique<Login>();
  return login;
}
}  // namespace

Login& login() { return *present(); }

bool isLoggedIn() { return !login().cid.empty(); }

void startLogin(const std::string& cid, const std::string& sign) {
  endLogin();
  const auto former = std::exchange(present(), std::make_unique<Login>());
  login().cid = cid;
  login().sign = sign;
}

void endLogin() {
  login().life.end();
  login().cid = login().sign = "";
}

Models& launchModels() {
  static Models models;
  return models;
}
