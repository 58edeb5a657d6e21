// Who plays, and where: the present account, the accounts saved on this device, and the game servers to choose from.
// This model outlives a logout, because the next login needs it.
#pragma once
#include <string>
#include <vector>

#include "account/DistrictEntity.h"
#include "base/Value.h"
#include "core/BaseModel.h"

namespace account {

// How the player has logged in. The servers know these numbers as `is_visitor`.
enum class AccountKind {
  None,     // not logged in yet
  Visitor,  // played from this device only, until a name is bound to it
  Named,    // an account of the game's own account platform, or of a partner
};

struct SavedAccount {
  std::string username, password;
  bool operator==(const SavedAccount&) const = default;
};

struct PlayerInfoEntity {
  AccountKind kind = AccountKind::None;
  Value platform_user_id;  // a number or a text, as it came
  std::string session_token, nickname;
  std::string signedId;  // the account's id for signatures: the game server may know the account by another one
  SavedAccount typed;    // the name and password with which the player logs in at the account platform

  bool isVisitor() const { return kind == AccountKind::Visitor; }
};

class LoginModel : public LaunchModel {
 public:
  // --- The account
  void init();  // forgets who is logged in, and reads the accounts saved on this device
  const PlayerInfoEntity& getPlayerInfoEntity() const { return player_; }
  void saveRegisterData(const Value& account);  // takes `platform_user_id`, `session_token` and `nickname`
  void updateVisitorStatus(AccountKind kind);   // sets the kind of this login, and saves it for the game's next start
  void enterPartner(const Value& partner);      // takes a login at a partner: its `uid`, `token` and `username`
  AccountKind lastKind() const;                 // the saved kind of the last login on this device
  bool wasPartnerLast() const;                  // whether the account used last was a partner's
  bool hasPartner() const;                      // whether a partner's account has ever been used on this device
  bool hasVisitor() const;  // whether a visitor has played on this device and hasn't bound his account yet
  void forgetVisitor();

  // --- Accounts saved on this device: at most five, the last used first
  const std::vector<SavedAccount>& getUserAccountData() const { return saved_; }
  void saveAccountData(const SavedAccount& account);  // saves the account as the one used last, also in `typed`

  // --- Servers
  void initDistrictList(const Value& reply);  // `reply` answers the request system.getServer
  const std::vector<DistrictEntity>& getDistricts() const { return districts_; }
  const DistrictEntity* getDistrictById(const std::string& index) const;  // null for an unknown server id
  // The chosen server: at first the one played on last, for a new player an open one.
  const DistrictEntity* getLastDistrictEntity() const { return getDistrictById(chosen_); }
  void setLastDistrictIdx(const std::string& index) { chosen_ = index; }

  // Whether the commander has already had the reward for binding a visitor's account.
  bool hasBindAward = false;

 private:
  PlayerInfoEntity player_;
  std::vector<SavedAccount> saved_;
  std::vector<DistrictEntity> districts_;
  std::string chosen_;
};

// The id by which the servers know this device. The native side makes it when the game first starts.
std::string deviceId();

}  // namespace account
