#include "standin/entrance/Accounts.h"

#include <algorithm>
#include <cctype>

#include "base/Digest.h"
#include "rules/AwardType.h"
#include "rules/Signing.h"
#include "standin/Game.h"

namespace entrance {
namespace {
constexpr int64_t kFirstId = 100001;
constexpr int kRewardForBinding = 50;  // diamonds

std::string find(const World& world, const char* field, const std::string& value) {
  for (const auto& [id, account] : world.accounts.fields())
    if (!value.empty() && account[field].text() == value) return id;
  return "";
}

bool isVisitor(const Value& account) { return !account["name"].exists() && !account["partner"].exists(); }

std::string nextId(const World& world) { return std::to_string(kFirstId + world.accounts.size()); }

std::string findOrOpen(Game& game, const char* field, const std::string& value) {
  std::string id = find(game.world, field, value);
  if (!id.empty() || value.empty()) return id;
  id = nextId(game.world);
  game.world.accounts[id] = Value::record({{field, value}});
  return id;
}

// Whether `p` is signed with the key of any edition.
template <class Signature>
bool isSigned(const Value& p, Signature signature) {
  return std::ranges::any_of(
      Signing::kEditions, [&](const Signing::Edition& edition) { return p["sign"].text() == signature(edition.key); });
}

// --- The account platform

std::string nameOf(const Game& game, const std::string& id) {
  return game.world.accounts[id]["name"].text(game.say("Visitor ", "游客") + id);
}

Value letIn(Game& game, const std::string& id) {
  const std::string token = randomToken();
  game.world.accounts[id]["token"] = token;
  return Value::record({{"platform_user_id", id}, {"session_token", token}, {"nickname", nameOf(game, id)}});
}

// Older worlds kept a plain digest of the password, so it is the digest of that (World.cpp).
std::string digestOf(const Value& account, const Value& password) {
  const std::string salt = account["salt"].text();
  return passwordDigest(sha256(salt + password.text()), salt);
}

// Gives an account the name and the password that `p` asks for. The result is a refusal if one of them won't do.
Value christen(Game& game, const std::string& id, const Value& p) {
  const std::string name = p["username"].text();
  const size_t length = p["password"].text().size();
  if (name.size() < 4 || name.size() > 15 ||
      !std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c); }))
    return game.refuse("Choose a name of 4 to 15 letters and digits.", "账号须为4-15个字母或数字。");
  if (length < 6 || length > 20) return game.refuse("Choose a password of 6 to 20 characters.", "密码须为6-20个字符。");
  if (const std::string owner = find(game.world, "name", name); !owner.empty() && owner != id)
    return game.refuse("This name is taken. Choose another one.", "该账号已被注册，请换一个。");
  Value account = game.world.accounts[id];
  account["name"] = name;
  account["salt"] = randomToken();
  account["password"] = digestOf(account, p["password"]);
  game.world.accounts[id] = account;
  return letIn(game, id);
}

Value refuseDevice(Game& game) {
  return game.refuse("Device not recognized. Restart the game.", "无法识别该设备，请重启游戏。");
}

void installPlatform(Game& game) {
  game.onMethod("torvo/register",
                [&game](const Value& request) { return christen(game, nextId(game.world), request["p"]); });
  game.onMethod("torvo/login", [&game](const Value& request) {
    const std::string id = find(game.world, "name", request["p"]["username"].text());
    const Value account = game.world.accounts[id];
    if (id.empty() || digestOf(account, request["p"]["password"]) != account["password"].text())
      return game.refuse("Wrong name or password.", "账号或密码错误。");
    return letIn(game, id);
  });
  game.onMethod("torvo/visitorlogin", [&game](const Value& request) {
    const std::string device = request["p"]["mac"].text();
    if (device.empty() || request["p"]["password"].text() != Signing::visitorPassword(device))
      return refuseDevice(game);
    return letIn(game, findOrOpen(game, "device", device));
  });
  game.onMethod("torvo/bind", [&game](const Value& request) {
    const std::string device = request["p"]["mac"].text();
    if (request["p"]["password2"].text() != Signing::visitorPassword(device)) return refuseDevice(game);
    const std::string id = find(game.world, "device", device);
    if (id.empty()) return game.refuse("No visitor plays on this device.", "该设备没有可绑定的游客账号。");
    return christen(game, id, request["p"]);
  });
}
}  // namespace

std::string editionOf(const Value& p) {
  for (const auto& [product, key] : Signing::kEditions)
    if (p["sign"].text() == Signing::accountSignature(p["uid"].text(), key, p["sessionid"].text()))
      return std::string(product);
  return "";
}

namespace {
std::string findProven(Game& game, const Value& p) {
  const std::string uid = p["uid"].text(), token = p["sessionid"].text();
  if (!isSigned(p, [&](auto key) { return Signing::accountSignature(uid, key, token); })) return "";
  if (const Value& known = std::as_const(game.world).accounts[uid]; known.exists())
    return !token.empty() && known["token"].text() == token ? uid : "";
  // In editions whose client doesn't ask the account platform, a device vouches for its visitor.
  if (p["is_visitor"].whole() == 1)
    return uid == token && uid == p["mac"].text() ? findOrOpen(game, "device", uid) : "";
  return token.empty() ? "" : findOrOpen(game, "partner", uid);
}
}  // namespace

std::string provenAccount(Game& game, const Value& p) {
  const std::string id = findProven(game, p);
  // An account forgets its visitor's device once the player has logged in by a name or a partner. Until then he can
  // bind the account again from that device, for the answer to his first attempt may have been lost.
  if (!id.empty() && p["is_visitor"].whole() != 1 && !isVisitor(game.world.accounts[id]))
    game.world.accounts[id].remove("device");
  return id;
}

Value nicknameOf(const Game& game, const std::string& id) {
  return game.world.accounts[id]["partner"].exists() ? Value() : Value(nameOf(game, id));
}

void installAccounts(Game& game) {
  installPlatform(game);

  // Binds the visitor of a device to a partner's account. From then on the partner's login leads to the visitor's
  // commanders, too.
  game.onMethod("system.bindAccount", [&game](const Value& request) {
    const Value& p = request["p"];
    const std::string device = p["mac"].text(), partner = p["uid"].text();
    const std::string id = find(game.world, "device", device);
    if (!isSigned(p, [&](auto key) { return Signing::deviceSignature(device, key); }) || partner.empty())
      return refuseDevice(game);
    if (p["is_visitor"].whole() != 1)  // the player on this device isn't its visitor
      return game.refuse("Only a visitor's account can be bound.", "只有游客账号可以绑定。");
    if (id.empty()) return game.refuse("This device has no visitor left to bind.", "该设备没有可绑定的游客账号。");
    if (const std::string owner = find(game.world, "partner", partner); !owner.empty() && owner != id)
      return game.refuse("That account already has a commander.", "该账号已有指挥官。");
    game.world.accounts[id]["partner"] = partner;
    return Value::record();
  });

  game.onRecord("main",
                [](Commander& commander, Value& main) { main["bind_award"] = commander["bind_award"].whole(); });
  game.onMethod("User.bind_award", [&game](Commander& commander, const Value&) {
    if (isVisitor(game.world.accounts[commander["account"].text()]))
      return game.refuse("Bind your account first.", "请先绑定账号。");
    if (commander["bind_award"].flag()) return game.refuse(Refusal::kClaimed);
    commander["bind_award"] = 1;
    return Value::record({{"award", commander.receive(AwardType::DIAMOND, 0, kRewardForBinding)}});
  });
}

}  // namespace entrance
