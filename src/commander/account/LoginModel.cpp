/*
 * Keeps the present login, the saved accounts and the server list, and writes what the next start
 * needs to the device. init() comes first, since it resets the login and fills the saved accounts
 * from their slots. A login then sets the player's data and kind, and the reply with the servers
 * may correct his nickname and signature id and picks a server.
 */
#include "account/LoginModel.h"

#include <algorithm>

#include "core/Dru.h"
#include "engine/net/Secrets.h"
#include "engine/net/Storage.h"

namespace account {

namespace {
constexpr int kSlots = 5;
constexpr char kKind[] = "torv_visitor_", kWasPartner[] = "torv_was_partner", kHasPartner[] = "torv_has_partner",
               kHasVisitor[] = "torv_has_visitor";

std::string nameKey(int slot) { return "torv_username_" + std::to_string(slot); }
std::string passwordKey(int slot) { return "torv_password_" + std::to_string(slot); }

SavedAccount readSlot(int slot) {
  SavedAccount account{dru.storage->read(nameKey(slot)).text(), dru.secrets->read(passwordKey(slot))};
  // Earlier versions kept the password among the settings.
  if (account.password.empty()) account.password = dru.storage->read(passwordKey(slot)).text();
  return account;
}

void writeSlot(int slot, const SavedAccount& account) {
  // The password goes into the secrets before the copy among the settings is removed, so a stop in
  // between doesn't lose it. An unchanged password isn't written again.
  if (dru.secrets->read(passwordKey(slot)) != account.password) dru.secrets->write(passwordKey(slot), account.password);
  dru.storage->remove(passwordKey(slot));
  dru.storage->write(nameKey(slot), account.username);
}
}  // namespace

void LoginModel::init() {
  // Devices from before kHasPartner only remember whether the last account was a partner's.
  if (wasPartnerLast()) dru.storage->write(kHasPartner, true);
  player_ = {};
  saved_.clear();
  for (int slot = 1; slot <= kSlots; ++slot)
    if (SavedAccount account = readSlot(slot); !account.username.empty() && !account.password.empty())
      saved_.push_back(account);
  // Writing the list back closes gaps, so accounts in slots 1 and 3 move to 1 and 2. It also
  // carries over passwords that were still among the settings, and fills `typed` with the account
  // used last.
  if (!saved_.empty()) saveAccountData(saved_.front());
}

void LoginModel::saveRegisterData(const Value& account) {
  player_.platform_user_id = account["platform_user_id"];
  player_.signedId = account["platform_user_id"].text();
  player_.session_token = account["session_token"].text();
  player_.nickname = account["nickname"].text();
}

void LoginModel::updateVisitorStatus(AccountKind kind) {
  player_.kind = kind;
  dru.storage->write(kKind, std::to_string(int(kind)));
  dru.storage->remove(kWasPartner);
  if (kind == AccountKind::Visitor) dru.storage->write(kHasVisitor, true);
}

void LoginModel::enterPartner(const Value& partner) {
  saveRegisterData(Value::record(
      {{"platform_user_id", partner["uid"]}, {"session_token", partner["token"]}, {"nickname", partner["username"]}}));
  // Has to come before the two writes below, because it removes kWasPartner.
  updateVisitorStatus(AccountKind::Named);
  dru.storage->write(kWasPartner, true);
  dru.storage->write(kHasPartner, true);
}

AccountKind LoginModel::lastKind() const {
  const int64_t kind = dru.storage->read(kKind).whole();
  // Any other saved number counts as no earlier login.
  return kind == 1 || kind == 2 ? AccountKind(kind) : AccountKind::None;
}

bool LoginModel::wasPartnerLast() const { return dru.storage->read(kWasPartner).flag(); }
bool LoginModel::hasPartner() const { return dru.storage->read(kHasPartner).flag(); }
bool LoginModel::hasVisitor() const { return dru.storage->read(kHasVisitor).flag(); }
void LoginModel::forgetVisitor() { dru.storage->remove(kHasVisitor); }

void LoginModel::saveAccountData(const SavedAccount& account) {
  // Copied first, because `account` may refer to an element of saved_, as it does in init(), and
  // the erase below moves or destroys that element.
  player_.typed = account;
  // Removing the same name first avoids duplicates: with A, B, C saved, using B gives B, A, C.
  std::erase_if(saved_, [&](const SavedAccount& other) { return other.username == player_.typed.username; });
  saved_.insert(saved_.begin(), player_.typed);
  if (saved_.size() > kSlots) saved_.pop_back();
  // Goes through all five slots, so that those beyond the list are overwritten with empty
  // accounts, which init() skips.
  for (int slot = 1; slot <= kSlots; ++slot)
    writeSlot(slot, slot <= int(saved_.size()) ? saved_[slot - 1] : SavedAccount());
}

void LoginModel::initDistrictList(const Value& reply) {
  if (const Value& nickname = reply["userinfo"]["nickname"]; nickname.exists()) player_.nickname = nickname.text();
  // Without a uid in the reply the id from the login stays in use.
  player_.signedId = reply["userinfo"]["uid"].text(player_.signedId);
  // Pointers from getDistrictById() point into this vector and end here.
  districts_.clear();
  for (const Value& record : reply["list"].items()) districts_.emplace_back(record);

  chosen_.clear();
  // The first id in `last` that is also in the server list becomes the chosen one: with 9 and 4 in
  // `last` and no server 9, it is 4. Every match is marked as having an account.
  for (const Value& index : reply["last"].items())
    for (DistrictEntity& district : districts_) {
      if (district.index.text() != index.text()) continue;
      district.hasAccount = true;
      if (chosen_.empty()) chosen_ = index.text();
    }
  if (!chosen_.empty() || districts_.empty()) return;
  // Without such a match the first open server is taken, or the very first if none is open. With
  // no servers at all, chosen_ stays empty.
  const auto open = std::ranges::find_if(districts_, &DistrictEntity::isOpen);
  chosen_ = (open == districts_.end() ? districts_[0] : *open).index.text();
}

const DistrictEntity* LoginModel::getDistrictById(const std::string& index) const {
  const auto found = std::ranges::find(districts_, index, [](const auto& district) { return district.index.text(); });
  return found == districts_.end() ? nullptr : &*found;
}

std::string deviceId() { return dru.storage->read("uuid").text(); }

}  // namespace account
